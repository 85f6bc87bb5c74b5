using AppStart.Pages;
using Common;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.Notifications;
using Modules.TempSaves.Manager;
using Modules.VideoStreaming.Feed;
using Modules.WardrobeManaging;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Authorization;
using Ravura.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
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
            .On(nameof(IRavura.LogOut), _ => new LogOutResult());
        program.WaitForPage(PageId.OnBoardingPage);
        var followers = program.Get<FollowersManager>();
        var fetching = followers.PrefetchDataForLocalUser();
        program.WaitUntil(() => fetching.IsCompleted && followers.LocalUserFollowed.ExistInCachedList(7));
        program.Pages.MoveNext(new NoConnectionPageArgs());
        program.WaitForPage(PageId.NoConnectionPage);
        program.Get<NavigationBarCounts>().Crew = 3;
        program.Get<VideoViewTracker>().Add(1, VideoListType.ForMe, "General");
        program.Get<OneSignalManager>().SetExternalUserId("2");
        program.Get<TempFileManager>().SaveDataLocally(new Level { Id = -3 }, Constants.FileDefaultPaths.LEVEL_TEMP_PATH);

        program.Get<UserAccountManager>().Logout();

        Assert.False(followers.LocalUserFollowed.ExistInCachedList(7) || followers.LocalUserFollower.ExistInCachedList(7));
        Assert.False(program.Pages.HistoryContains(PageId.OnBoardingPage));
        Assert.Equal(0, program.Get<NavigationBarCounts>().Crew);
        Assert.Null(program.Get<VideoViewTracker>().GetLastSeenVideoId(VideoListType.ForMe, ignoreRepeatableViews: true));
        Assert.Null(program.Get<OneSignalManager>().ExternalUserId);
        Assert.False(program.Get<TempFileManager>().FileExists(Constants.FileDefaultPaths.LEVEL_TEMP_PATH));
    }

    [Fact]
    public void The_next_user_owns_nothing_that_the_former_one_has_bought()
    {
        List<long>? bought = [5];
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetMetadataStartPackAsync),
                _ => Task.FromResult(StartPackResult<MetadataStartPack>.Success(new MetadataStartPack())))
            .On(nameof(IRavura.GetUserStartupAssetsDataAsync), _ => Task.FromResult(StartPackResult<DefaultUserAssets>.Success(
                new DefaultUserAssets { PurchasedAssetsData = new PurchasedAssetsData { Wardrobes = bought! } })))
            .On(nameof(IRavura.GetWardrobeCategoriesPerGender),
                _ => Task.FromResult(ArrayResult<WardrobeCategoriesForGender>.Success([])))
            .On(nameof(IRavura.LogOut), _ => new LogOutResult()));
        program.WaitForPage(PageId.OnBoardingPage);
        var (data, clothes) = (program.Get<IDataFetcher>(), program.Get<ClothesCabinet>());
        data.LoadCriticalData();
        program.WaitUntil(() => data.IsCriticalDataLoaded);
        Assert.True(clothes.IsWardrobePurchased(5));

        program.Get<UserAccountManager>().Logout();
        bought = null; // an empty list does not travel
        data.LoadCriticalData();
        program.WaitUntil(() => data.IsCriticalDataLoaded);

        Assert.False(clothes.IsWardrobePurchased(5));
    }
}
