/*
 * Handles kicking, leaving, roles, handing over, invitations and join requests. Kicking, leaving
 * and handing over open a dialog first, whose yes runs the private method that sends the request.
 * For kicks, roles, handovers and accepted requests IsMade then settles whether the change took
 * hold; leaving looks at the profile instead. After a change that keeps the user in the crew,
 * Model is read again. The fields _answered, _isLeaving and _isHandingOver mark what is under way,
 * so that lists and repeated clicks do not act on it twice.
 */
using Common.Hyperlinks;
using Ravura.Results;
using UIManaging.Pages.Crews.Sidebar;
using UIManaging.PopupSystem;

namespace Modules.Crew;

/// <summary>Who comes, who goes and who leads. Only the button "yes" of a dialog acts: any other end of it does nothing.</summary>
public sealed partial class CrewService
{
    private const string ANOTHER_CREW_ERROR = "AnotherCrewMember";

    /// <summary>Who has asked to join, and gets his answer now.</summary>
    private readonly HashSet<long> _answered = [];

    /// <summary>
    /// Set from the request until the crew has been read again, so a second yes in between does
    /// nothing.
    /// </summary>
    private bool _isHandingOver;

    /// <summary>Blocked members are counted, but not listed.</summary>
    private int HeadCount => Math.Max(Model?.Members?.Count ?? 0, Model?.MembersCount ?? 0);

    /// <summary>The server passes the crew of a leader who sees nobody else on by itself.</summary>
    private bool CanChooseHeir => Model?.Members?.Count > 1;

    /// <summary>
    /// Without a loaded crew the limit is null and the comparison false, so the crew does not count
    /// as full.
    /// </summary>
    private bool IsFull => HeadCount >= Model?.TotalMembersCount;

    public void TryKickMember(long memberId, string nickname, Action? onSuccess) => dialogs.ShowDialogPopup(
        texts.KickUserPopupTitle, WithName(texts.KickUserPopupDescription, nickname), texts.KickUserPopupCancelButton, null,
        texts.KickUserPopupConfirmButton, () => Kick(memberId, onSuccess), yesRedText: true);

    public async void TryLeaveCrew(Action? onSuccess, long? newLeaderId = null)
    {
        // An open loading popup means that something is still awaited, perhaps an earlier call of
        // this method, so a second click ends here.
        if (popups.IsPopupOpen(PopupType.Loading) || !await IsKnownWhoLeads()) return;

        // The order of these cases matters. A leader with 5 listed members is told to hand over
        // first. One who is listed alone while 3 are counted passes that test and may leave. With
        // a count of 1, leaving means deleting the crew.
        if (LocalUserMemberData is null) Log.Error($"Couldn't find {localUser.GroupId} in crew members");
        else if (LocalUserIsLeader && CanChooseHeir) snackBars.ShowFailSnackBar(texts.TransferOwnershipFirstSnackbarMessage);
        else if (HeadCount == 1) DeleteCrew(OnLeft);
        else ConfirmLeaving(newLeaderId, OnLeft);

        void OnLeft()
        {
            onSuccess?.Invoke();
            snackBars.ShowInformationSnackBar(texts.LeftCrewSnackbarMessage);
        }
    }

    /// <summary>A leader may have handed the crew over on another device. False when he is in none any more, or waits no longer.</summary>
    private async Task<bool> IsKnownWhoLeads() =>
        !LocalUserIsLeader || !CanChooseHeir || await popups.ShowLoadingWhile("", async token =>
        {
            // Runs only for a leader who could choose an heir, as the tests before it let others
            // through at once. The caller then looks at LocalUserIsLeader anew, with the crew just
            // read.
            await RefreshCrewDataAsync(token);
            return Model is not null && !token.IsCancellationRequested;
        });

    /// <summary>A crew ends when its last member leaves. Who is alone only with those who have a block with him leaves it to them.</summary>
    public void DeleteCrew(Action? onSuccess)
    {
        if (HeadCount > 1 && !CanChooseHeir)
        {
            ConfirmLeaving(null, onSuccess);
            return;
        }

        // Reached with 0 when no crew is loaded, or with several members of whom one could be
        // chosen. The dialog only informs, as its single button has no action.
        if (HeadCount != 1)
        {
            dialogs.ShowDialogPopup(
                texts.DeleteCrewIsFullPopupTitle, texts.DeleteCrewIsFullPopupDescription, null, null,
                texts.DeleteCrewIsFullPopupConfirmButton, null);
            return;
        }

        dialogs.ShowDialogPopup(
            texts.DeleteCrewPopupTitle, texts.DeleteCrewPopupDescription, texts.DeleteCrewPopupCancelButton, null,
            texts.DeleteCrewPopupConfirmButton, () => Leave(null, onSuccess), yesRedText: true);
    }

    public void ChangeMemberRole(long userId, long roleId, Action? onCanceled = null, Action? onFailed = null)
    {
        // Leadership must go through TransferOwnership, which asks for confirmation and keeps a
        // second handover out while one is running.
        if (roleId == (long)Role.Leader) throw new ArgumentException("Use transfer ownership method instead");

        // Only a change of one's own role is confirmed, so onCanceled can run only in that case.
        if (userId == localUser.GroupId) ConfirmDemotion(() => RequestRoleChange(userId, roleId, onFailed), onCanceled);
        else RequestRoleChange(userId, roleId, onFailed);
    }

    public void TransferOwnership(long newLeaderId, Action? onSuccess) => ConfirmDemotion(() => HandOver(newLeaderId, onSuccess), null);

    public async Task<bool> InviteUserToCrew(long groupId)
    {
        if (IsFull)
        {
            snackBars.ShowInformationSnackBar(texts.CrewIsFullSnackbarMessage);
            return false;
        }

        var result = await ravura.InviteUsersToCrew(CrewId, [groupId]);
        if (result.IsError)
            snackBars.ShowInformationSnackBar(IsFull ? texts.CrewIsFullSnackbarMessage : texts.RequestFailedSnackbarMessage);
        if (result.IsSuccess) UserInvited?.Invoke(groupId);
        return result.IsSuccess;
    }

    /// <summary>A list of requests that was read before the answer still holds his.</summary>
    public bool IsAnswered(long groupId) => _answered.Contains(groupId);

    public async Task AcceptRequest(long groupId, string nickname, long requestId)
    {
        // Judged by the crew as last read, so nothing is sent to the server, and the reading below
        // also corrects an outdated count.
        if (IsFull)
        {
            snackBars.ShowInformationSnackBar(texts.CrewIsFullSnackbarMessage);
            await RefreshCrewDataAsync(); // brings the request back into its list
            return;
        }

        var result = await Answer(groupId, ravura.AcceptJoinCrewRequest);
        if (result.FailedWith(ANOTHER_CREW_ERROR))
        {
            snackBars.ShowInformationSnackBar(texts.UserIsInAnotherCrewSnackbarMessageFormat);
            // He can no longer be accepted, so his request is turned down, which also takes it off
            // the open ones.
            await RejectRequest(groupId, nickname, requestId, showSnackbar: true);
        }
        else if (await IsMade(result, () => FindMember(groupId) is not null))
        {
            var message = WithName(texts.UserRequestAcceptedSnackbarMessageFormat, nickname);
            await FinishRequest(groupId, requestId, JoinRequestAnswer.Accepted, message);
        }
    }

    public async Task RejectRequest(long groupId, string nickname, long requestId, bool showSnackbar)
    {
        var result = await Answer(groupId, ravura.IgnoreJoinCrewRequest);
        // With a snack bar the rejection is kept and the crew read again. Without one, only the
        // mark in _answered is lifted.
        if (!result.IsSuccess) await ReportFailure(result);
        else if (showSnackbar)
        {
            var message = WithName(texts.UserRequestRejectedSnackbarMessageFormat, nickname);
            await FinishRequest(groupId, requestId, JoinRequestAnswer.Rejected, message);
        }
        else _answered.Remove(groupId);
    }

    /// <summary>
    /// Tags are removed from the nickname before it is put in, so a name cannot style the message,
    /// while markup in the format itself survives. A missing name becomes empty text.
    /// </summary>
    private static string WithName(string format, string? nickname) => string.Format(format, RichTextTags.Remove(nickname ?? ""));

    /// <summary>Without an answer, the crew itself tells whether the change was made. One that was not is reported.</summary>
    private async Task<bool> IsMade(Result change, Func<bool> isSeen)
    {
        if (change.IsSuccess) return true;

        if (change.IsLost)
        {
            await RefreshCrewDataAsync();
            // The test runs on the crew just read, hence a delegate and not a value. Model must be
            // there, or a kick, whose test is that the member is not found, would pass for made
            // when the whole crew is gone.
            if (change.IsLost && Model is not null && isSeen()) return true;
        }

        await ReportFailure(change);
        return false;
    }

    private async Task<Result> Answer(long groupId, Func<long, long, Task<Result>> send)
    {
        // Marked before sending, so that a list drawn during the request already leaves him out. A
        // failure takes the mark back, and he can be answered again.
        _answered.Add(groupId);
        var result = await send(CrewId, groupId);
        if (!result.IsSuccess) _answered.Remove(groupId);
        return result;
    }

    private async Task FinishRequest(long groupId, long requestId, JoinRequestAnswer answer, string message)
    {
        snackBars.ShowSuccessDarkSnackBar(message);
        // The answer is kept before the reading and the mark lifted after it, so that there is no
        // moment in which the request looks open again.
        JoinRequestAnswers.Keep(requestId, answer);
        await RefreshCrewDataAsync();
        _answered.Remove(groupId);
    }

    private void ConfirmLeaving(long? newLeaderId, Action? onSuccess) => dialogs.ShowDialogPopup(
        texts.LeavePopupTitle, texts.LeavePopupDescription, texts.LeavePopupCancelButton, null, texts.LeavePopupConfirmButton,
        () => Leave(newLeaderId, onSuccess), yesRedText: true);

    private void ConfirmDemotion(Action onConfirmed, Action? onCanceled) => dialogs.ShowDialogPopup(
        texts.DemoteYourselfPopupTitle, texts.DemoteYourselfPopupDescription, texts.DemoteYourselfPopupCancelButton, onCanceled,
        texts.DemoteYourselfPopupConfirmButton, onConfirmed);

    private async void Kick(long memberId, Action? onSuccess)
    {
        var result = await ravura.RemoveCrewMember(CrewId, memberId);
        if (!await IsMade(result, () => FindMember(memberId) is null))
        {
            // The failure has been reported by IsMade, yet the callback runs, so that a popup
            // about this member can close.
            if (result.FailedWith(MEMBER_NOT_FOUND_ERROR)) onSuccess?.Invoke(); // there is nobody to remove any more
            return;
        }

        if (result.IsSuccess && FindMember(memberId) is null) Log.Error($"Member {memberId} not found on the member list");
        // Listeners get a list without him before the crew is read again. ManageCrewMemberPopup,
        // for one, hides on it. FindAll makes a new list, so Model itself is corrected only by the
        // reading that follows.
        MembersListUpdated?.Invoke(Model?.Members?.FindAll(member => member.Group.Id != memberId) ?? []);
        snackBars.ShowInformationSnackBar(texts.UserRemovedSnackbarMessageFormat);
        await RefreshCrewDataAsync();
        onSuccess?.Invoke();
    }

    /// <summary>Without an answer, the profile tells whether the user has left.</summary>
    private async void Leave(long? newLeaderId, Action? onSuccess)
    {
        if (_isLeaving) return; // he has said so once more, before the answer

        // Kept for the comparison below, as the crew may change during the request.
        var crewId = CrewId;
        Result result;
        bool hasLeft;
        _isLeaving = true;
        try
        {
            result = await ravura.LeaveCrew(crewId, newLeaderId);
            if (result.IsSuccess) localUser.SetCrew(null); // or the next refresh would take him for removed
            var reading = result.IsSuccess || result.IsLost ? localUser.DownloadProfile(refreshUserInfo: true) : Task.FromResult(false);
            // A success counts at once, without waiting for the profile. A lost answer needs a
            // profile that could be read: if crew 7 was left, no crew or crew 9 there means that
            // he is out, and 7 that he is not.
            hasLeft = result.IsSuccess || await reading && result.IsLost && localUser.UserProfile?.CrewProfile?.Id != crewId;
        }
        finally
        {
            _isLeaving = false;
        }

        if (!hasLeft)
        {
            await ReportFailure(result);
            return;
        }

        // Cleared before the callback, so that whatever it opens finds no crew.
        Model = null;
        onSuccess?.Invoke();
    }

    private async void RequestRoleChange(long userId, long roleId, Action? onFailed)
    {
        var result = await ravura.UpdateCrewMemberRole(CrewId, userId, roleId);
        if (!await IsMade(result, () => FindMember(userId)?.RoleId == roleId))
        {
            onFailed?.Invoke();
            return;
        }

        // Patched by hand so that the listeners on the next line see the new role without waiting
        // for the reading.
        if (FindMember(userId) is { } member) member.RoleId = roleId;
        MembersListUpdated?.Invoke(Model?.Members ?? []);
        snackBars.ShowInformationSnackBar(texts.RoleUpdatedSnackbarMessage);
        await RefreshCrewDataAsync();
        // Asked after the reading, when the user's own new rank is known. Having given up his
        // admin rights, he has no more use for the popup that manages members.
        if (userId == localUser.GroupId && !LocalUserIsAdmin) popups.ClosePopupByType(PopupType.ManageCrewMember);
    }

    private async void HandOver(long newLeaderId, Action? onSuccess)
    {
        if (_isHandingOver || FindMember(newLeaderId)?.RoleId == (long)Role.Leader) return; // he has said so once more

        Result result;
        bool isMade;
        string message;
        _isHandingOver = true;
        try
        {
            result = await ravura.UpdateCrewMemberRole(CrewId, newLeaderId, (long)Role.Leader);
            isMade = await IsMade(result, () => FindMember(newLeaderId)?.RoleId == (long)Role.Leader);
            // The name is taken before the next reading, which might no longer hold this member.
            message = WithName(texts.TransferOwnershipSuccessSnackbarMessageFormat, FindMember(newLeaderId)?.Group.Nickname);
            // Read while the flag is still set. Once it falls, the new leader already has his role
            // in Model, and the test at the top stops a late second yes.
            if (isMade) await RefreshCrewDataAsync();
        }
        finally
        {
            _isHandingOver = false;
        }

        if (isMade) snackBars.ShowSuccessDarkSnackBar(message);
        if (isMade || result.FailedWith(MEMBER_NOT_FOUND_ERROR)) onSuccess?.Invoke(); // there may be nobody to choose any more
    }
}
