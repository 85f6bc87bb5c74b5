/*
 * Checks the app settings, the pages around them and the blocking of accounts. Most tests open a
 * page in an OpenedProgram, prepare the backend's answers with On, act by taps or through
 * components, and wait for a text or a state. Where the order of answers matters, the backend
 * returns tasks that the test completes itself, so that a second action can fall between a request
 * and its answer. The settings tests without a page work on AppSettings and Preferences directly.
 */
using Common;
using Engine.Files;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.AppSettingsPage;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace Kavomi.Tests.App;

public sealed class SettingsTests : IDisposable
{
    private readonly OpenedProgram _program = new();

    /// <summary>
    /// Answers the question for the cache size in advance, for whichever test opens a page that
    /// asks it.
    /// </summary>
    public SettingsTests() => _program.Backend.On(nameof(IRavura.GetCacheSizeKb), _ => Task.FromResult(0L));

    public void Dispose() => _program.Dispose();

    /// <summary>
    /// A unit gives way to the next one above 1024, not at it: 1024 stays in bytes, while 1536 /
    /// 1024 gives 1.5 KB. GB is the last unit, so 4096 of them aren't turned into a larger one. The
    /// last case is a float product, since the number is far beyond the range of int.
    /// </summary>
    [Theory]
    [InlineData(0, "0 bytes")]
    [InlineData(1024, "1024 bytes")]
    [InlineData(1536, "1.5 KB")]
    [InlineData(1024 * 1024 * 2, "2 MB")]
    [InlineData(1024f * 1024 * 1024 * 4096, "4096 GB")]
    public void Sizes_are_told_in_fitting_units(float bytes, string text) => Assert.Equal(text, AppSettingsPage.FormatSize(bytes));

    [Fact]
    public void A_new_device_begins_with_everything_on()
    {
        Assert.True(AppSettings.UseOptimizedRenderingScale && AppSettings.UseOptimizedCapturingScale && AppSettings.UseOptimizedMemory && AppSettings.HapticsEnabled);

        // The capturing scale is left out on purpose of the check below: it has to stay on, which
        // shows that the settings are stored apart from each other.
        AppSettings.UseOptimizedRenderingScale = AppSettings.UseOptimizedMemory = AppSettings.HapticsEnabled = false;
        Assert.False(AppSettings.UseOptimizedRenderingScale || AppSettings.UseOptimizedMemory || AppSettings.HapticsEnabled);
        Assert.True(AppSettings.UseOptimizedCapturingScale);

        AppSettings.UseOptimizedRenderingScale = true;
        Assert.True(AppSettings.UseOptimizedRenderingScale);
    }

    [Fact]
    public void Any_stored_number_switches_off_what_is_on_by_absence()
    {
        // The presence of the key switches the setting off, not its value. Even a 1, which reads
        // like "on", gives false; whoever writes this key directly must keep that in mind.
        Preferences.Current.Set("OptimizeRenderScale", 1);

        Assert.False(AppSettings.UseOptimizedRenderingScale);
    }

    [Fact]
    public void Who_changes_his_mind_before_the_answer_shares_his_characters_as_he_chose_last()
    {
        // Keeps each request together with its open answer, so the test decides when the backend
        // replies.
        var sent = new List<(CharacterAccess Access, TaskCompletionSource<Result> Answer)>();
        _program.Backend.On(nameof(IRavura.UpdateCharacterAccess), args =>
        {
            sent.Add(((CharacterAccess)args[0]!, new TaskCompletionSource<Result>()));
            return sent[^1].Answer.Task;
        });
        _program.Open(new PrivacySettingsPageArgs());
        var button = World.Current.Scenes.FindComponent<CharacterPrivacyButton>()!;

        button.Access = CharacterAccess.ForFriends;
        // Set while the first request is still unanswered. Both must go out at once and in this
        // order, so that the last choice is also the last one sent.
        button.Access = CharacterAccess.Private;
        Assert.Equal([CharacterAccess.ForFriends, CharacterAccess.Private], sent.Select(change => change.Access));

        // The answer to ForFriends arrives first, when the button already stands at Private. It
        // must neither set the button back nor cause a third request, hence the check of the count
        // together with the value.
        foreach (var change in sent) change.Answer.SetResult(new SuccessResult());
        _program.Rest(0.1f);
        Assert.Equal((2, CharacterAccess.Private), (sent.Count, button.Access));
    }

    [Fact]
    public void Nothing_is_said_about_a_choice_that_a_logout_has_ended()
    {
        // A cancelled result is not a success, yet it must not be treated like an error that the
        // user is told about.
        _program.Backend.On(nameof(IRavura.UpdateCharacterAccess), _ => Task.FromResult<Result>(new CanceledResult()));
        _program.Open(new PrivacySettingsPageArgs());

        World.Current.Scenes.FindComponent<CharacterPrivacyButton>()!.Access = CharacterAccess.ForFriends;
        // Gives a message time to appear; checking at once could pass merely because it was still
        // to come.
        _program.Rest(0.5f);

        Assert.False(_program.Get<SnackBarManager>().IsShowing(SnackBarType.Fail));
    }

    [Theory]
    [InlineData(true, "Cache cleared!")]
    [InlineData(false, "The cache couldn't be cleared. Try again.")]
    public void The_user_learns_whether_the_cache_was_cleared(bool isCleared, string message)
    {
        // One flag chooses between a success and an error from the backend, and the message on the
        // page has to follow it.
        _program.Backend
            .On(nameof(IRavura.ClearCacheAsync), _ => Task.FromResult<Result>(isCleared ? new SuccessResult() : new ErrorResult("disk")))
            .On(nameof(IRavura.DeleteTempFiles), _ => null);
        _program.Open(new AppSettingsPageArgs());

        _program.Tap("Clear cache");

        _program.WaitForText(message);
    }

    [Fact]
    public void A_hasty_second_tap_on_the_way_back_leaves_one_page_only()
    {
        _program.Open(new AppSettingsPageArgs());
        _program.Pages.MoveNext(new AdvancedSettingsPageArgs());
        _program.WaitForPage(PageId.AdvancedSettings);

        _program.GoBack();
        // Called with no wait after the first. If both calls counted, the second would leave the
        // settings page as well.
        _program.GoBack();
        _program.Rest(0.5f);

        Assert.True(_program.Pages.IsCurrentPage(PageId.AppSettings));
    }

    [Fact]
    public void The_list_of_blocked_people_is_not_called_empty_before_it_has_come()
    {
        var answer = new ProfilesResult<Profile>("no connection");
        // The lambda captures the variable, not its present value, so assigning a new answer below
        // changes what the next request gets. The failed first answer must lead to an offer to try
        // again rather than to an empty list.
        _program.Backend.On(nameof(IRavura.GetBlockedProfiles), _ => Task.FromResult(answer));
        _program.Open(new BlockedAccountsPageArgs());
        _program.WaitForText("Try again");

        answer = new ProfilesResult<Profile>([new Profile { MainGroupId = 7, NickName = "ann" }]);
        _program.Tap("Try again");

        _program.WaitForText("ann");
    }

    [Fact]
    public void Who_is_blocked_while_the_list_is_on_its_way_stays_blocked()
    {
        var answers = new Queue<TaskCompletionSource<ProfilesResult<Profile>>>([new(), new()]);
        // Both are picked out now because Dequeue will remove them from the queue when the
        // requests come.
        var (early, late) = (answers.First(), answers.Last());
        _program.Backend.On(nameof(IRavura.GetBlockedProfiles), _ => answers.Dequeue().Task)
            .On(nameof(IRavura.BlockUser), _ => Task.FromResult<Result>(new SuccessResult()));
        _program.WaitForPage(PageId.OnBoardingPage);
        var blocked = _program.Get<UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging.IBlockedAccountsManager>();
        var loading = blocked.Initialize();

        // Blocks the account while the first list is still under way. That list, completed on the
        // next line, was drawn up without it and would undo the block if it were taken over.
        _ = blocked.BlockAccount(new Profile { MainGroupId = 7 });
        early.SetResult(new ProfilesResult<Profile>([]));
        // An empty queue means that the list has been requested a second time. The account must
        // count as blocked even before that second answer, and loading ends only after it.
        _program.WaitUntil(() => answers.Count == 0);

        Assert.True(blocked.IsUserBlocked(7));
        late.SetResult(new ProfilesResult<Profile>([new Profile { MainGroupId = 7 }]));
        _program.WaitUntil(() => loading.IsCompleted);
        Assert.True(blocked.IsLoaded);
    }

    [Fact]
    public void A_slip_of_unblocking_can_be_undone()
    {
        _program.Backend
            .On(nameof(IRavura.GetBlockedProfiles),
            _ => Task.FromResult(new ProfilesResult<Profile>([new Profile { MainGroupId = 7, NickName = "ann" }])))
            .On(nameof(IRavura.UnBlockUser), _ => Task.FromResult<Result>(new SuccessResult()))
            .On(nameof(IRavura.BlockUser), _ => Task.FromResult<Result>(new SuccessResult()));
        var blocked = _program.Get<UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging.IBlockedAccountsManager>();
        _ = blocked.Initialize();
        _program.Open(new BlockedAccountsPageArgs());

        _program.Tap("Unblock");
        // The entry stays on the page after unblocking and offers the way back, which is what the
        // second tap relies on.
        _program.WaitForText("Block");
        Assert.False(blocked.IsUserBlocked(7));

        _program.Tap("Block");
        _program.WaitForText("Unblock");
        Assert.True(blocked.IsUserBlocked(7));
    }
}
