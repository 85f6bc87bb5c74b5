using Common;
using Common.Hyperlinks;
using Ravura.Models.ClientServer.Crews;
using Ravura.Results;
using UIManaging.Pages.Crews.Sidebar;

namespace Modules.Crew;

/// <summary>Founds a crew, wherever its founder goes meanwhile, and tells him how it ended.</summary>
public sealed partial class CrewService
{
    /// <param name="crew">What he has answered.</param>
    /// <param name="invited">The groups of his friends.</param>
    /// <param name="isAwaited">He still waits, and is led to the crew. Else he is welcomed where he is.</param>
    /// <returns>Whether he has a crew now; null when he has logged out.</returns>
    public async Task<bool?> Found(SaveCrewModel crew, long[] invited, Func<bool> isAwaited)
    {
        var creation = await ravura.CreateCrew(crew);
        if (creation.IsSuccess) localUser.SetCrew(DescribeOwn(creation.Model)); // or an earlier crew would stand in for it
        var founded = creation.IsSuccess ? creation.Model.Id : await FindFounded(creation);
        var inviting = founded is { } crewId && invited.Length > 0 ? await ravura.InviteUsersToCrew(crewId, invited) : null;
        if (creation.IsRequestCanceled || inviting is { IsRequestCanceled: true }) return null;

        if (founded is null)
        {
            snackBars.ShowFailSnackBar(ServerError.ReadMessage(creation.ErrorMessage) ?? texts.CreationFailedMessage);
            return false;
        }

        if (inviting is { IsError: true }) snackBars.ShowFailSnackBar(texts.InviteFailedSnackbarMessage);
        else if (!isAwaited()) snackBars.ShowSuccessDarkSnackBar(WithName(texts.JoinedSnackbarMessageFormat, crew.Name));

        // Who looks for a crew by now has one.
        if (!isAwaited() && await localUser.DownloadProfile(refreshUserInfo: false)) RefreshCrewData();
        return true;
    }

    private static CrewProfile DescribeOwn(CrewModel crew) =>
        new() { Id = crew.Id, Name = crew.Name, RoleId = (long)Role.Leader, ChatId = crew.ChatId };

    /// <summary>Without an answer, the profile tells whether the user has a crew now.</summary>
    private async Task<long?> FindFounded(Result creation)
    {
        var isKnown = creation.IsLost && await localUser.DownloadProfile(refreshUserInfo: false);
        return isKnown && creation.IsLost ? localUser.UserProfile?.CrewProfile?.Id : null;
    }
}
