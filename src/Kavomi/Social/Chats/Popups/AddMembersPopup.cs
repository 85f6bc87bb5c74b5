/*
 * Lets the user pick friends and then either invites them into the present chat or starts a new
 * one with them and the present members. OnConfigure builds the selection model, OnAddButton asks
 * which of the two is meant, and CreateChat or AddMembers passes its request to Send, which both
 * share. Send reports failures, tells who is missing and, if the popup still shows the same
 * configuration, closes it and hands on the chat id. ConfirmAddMembersPopup only carries the
 * answer back.
 */
using Modules.Chat;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;
using UIManaging.Common.SelectionPanel;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.PopupSystem.Popups;

/// <summary>The user picks friends who are not in a chat yet. They join it, or a new chat begins with everybody.</summary>
public sealed class AddMembersPopup : BasePopup<AddMembersPopupConfiguration>
{
    private const int MAX_SELECTED = 20;

    [Expected] private ChatUserSelectionWidget _groupSearchWidget = null!;
    [Expected] private Button _addButton = null!;
    [Expected] private WayOut _wayOut = null!;

    [Inject] private IChatRavura _ravura = null!;
    [Inject] private ChatStarter _chatStarter = null!;
    [Inject] private LocalUserDataHolder _dataHolder = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;

    private UserSelectionPanelModel? _userSelectionPanelModel;

    /// <summary>While the request is on its way it rests, so that nobody wonders who is in the chat now.</summary>
    public void OnBackButton()
    {
        if (!_addButton.IsWorking) Hide();
    }

    public void OnAddButton()
    {
        // The picked ids and the user's own are fixed here, before the question, and both answers
        // work with this array.
        long[] ids = [.. _userSelectionPanelModel!.SelectedItems.Select(user => user.Id), _dataHolder.GroupId];
        _popupManager.ShowPopup(new ConfirmAddMembersPopupConfiguration(() => CreateChat(ids), () => AddMembers(ids)), onTop: true);
    }

    protected override void OnConfigure(AddMembersPopupConfiguration configuration)
    {
        var members = configuration.MemberIds;
        // One place goes to the user and one to each member: with 5 members 14 friends can be
        // picked, and from 19 members on none.
        var model = _userSelectionPanelModel = new UserSelectionPanelModel(
            Math.Max(0, MAX_SELECTED - 1 - members.Count), null, null, _dataHolder.GroupId, UsersFilter.Friends, members);
        _groupSearchWidget.DefaultUserCount = members.Count + 1;
        _groupSearchWidget.Initialize(model);
        // Nothing is picked at first; from here on each change of the selection decides whether
        // the button can be used.
        _addButton.Interactable = false;
        model.ItemSelectionChanged += _ => _addButton.Interactable = model.SelectedItems.Count > 0;
    }

    protected override void OnHidden()
    {
        _wayOut.Withdraw();
        _groupSearchWidget.CleanUp();
    }

    private void CreateChat(long[] ids)
    {
        // Kept in a local, so that the check after the request compares with the popup as it was
        // when the request began.
        var configuration = Config!;
        _addButton.Run(() => Send(
            () => _chatStarter.Make([.. ids, .. configuration.MemberIds], () => IsShowing(configuration)),
            result => result.CreatedChatId, configuration.Members));
    }

    private void AddMembers(long[] ids)
    {
        var configuration = Config!;
        _addButton.Run(() => Send(Invite, _ => configuration.ChatId, []));

        async Task<Result> Invite()
        {
            var result = await _ravura.InviteChatMembers(new InviteMembersModel { ChatId = configuration.ChatId, GroupIds = [.. ids] });
            // Send does not call OnSuccess once the popup is gone, so the opener learns of the new
            // members here instead.
            if (result.IsSuccess && !IsShowing(configuration)) configuration.OnAddedLate?.Invoke();
            return result;
        }
    }

    /// <param name="request">Brings everybody together.</param>
    /// <param name="getChatId">Where they are then.</param>
    /// <param name="others">Who is meant to be there besides those who were picked.</param>
    private async Task Send<TResult>(Func<Task<TResult>> request, Func<TResult, long> getChatId, IEnumerable<GroupShortInfo> others)
        where TResult : Result
    {
        var configuration = Config!;
        // Gathered before the request, because hiding the popup meanwhile cleans up the selection
        // widget.
        var wanted = _userSelectionPanelModel!.SelectedItems.Select(user => user.ShortProfile).Concat(others).ToArray();
        // OnBackButton does nothing while the add button works, so this is how the user can leave
        // during the wait.
        _wayOut.Offer(Hide);
        var result = await request();
        _snackBarHelper.ShowIfFailed(result, "Failed to create chat, reason: ", _localization.RequestFailedSnackbarMessage);
        // Comes before the check below, since the chat has changed even if the user has left the
        // popup.
        if (result.IsSuccess) _chatStarter.TellWhoIsMissing(getChatId(result), wanted);
        if (!IsShowing(configuration)) return;

        _wayOut.Withdraw();
        if (!result.IsSuccess) return;

        Hide();
        configuration.OnSuccess?.Invoke(getChatId(result));
    }
}

/// <summary>
/// Each button passes its configured action to Answer: one for a new chat, one for the present
/// chat.
/// </summary>
public sealed class ConfirmAddMembersPopup : BasePopup<ConfirmAddMembersPopupConfiguration>
{
    public void OnCreateButton() => Answer(Config?.OnCreate);

    public void OnAddButton() => Answer(Config?.OnAdd);

    protected override void OnConfigure(ConfirmAddMembersPopupConfiguration configuration) { }
}
