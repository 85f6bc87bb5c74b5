/*
 * Lists the crew members other than the local user and passes the picked one to CrewService as the
 * next leader. OnConfigure starts without a pick, a click on a row runs Select again with that
 * member's id, and OnDoneClicked acts on the id kept in _selectedUserId.
 */
using Modules.Crew;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Crews;

/// <summary>The leader picks who follows him. The choice is kept here, never in a row.</summary>
public sealed class TransferOwnershipPopup : BasePopup<TransferOwnershipPopupConfiguration>
{
    [Expected] private ViewSpawner _list = null!;
    [Expected] private SceneObject _empty = null!;
    [Expected] private Button _doneButton = null!;

    [Inject] private CrewService _crewService = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    private long? _selectedUserId;

    public void OnDoneClicked()
    {
        if (_selectedUserId is not { } id) return;

        // The member popup is closed before CrewService asks for confirmation, so it stays closed
        // even if the user then cancels. This popup waits for the callback.
        _popupManager.ClosePopupByType(PopupType.ManageCrewMember);
        var configuration = Config!;
        _crewService.TransferOwnership(id, () =>
        {
            if (IsShowing(configuration)) Hide();
        });
    }

    protected override void OnConfigure(TransferOwnershipPopupConfiguration configuration) => Select(null);

    private void Select(long? id)
    {
        _selectedUserId = id;
        _doneButton.Interactable = id is not null;
        var others = Config!.Members.Where(member => member.Group.Id != Config.LocalGroupId).ToArray();
        _empty.SetActive(others.Length == 0);
        // The rows are built anew at each pick, which moves the highlight. Role 2 stands above
        // role 4.
        _list.ShowMembers(others.OrderBy(member => member.RoleId).Select(
            member => new CrewMemberRowModel(member.Group, _texts.GetRankLocalized(member.RoleId), () => Select(member.Group.Id))
            {
                IsOnline = member.IsOnline,
                IsHighlighted = member.Group.Id == id,
            }));
    }
}
