/*
 * Shows one row of a battle's ranking, with everything taken from the model when the row is
 * initialized. A tap on somebody else's row opens the follow popup, or a snack bar when that
 * account is blocked. The popup is opened under a token from _popupOpening, which the cleanup of
 * the row cancels.
 */
using Extensions;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.VotingResult;

/// <summary>An entrant of a battle. A tap offers to follow them.</summary>
public sealed class UserVotingResultView : BaseContextDataButton<VotingResultModel>
{
    [Expected] private UserPlaceView _placeView = null!;
    [Expected] private Label _scoreText = null!;
    [Expected] private UserPortraitView _portrait = null!;
    [Expected] private SceneObject _highlight = null!;
    [Expected] private Label _nicknameText = null!;
    [Expected] private Label _rewardText = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private IBlockedAccountsManager _blockedAccounts = null!;

    private readonly LatestAttempt _popupOpening = new();

    /// <summary>
    /// Needs a model: it throws while ContextData is null, so OnUIInteracted tests for that first.
    /// </summary>
    private bool IsLocalUser => ContextData!.BattleResult.Group.Id == _localUser.GroupId;

    protected override void OnInitialized()
    {
        var result = ContextData!.BattleResult;
        _placeView.Setup(ContextData.Place);
        // One decimal with group separators: 1234.56 reads 1,234.6 in an English culture.
        _scoreText.Text = result.Score.ToString("N1");
        _highlight.SetActive(IsLocalUser);
        _nicknameText.Text = IsLocalUser ? Terms.Current.Get("VOTING_RESULT_ME") : result.Group.Nickname;
        _rewardText.Text = result.SoftCurrency.ToString();
        _portrait.CleanUp();
        // A group without a main character gets the Missing state, and 0 fills in for the id it
        // lacks.
        _portrait.Initialize(new UserPortraitModel
        {
            UserState = result.Group.MainCharacterId is null ? UserPortraitModel.State.Missing : UserPortraitModel.State.Available,
            UserGroupId = result.Group.Id,
            UserMainCharacterId = result.Group.MainCharacterId ?? 0,
            MainCharacterThumbnail = result.Group.MainCharacterFiles,
        });
    }

    /// <summary>
    /// A popup still being opened for this entrant must not turn up once the row is gone or shows
    /// another.
    /// </summary>
    protected override void BeforeCleanup() => _popupOpening.Cancel();

    protected override void OnUIInteracted()
    {
        if (ContextData is null || IsLocalUser) return;

        var groupId = ContextData.BattleResult.Group.Id;
        // Asked at the tap and not when the row was filled, so that a block made in between
        // counts.
        if (_blockedAccounts.IsUserBlocked(groupId)) _snackBarHelper.ShowProfileBlockedSnackBar();
        else _popupManagerHelper.ShowFollowAccountPopup(groupId, _popupOpening.Begin());
    }
}
