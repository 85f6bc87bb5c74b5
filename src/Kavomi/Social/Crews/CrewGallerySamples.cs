/*
 * Builds sample configurations of the crew popups for the gallery, around one invented member and
 * a crew that consists of him.
 */
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Pages.Crews.Sidebar;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Gallery;

internal sealed class CrewGallerySamples : IGallerySamples
{
    /// <summary>
    /// Each call makes new objects, so the time given to CrewTopPopupConfiguration lies two days
    /// after the call. The locked and unlocked popups share one configuration class and are told
    /// apart by PopupType alone.
    /// </summary>
    public IEnumerable<PopupConfiguration> CreatePopups()
    {
        // RoleId is a number, hence the cast. The same object serves the crew and the popup for
        // managing a member, so both show the same person.
        var member = new CrewMember { Group = new GroupShortInfo { Id = 7, Nickname = "robin" }, RoleId = (long)Role.Elder, IsOnline = true };
        // MembersCount is set by hand and has to be changed together with Members.
        var crew = new CrewModel { Name = "Midnight Waffles", Members = [member], MembersCount = 1, TotalMembersCount = 20 };
        return
        [
            new CrewSidebarPopupConfiguration(crew, null, showRequests: false),
            new ManageCrewMemberPopupConfiguration(member),
            new TransferOwnershipPopupConfiguration(crew.Members, 0),
            new ViewAllCrewMembersPopupConfiguration(crew.Id, 0),
            new CrewInviteFriendPopupConfiguration(crew.Id, []),
            new CrewTopPopupConfiguration(Time.UtcNow.AddDays(2)),
            new LeaveCrewPopupConfiguration(null),
        new EditCrewPopupConfiguration(),
            new MuteSettingsPopupConfiguration(),
            new LootboxClaimedPopupConfiguration([], null, "Camp box", null),
            new AlertPopupConfiguration { PopupType = PopupType.CrewCreationLocked },
            new AlertPopupConfiguration { PopupType = PopupType.CrewCreationUnlocked },
        ];
    }
}
