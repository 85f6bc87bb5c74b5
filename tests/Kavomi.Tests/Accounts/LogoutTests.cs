/*
 * Checks what is left of an account, in memory and on disk, once it logs out, deletes itself or
 * gives way to a new one. The tests open a whole program against a scripted backend, leave traces
 * through the program's own services, trigger the change and then ask the same services again.
 * Backend answers are lambdas over captured locals, so assigning a local between two calls changes
 * who is signed in or what the server knows. One further test covers the login event, where a
 * listener that throws must hold up neither the login nor the other listeners.
 */
using AppStart.Pages;
using Common;
using Kavomi.Phone;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.Chat;
using Modules.Comments;
using Modules.Notifications;
using Modules.SignUp;
using Modules.TempSaves.Manager;
using Modules.VideoStreaming.Feed;
using Modules.WardrobeManaging;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Authorization;
using Ravura.ClientServer.StartPack;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;
using Ravura.Services.UserProfile;
using Ravura.VideoServer;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.PublishPage;

namespace Kavomi.Tests.Accounts;

public class LogoutTests
{
    [Fact]
    public void The_next_user_finds_nothing_of_the_former_one()
    {
        using var program = new OpenedProgram();
        var isCacheCleared = false;
        // One finished task answers both requests, so profile 7 arrives as somebody followed and
        // as a follower. Its MainGroupId is the key that the cached lists are asked for before and
        // after the logout.
        var friend = Task.FromResult(new ProfilesResult<Profile>([new Profile { MainGroupId = 7 }]));
        program.Backend.On(nameof(IRavura.GetFollowedByCurrentUser), _ => friend).On(nameof(IRavura.GetMyFollowers), _ => friend)
            .On(nameof(IRavura.LogOut), arguments =>
            {
                isCacheCleared = (bool)arguments[0]!;
                return new LogOutResult();
            });
        program.WaitForPage(PageId.OnBoardingPage);
        var followers = program.Get<FollowersManager>();
        var fetching = followers.PrefetchDataForLocalUser();
        // Waiting for 7 to be in the list matters as much as the finished task: had the list never
        // been filled, the check after the logout would pass without proving anything.
        program.WaitUntil(() => fetching.IsCompleted && followers.LocalUserFollowed.ExistInCachedList(7));
        // Leaves the onboarding page behind in the history, so that the logout has an entry to
        // remove.
        program.Pages.MoveNext(new NoConnectionPageArgs());
        program.WaitForPage(PageId.NoConnectionPage);
        // From here on one trace is laid in each place that is asked again after the logout: the
        // bar's count, the seen video, the file of views, the notification id, the account last
        // used and the temporary level file.
        program.Get<NavigationBarCounts>().Crew = 3;
        program.Get<VideoViewTracker>().Add(1, VideoListType.ForMe, "General");
        program.Get<VideoViewFileHandler>().Save([new VideoView()]);
        program.Get<OneSignalManager>().SetExternalUserId("2");
        PhoneLayer.Install();
        GoogleAccountsFile.Open().Use("sunny@mail.com");
        program.Get<TempFileManager>().SaveDataLocally(new Level { Id = -3 }, Constants.FileDefaultPaths.LEVEL_TEMP_PATH);

        // Nothing is awaited between this call and the checks, so the clearing they look at has to
        // be done by the time Logout returns.
        program.Get<UserAccountManager>().Logout();

        // The flag holds the first argument that LogOut was given, so Logout must have passed true
        // to the backend and not merely have called it.
        Assert.True(isCacheCleared);
        Assert.False(followers.LocalUserFollowed.ExistInCachedList(7) || followers.LocalUserFollower.ExistInCachedList(7));
        Assert.False(program.Pages.HistoryContains(PageId.OnBoardingPage));
        Assert.Equal(0, program.Get<NavigationBarCounts>().Crew);
        Assert.Null(program.Get<VideoViewTracker>().GetLastSeenVideoId(VideoListType.ForMe, ignoreRepeatableViews: true));
        Assert.False(program.Get<VideoViewFileHandler>().HasDataFromPreviousSession);
        Assert.Null(program.Get<OneSignalManager>().ExternalUserId);
        Assert.Equal("", GoogleAccountsFile.Open().LastUsed);
        Assert.False(program.Get<TempFileManager>().FileExists(Constants.FileDefaultPaths.LEVEL_TEMP_PATH));
    }

    [Fact]
    public async Task Whoever_deletes_his_account_leaves_nothing_on_the_device_but_what_is_somebody_elses()
    {
        // The Profile lambda reads this local at each request. The test is user 8 first, then 7,
        // who deletes his account, and finally 8 again.
        var user = 8L;
        using var program = new OpenedProgram(backend => backend
            .OnGet(nameof(IRavura.Profile), () => SignedInUser.Create(groupId: user))
            .On(nameof(IRavura.AddComment), _ => Task.FromResult(new SingleEntityResult<CommentInfo>("no answer")))
            .On(nameof(IRavura.DeleteMyAccount), _ => Task.FromResult<Result>(new SuccessResult())));
        // Traces are written through objects made with Create and looked for through Get, so what
        // the checks find must have passed through storage and not through the memory of one
        // object.
        var earlierRun = program.Get<Container>();
        // Users 8 and 7 both write to chat 1. The two drafts differ in their owner alone, so a
        // store that went by the chat number would lose one of them.
        earlierRun.Create<ChatDrafts>()[1] = "Robin's";
        user = 7;
        earlierRun.Create<ChatDrafts>()[1] = "Hi";
        await earlierRun.Create<CommentOutbox>().Send(new UnsentComment { VideoId = 2, Typed = "Hi", Text = "Hi" });
        earlierRun.Create<UnsentVideoMessages>().Keep(new Level { Id = -3 }, formerId: -3);
        earlierRun.Create<UnfinishedVideos>().SetAside(new Level { Id = -4 });
        earlierRun.Create<UnfinishedVideos>().Keep(new Level { Id = -5 });
        earlierRun.Create<DraftChoices>().Keep(new Level { Id = 6, Event = [] }, new VideoUploadingSettings { PublishInfo = new PublishInfo() });

        await program.Get<UserAccountManager>().DeleteAccount();

        // A chat without a draft reads as an empty string, whereas the other stores answer null
        // when they hold nothing.
        Assert.Equal("", program.Get<ChatDrafts>()[1]);
        Assert.Null(program.Get<CommentOutbox>().Find(2));
        Assert.Null(program.Get<UnsentVideoMessages>().Find());
        Assert.Null(program.Get<UnfinishedVideos>().Find());
        Assert.True(program.Get<UnfinishedVideos>().TryDeleteFiles());
        Assert.Null(program.Get<DraftChoices>().Find(new Level { Id = 6 }));
        // Back to user 8, whose draft in the same chat must have outlived the deletion. Wiping the
        // whole store would pass the checks above and fail here.
        user = 8;
        Assert.Equal("Robin's", program.Get<ChatDrafts>()[1]);
    }

    [Fact]
    public async Task The_next_user_has_nothing_of_the_former_ones_record_when_his_own_does_not_come()
    {
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile
            {
                BirthDate = new DateTime(2000, 1, 31), IsEmployee = true, Bio = "Hi", UserBalance = new UserBalance { SoftCurrencyAmount = 1500 },
            })))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.LogOut), _ => new LogOutResult()));
        var user = program.Get<LocalUserDataHolder>();
        await user.RefreshUserInfoAsync();
        // Proves that the fields were filled. Without this check, the zero, false and empty values
        // after the logout could simply be those of a holder that had never loaded.
        Assert.Equal((1500, true, "Hi"), (user.UserBalance.SoftCurrencyAmount, user.IsEmployee, user.Bio));

        program.Get<UserAccountManager>().Logout();

        // No new record is fetched after the logout, so Logout itself has to reset the holder that
        // the test still has in hand. The last value is the default DateTime, compared with
        // BirthDate.
        Assert.Equal((0, false, "", default), (user.UserBalance.SoftCurrencyAmount, user.IsEmployee, user.Bio, user.BirthDate));
    }

    [Fact]
    public async Task A_new_account_has_nothing_of_who_was_signed_in_before()
    {
        var signedIn = SignedInUser.Create(id: 7);
        using var program = new OpenedProgram(backend => backend
            .OnGet(nameof(IRavura.IsLoggedIn), () => true)
            .OnGet(nameof(IRavura.Profile), () => signedIn)
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile { NickName = "sunny" })))
            .On(nameof(IRavura.RegisterTemporaryAccount), _ =>
            {
                // Registration swaps the signed-in user while it answers, so Profile already names
                // account 8 when CreateTemporaryAccount goes on. There is no Logout in this test:
                // the former nickname has to go as part of the sign-up.
                signedIn = SignedInUser.Create(id: 8);
                return Task.FromResult<Result>(new SuccessResult());
            }));
        var user = program.Get<LocalUserDataHolder>();
        await user.DownloadProfile(refreshUserInfo: false);
        Assert.Equal("sunny", user.NickName);

        await program.Get<ISignUpService>().CreateTemporaryAccount();

        Assert.Equal("", user.NickName);
    }

    [Fact]
    public async Task Who_only_listens_to_a_login_cannot_stop_it()
    {
        var heard = 0;
        using var program = new OpenedProgram(backend => backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.LogInAsync), _ => Task.FromResult(new LoginResult()))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>("no answer")))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile()))));
        var accounts = program.Get<UserAccountManager>();
        // The throwing listener is added before the counting one on purpose. A plain invocation of
        // a C# event stops at the first exception, so heard becomes 1 only if the listeners are
        // called one by one with their exceptions caught.
        accounts.OnUserLoggedIn += () => throw new IOException("The file is held.");
        accounts.OnUserLoggedIn += () => heard++;

        // The login must report success although a listener threw and GetCurrentUserInfo answered
        // with an error.
        Assert.True(await accounts.LogInAsync(new UsernameAndPasswordCredentials(), savePassword: true));
        Assert.Equal(1, heard);
    }

    [Fact]
    public async Task The_next_user_has_neither_the_season_nor_the_purchases_of_the_former_one()
    {
        // The startup answer reads this local anew at each load, so the first load delivers
        // wardrobe 5 and the second, after the assignment below, delivers no list.
        List<long>? bought = [5];
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetMetadataStartPackAsync),
                _ => Task.FromResult(StartPackResult<MetadataStartPack>.Success(new MetadataStartPack())))
            .On(nameof(IRavura.GetUserStartupAssetsDataAsync), _ => Task.FromResult(StartPackResult<DefaultUserAssets>.Success(
                new DefaultUserAssets { PurchasedAssetsData = new PurchasedAssetsData { Wardrobes = bought! } })))
            .On(nameof(IRavura.GetWardrobeCategoriesPerGender),
                _ => Task.FromResult(ArrayResult<WardrobeCategoriesForGender>.Success([])))
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Success(new CurrentSeason())))
            .On(nameof(IRavura.LogOut), _ => new LogOutResult()));
        program.WaitForPage(PageId.OnBoardingPage);
        var (data, clothes) = (program.Get<IDataFetcher>(), program.Get<ClothesCabinet>());
        data.LoadCriticalData();
        program.WaitUntil(() => data.IsCriticalDataLoaded);
        Assert.True(clothes.IsWardrobePurchased(5));
        await data.FetchSeason();
        Assert.NotNull(data.CurrentSeason);

        program.Get<UserAccountManager>().Logout();
        // The season must be gone straight after the logout, while the purchases are looked at
        // after the next user's data has loaded.
        Assert.Null(data.CurrentSeason);
        bought = null; // an empty list does not travel
        data.LoadCriticalData();
        program.WaitUntil(() => data.IsCriticalDataLoaded);

        // The second load brought null for the wardrobes. The cabinet has to take that as nothing
        // bought, because keeping its former list would still show 5 as purchased.
        Assert.False(clothes.IsWardrobePurchased(5));
    }
}
