/*
 * Shows the blocked users as rows whose button blocks or unblocks. Load reads the list only if the
 * manager has none yet, spawns a row for each account and picks the state to show; a retry runs it
 * again. Each row sends its own request through the manager and then refreshes only its own label.
 * The page does not listen to the manager's events, which is why an unblocked user keeps his row.
 */
using Navigation.Args;
using Navigation.Core;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.BlockedAccounts;

/// <summary>
/// Whom the user has blocked. Those who are let go stay on the page until it is opened again, so that a slip can be undone.
/// </summary>
public sealed class BlockedAccountsPage : AnimatedGenericPage<BlockedAccountsPageArgs>
{
    [Expected] private ViewSpawner _accounts = null!;
    [Expected] private ContentStates _states = null!;

    [Inject] private IBlockedAccountsManager _blockUserService = null!;

    public override PageId Id => PageId.BlockedAccountsPage;

    protected override void OnInit(PageManager pageManager) => _states.RetryRequested += Load;

    protected override void OnDisplayStart(BlockedAccountsPageArgs args)
    {
        Load();
        base.OnDisplayStart(args);
    }

    /// <summary>The list came with the start of the program, or could not be had then.</summary>
    private async void Load()
    {
        if (!_blockUserService.IsLoaded)
        {
            // Remembered to tell after the wait whether the page still shows this opening;
            // otherwise a late answer would fill a page that has been left or opened anew.
            var args = OpenPageArgs;
            _states.Show(ContentState.Loading);
            await _blockUserService.Initialize();
            if (!IsShowing(args)) return;
        }

        // A copy, because the manager's collection changes with each unblocking while the rows are
        // to stay as they were.
        var accounts = _blockUserService.BlockedAccounts.ToArray();
        _accounts.Spawn<Profile, BlockedAccountView>(accounts);
        // A list that is not loaded gives Failed, although it is empty too; a loaded one gives
        // Empty with no accounts and Content with three.
        _states.Show((_blockUserService.IsLoaded, accounts) switch
        {
            (false, _) => ContentState.Failed,
            (_, []) => ContentState.Empty,
            _ => ContentState.Content,
        });
    }
}

/// <summary>Somebody who is blocked, or was until a moment ago.</summary>
public sealed class BlockedAccountView : BaseContextDataView<Profile>
{
    [Expected] private UserPortraitView _accountIcon = null!;
    [Expected] private Label _accountNameText = null!;
    [Expected] private Button _button = null!;
    [Expected] private Label _buttonText = null!;

    [Inject] private IBlockedAccountsManager _blockUserService = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private SettingsLocalization _localization = null!;

    protected override void OnCreated() => _button.OnClick += () => _button.Run(ChangeState);

    protected override void OnInitialized()
    {
        _accountNameText.Text = ContextData!.NickName;
        _accountIcon.CleanUp();
        _accountIcon.InitializeFromProfile(ContextData);
        _button.ForgetWork();
        ShowState();
    }

    /// <summary>
    /// The button names what a tap will do, so somebody blocked gets the word for unblocking.
    /// </summary>
    private void ShowState() =>
        _buttonText.Text = _blockUserService.IsUserBlocked(ContextData!.MainGroupId) ? _localization.Unblock : _localization.Block;

    private async Task ChangeState()
    {
        var account = ContextData!;
        // Read before the request, which changes the answer; the message depends on the former
        // state.
        var isBlocked = _blockUserService.IsUserBlocked(account.MainGroupId);
        var result = isBlocked ? await _blockUserService.UnblockAccount(account) : await _blockUserService.BlockAccount(account);
        var message = (isBlocked, result.IsSuccess) switch
        {
            (true, true) => _localization.Unblocked,
            (true, false) => _localization.UnblockFailed,
            (false, true) => _localization.Blocked,
            (false, false) => _localization.BlockFailed,
        };
        if (result.IsError) Log.Error($"Failed to {(isBlocked ? "unblock" : "block")} somebody: {result.ErrorMessage}");
        if (!result.IsRequestCanceled) _snackBarHelper.ShowInformationSnackBar(message, SnackBarHelper.BRIEF_TIME);
        // The row may have passed to another user during the wait.
        if (IsShowing(account)) ShowState();
    }
}
