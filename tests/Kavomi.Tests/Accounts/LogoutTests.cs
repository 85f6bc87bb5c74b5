using AppStart.Pages;
using Modules.Notifications;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UserLoginManagement;

namespace Kavomi.Tests.Accounts;

public class LogoutTests
{
    [Fact]
    public void The_next_user_finds_nothing_of_the_former_one()
    {
        using var program = new OpenedProgram();
        var friend = Task.FromResult(new ProfilesResult<Profile>([new Profile { MainGroupId = 7 }]));
        program.Backend.On(nameof(IRavura.GetFollowedByCurrentUser), _ => friend).On(nameof(IRavura.GetMyFollowers), _ => friend)
            .On(nameof(IRavura.LogOut), _ => new Ravura.Authorization.LogOutResult());
        program.WaitForPage(PageId.OnBoardingPage);
        var followers = program.Get<FollowersManager>();
        var fetching = followers.PrefetchDataForLocalUser();
        program.WaitUntil(() => fetching.IsCompleted && followers.LocalUserFollowed.ExistInCachedList(7));
        program.Pages.MoveNext(new NoConnectionPageArgs());
        program.WaitForPage(PageId.NoConnectionPage);
        program.Get<NavigationBarCounts>().Crew = 3;
        program.Get<OneSignalManager>().SetExternalUserId("2");

        program.Get<UserAccountManager>().Logout();

        Assert.False(followers.LocalUserFollowed.ExistInCachedList(7) || followers.LocalUserFollower.ExistInCachedList(7));
        Assert.False(program.Pages.HistoryContains(PageId.OnBoardingPage));
        Assert.Equal(0, program.Get<NavigationBarCounts>().Crew);
        Assert.Null(program.Get<OneSignalManager>().ExternalUserId);
    }
}
