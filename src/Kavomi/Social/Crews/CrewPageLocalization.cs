/*
 * Supplies the wording for the crew pages and popups. The properties call Text() without a key, so
 * only the name of the calling property can tell the texts apart; renaming one changes which text
 * is looked up. GetRankLocalized is the exception and builds its key from the role.
 */
using UIManaging.Pages.Crews.Sidebar;

namespace UIManaging.Localization;

public class CrewPageLocalization : LocalizedTexts
{
    public string MotdPostedSnackbarMessage => Text();
    public string EditAccessRestrictedSnackbarMessage => Text();
    /// <summary>
    /// Shared by several failures: CreateCrewPage shows it when languages cannot be loaded, when
    /// moderation cannot be asked, and when the name check fails without a readable message from
    /// the server.
    /// </summary>
    public string RequestFailedSnackbarMessage => Text();
    public string UserRemovedSnackbarMessageFormat => Text();
    public string MemberNotFoundSnackbarMessage => Text();
    public string TransferOwnershipFirstSnackbarMessage => Text();
    public string LeftCrewSnackbarMessage => Text();
    /// <summary>
    /// For a name check that succeeded and found the name not valid, as opposed to a request that
    /// failed.
    /// </summary>
    public string CrewNameIsAlreadyTakenSnackbarMessage => Text();
    public string CrewNameUpdatedSnackbarMessage => Text();
    public string CrewDescriptionUpdatedSnackbarMessage => Text();
    public string RoleUpdatedSnackbarMessage => Text();
    public string TransferOwnershipSuccessSnackbarMessageFormat => Text();
    public string CrewIsFullSnackbarMessage => Text();
    public string UserRequestAcceptedSnackbarMessageFormat => Text();
    public string UserRequestRejectedSnackbarMessageFormat => Text();
    public string UserIsInAnotherCrewSnackbarMessageFormat => Text();
    public string KickUserPopupTitle => Text();
    public string KickUserPopupDescription => Text();
    public string KickUserPopupConfirmButton => Text();
    public string KickUserPopupCancelButton => Text();
    public string LeavePopupTitle => Text();
    public string LeavePopupDescription => Text();
    public string LeavePopupConfirmButton => Text();
    public string LeavePopupCancelButton => Text();
    public string DeleteCrewPopupTitle => Text();
    public string DeleteCrewPopupDescription => Text();
    public string DeleteCrewPopupConfirmButton => Text();
    public string DeleteCrewPopupCancelButton => Text();
    /// <summary>
    /// This group has a confirm button but no cancel text, unlike the other popups here.
    /// </summary>
    public string DeleteCrewIsFullPopupTitle => Text();
    public string DeleteCrewIsFullPopupDescription => Text();
    public string DeleteCrewIsFullPopupConfirmButton => Text();
    public string DemoteYourselfPopupTitle => Text();
    public string DemoteYourselfPopupDescription => Text();
    public string DemoteYourselfPopupConfirmButton => Text();
    public string DemoteYourselfPopupCancelButton => Text();
    public string EraseSettingChangesPopupTitle => Text();
    public string EraseSettingChangesPopupDescription => Text();
    public string EraseSettingChangesPopupConfirmButton => Text();
    public string EraseSettingChangesPopupCancelButton => Text();

    /// <summary>
    /// The key is "Rank" and the name of the role, so Role.Elder asks for "RankElder", and renaming
    /// a role needs its text renamed too. An id without a role gives "": the cast alone would not
    /// fail but print the number, and 99 would ask for "Rank99".
    /// </summary>
    public string GetRankLocalized(long rankId) => Enum.IsDefined((Role)rankId) ? Text($"Rank{(Role)rankId}") : "";
}
