/*
 * Creates a chat with the friends picked in the widget. OnConfigure makes a fresh selection model
 * and enables the save button while somebody is picked; OnSaveButton then runs CreateChat through
 * that button. On success the popup hides and gives the new chat's id to OnSuccess; after a
 * failure it stays open for another try.
 */
using Modules.Chat;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;
using UIManaging.Common.SelectionPanel;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.PopupSystem.Popups;

/// <summary>The user picks the friends with whom he wants to chat.</summary>
public sealed class StartChatPopup : BasePopup<StartChatPopupConfiguration>
{
    private const int MAX_SELECTED = 20;

    [Expected] private ChatUserSelectionWidget _groupSearchWidget = null!;
    [Expected] private Button _saveButton = null!;
    [Expected] private WayOut _wayOut = null!;

    [Inject] private ChatStarter _chatStarter = null!;
    [Inject] private LocalUserDataHolder _dataHolder = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;

    private UserSelectionPanelModel? _userSelectionPanelModel;

    /// <summary>While the chat is being made it rests, so that nobody wonders whether there is one now.</summary>
    public void OnBackButton()
    {
        if (!_saveButton.IsWorking) Hide();
    }

    public void OnSaveButton() => _saveButton.Run(CreateChat);

    protected override void OnConfigure(StartChatPopupConfiguration configuration)
    {
        // One place is kept for the user himself, whom CreateChat adds: 20 members mean at most 19
        // picked friends.
        var model = _userSelectionPanelModel = new UserSelectionPanelModel(MAX_SELECTED - 1, _dataHolder.GroupId, UsersFilter.Friends);
        _groupSearchWidget.Initialize(model);
        _saveButton.Interactable = false;
        model.ItemSelectionChanged += _ => _saveButton.Interactable = model.SelectedItems.Count > 0;
    }

    protected override void OnHidden()
    {
        _wayOut.Withdraw();
        _groupSearchWidget.CleanUp();
    }

    private async Task CreateChat()
    {
        var configuration = Config!;
        // A copy, because it is needed again after the request, when the selection may have
        // changed.
        var chosen = _userSelectionPanelModel!.SelectedItems.Select(user => user.ShortProfile).ToArray();
        // OnBackButton doesn't hide while the button works, so Hide is handed to _wayOut until the
        // answer comes or the popup is hidden.
        _wayOut.Offer(Hide);
        var result = await _chatStarter.Make([.. chosen.Select(user => user.Id), _dataHolder.GroupId], () => IsShowing(configuration));
        _snackBarHelper.ShowIfFailed(
            result, "Failed to create chat, reason: ",
            MessageRefusal.Explain(result) ?? _localization.RequestFailedSnackbarMessage);
        // Comes before the check below, as the chat exists even when the popup has been closed;
        // OnSuccess is left out then.
        if (result.IsSuccess) _chatStarter.TellWhoIsMissing(result.CreatedChatId, chosen);
        if (!IsShowing(configuration)) return;

        _wayOut.Withdraw();
        if (!result.IsSuccess) return;

        Hide();
        configuration.OnSuccess?.Invoke(result.CreatedChatId);
    }
}
