/*
 * Carries what the crew popups need from the caller that opens them. Each class passes its
 * PopupType to the base, and those with values of their own expose them as read-only properties.
 */
using Ravura.Models.ClientServer.Crews;

namespace UIManaging.PopupSystem.Configurations;

public sealed class ManageCrewMemberPopupConfiguration(CrewMember member) : PopupConfiguration(PopupType.ManageCrewMember, null, null)
{
    public CrewMember Member => member;
}

public sealed class TransferOwnershipPopupConfiguration(IReadOnlyList<CrewMember> members, long localGroupId)
    : PopupConfiguration(PopupType.TransferCrewOwnership, null, null)
{
    public IReadOnlyList<CrewMember> Members => members;
    public long LocalGroupId => localGroupId;
}

/// <summary>
/// The number of blocked members is counted by the caller, from the crew as it stood at opening.
/// </summary>
public sealed class ViewAllCrewMembersPopupConfiguration(long crewId, int blockedMembers)
    : PopupConfiguration(PopupType.ViewAllCrewMembers, null, null)
{
    public long CrewId => crewId;
    public int BlockedMembers => blockedMembers;
}

/// <summary>
/// MemberIds are kept out of the friends on offer in both tabs of the popup.
/// </summary>
public sealed class CrewInviteFriendPopupConfiguration(long crewId, IReadOnlyList<long> memberIds)
    : PopupConfiguration(PopupType.CrewInviteFriends, null, null)
{
    public long CrewId => crewId;
    public IReadOnlyList<long> MemberIds => memberIds;
}

/// <summary>
/// The popup counts the time left up to this moment, and goes back 7 days from it for the last
/// week.
/// </summary>
public sealed class CrewTopPopupConfiguration(DateTime competitionTime) : PopupConfiguration(PopupType.CrewTopList, null, null)
{
    public DateTime CompetitionTime => competitionTime;
}

/// <summary>
/// The one configuration here that takes a callback for closing. The others pass null.
/// </summary>
public sealed class LeaveCrewPopupConfiguration(Action<object?>? onClose) : PopupConfiguration(PopupType.LeaveCrew, onClose, "");

public sealed class EditCrewPopupConfiguration() : PopupConfiguration(PopupType.EditCrew, null, null);
