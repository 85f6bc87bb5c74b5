using Ravura.Models.ClientServer.Chat;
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

    [Inject] private IChatRavura _ravura = null!;
    [Inject] private LocalUserDataHolder _dataHolder = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;

    private UserSelectionPanelModel? _userSelectionPanelModel;

    public void OnBackButton() => Hide();

    public void OnSaveButton() => _saveButton.Run(CreateChat);

    protected override void OnConfigure(StartChatPopupConfiguration configuration)
    {
        var model = _userSelectionPanelModel = new UserSelectionPanelModel(MAX_SELECTED - 1, _dataHolder.GroupId, UsersFilter.Friends);
        _groupSearchWidget.Initialize(model);
        _saveButton.Interactable = false;
        model.ItemSelectionChanged += _ => _saveButton.Interactable = model.SelectedItems.Count > 0;
    }

    protected override void OnHidden() => _groupSearchWidget.CleanUp();

    private async Task CreateChat()
    {
        var configuration = Config!;
        var result = await _ravura.CreateChat(new SaveChatModel
        {
            GroupIds = [.. _userSelectionPanelModel!.SelectedItems.Select(user => user.Id), _dataHolder.GroupId],
        });
        _snackBarHelper.ShowIfFailed(result, "Failed to create chat, reason: ", _localization.RequestFailedSnackbarMessage);
        if (!result.IsSuccess || !IsShowing(configuration)) return;

        Hide();
        configuration.OnSuccess?.Invoke(result.CreatedChatId);
    }
}
