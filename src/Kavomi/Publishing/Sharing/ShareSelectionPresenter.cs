/*
 * Runs the sharing popup from opening to confirmation. OnInitialized creates a fresh selection,
 * loads chats and friends together, and then gives the list a model built on both. Searches go to
 * that list, ticks decide whether the button can be pressed, and confirming passes the selected
 * data to the configuration. Cleaning up cancels a load that is still running.
 */
using Extensions;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.SharingPage;

/// <summary>Loads the destinations, and keeps search, list, strip and confirm button in step.</summary>
public sealed class ShareSelectionPresenter : BaseContextPanel<ShareToPopupConfiguration>
{
    [Expected] private SearchPanelView _searchPanel = null!;
    [Expected] private ShareSelectionPanel _shareSelectionPanel = null!;
    [Expected] private ShareSelectionList _shareSelectionList = null!;
    [Expected] private SceneObject _loadingIcon = null!;
    [Expected] private Button _confirmButton = null!;
    [Expected] private Label _confirmText = null!;

    [Inject] private ChatsPaginatedDataSource _chats = null!;
    [Inject] private FriendsPaginatedDataSource _friends = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private ShareToPopupLocalization _localization = null!;

    private readonly LatestAttempt _loading = new();

    protected override void OnCreated()
    {
        // Attached once for the life of the component; the handlers look up the current context
        // when they run, so they suit each later opening.
        _searchPanel.InputCompleted += Search;
        _searchPanel.InputCleared += () => Search("");
        _confirmButton.OnClick += () => ContextData!.OnConfirmed(_shareSelectionPanel.ContextData!.GetSelectedData());
    }

    protected override async void OnInitialized()
    {
        var token = _loading.Begin();
        // Stays off during the load, even with preselected destinations, until SetupInteractable
        // decides.
        _confirmButton.Interactable = false;
        _confirmText.Text = ContextData!.CompleteButtonText;
        _loadingIcon.SetActive(true);
        _searchPanel.ClearWithoutNotify();

        var selection = new ShareSelectionPanelModel(ContextData.PreselectedDestinationData, _localUser.UserProfile.IsChatLocked());
        _shareSelectionPanel.Initialize(selection);

        await Task.WhenAll(_chats.InitializeAsync(token), _friends.InitializeAsync(token));
        // After a cancel the panel may be closed or serve another configuration, so nothing below
        // may touch it.
        if (token.IsCancellationRequested) return;

        _loadingIcon.SetActive(false);
        _shareSelectionList.Initialize(new ShareSelectionListModel(_chats, _friends, selection, _localization));
        // Search does nothing while the list has no model, so text typed during the first load
        // takes effect here.
        Search(_searchPanel.Text);
        // The selection is new at each opening, so handlers do not pile up. The direct call after
        // it accounts for preselected items, which raise no event from here on.
        selection.ItemSelectionChanged += _ => SetupInteractable();
        SetupInteractable();
    }

    protected override void BeforeCleanUp()
    {
        // Cancelled first, so that the waiting OnInitialized cannot fill the views again once they
        // are cleaned.
        _loading.Cancel();
        _shareSelectionList.CleanUp();
        _shareSelectionPanel.CleanUp();
    }

    private void Search(string query) => _shareSelectionList.ContextData?.LoadFirstPage(query);

    /// <summary>
    /// When the configuration does not block it, an empty choice can be confirmed, which lets the
    /// user remove all destinations.
    /// </summary>
    private void SetupInteractable() => _confirmButton.Interactable =
        !ContextData!.BlockConfirmButtonIfNoSelection || _shareSelectionPanel.ContextData!.SelectedItems.Count > 0;
}
