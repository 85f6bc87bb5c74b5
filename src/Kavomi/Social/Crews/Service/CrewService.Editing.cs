/*
 * Changes the message, name, description, cover, language and privacy of the crew, and mutes its
 * chat. The changes pass through ChangeInTurn, which lets one run at a time; PostMotD and SaveAll
 * then send them, update Model and raise events. Failures go to ReportFailure, which picks a
 * message and reads the crew again, except for a taken name, which is simply told. Muting goes
 * straight to the server, outside the queue.
 */
using Ravura.Scripts.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.PopupSystem;

namespace Modules.Crew;

/// <summary>What the crew says about itself.</summary>
public sealed partial class CrewService
{
    /// <summary>
    /// These texts are matched against failed results, so they must stay as the server words them.
    /// A refusal that no longer matches falls through to the general failure message.
    /// </summary>
    private const string MEMBER_NOT_FOUND_ERROR = "Member is not found or not accessible";
    private const string INSUFFICIENT_ACCESS_LEVEL_ERROR = "InsufficientAccessLevel";
    private const string NAME_TAKEN_ERROR = "is used already";

    private readonly SemaphoreSlim _editing = new(1);

    public Task UpdateMotD(string message)
    {
        // Taken before the wait, so the message goes to the crew that was open at the call, even
        // if another is loaded when its turn comes.
        var crewId = CrewId;
        return ChangeInTurn(() => PostMotD(crewId, message));
    }

    /// <summary>What is left out stays as it is.</summary>
    public Task<bool> SaveChangesToCrewModel(
        string? name = null, string? description = null, bool? isPublic = null, List<FileInfo>? files = null, long? languageId = null) =>
        ChangeInTurn(() => SaveAll(name, description, isPublic, files, languageId));

    public async Task<bool> UpdateCrewNameAsync(string name)
    {
        var isSaved = await SaveChangesToCrewModel(name);
        if (isSaved) snackBars.ShowSuccessDarkSnackBar(texts.CrewNameUpdatedSnackbarMessage);
        return isSaved;
    }

    public async Task<bool> UpdateCrewDescription(string description)
    {
        var isSaved = await SaveChangesToCrewModel(description: description);
        if (isSaved) snackBars.ShowSuccessDarkSnackBar(texts.CrewDescriptionUpdatedSnackbarMessage);
        return isSaved;
    }

    public Task UpdateCrewCoverImages(List<FileInfo> filesInfo)
    {
        foreach (var file in filesInfo)
        {
            // A file without an upload id borrows that of the crew's present file of the same type
            // and resolution. An id already set is kept, and without a match it stays null.
            file.Source.UploadId ??=
                Model?.Files?.Find(old => old.FileType == file.FileType && old.Resolution == file.Resolution)?.Source?.UploadId;
        }

        return SaveChangesToCrewModel(files: filesInfo);
    }

    public async Task<bool> UpdateCrewLanguageAsync(long id)
    {
        var isSaved = await SaveChangesToCrewModel(languageId: id);
        if (isSaved) LanguageUpdated?.Invoke(id);
        return isSaved;
    }

    public Task<Result> MuteCrewChatNotifications(MuteChatTimeOptions option) => ravura.MuteChatNotifications(Model?.ChatId ?? 0, option);

    /// <summary>Most changes send all that the crew says about itself, so each waits for the one before.</summary>
    private async Task<bool> ChangeInTurn(Func<Task<bool>> change)
    {
        // Noted before the wait and compared after it: a change queued by one user is dropped,
        // with false as the result, if another has logged in since.
        var user = localUser.GroupId;
        await _editing.WaitAsync();
        try
        {
            return localUser.GroupId == user && await change();
        }
        finally
        {
            // Without the finally, one change that throws would leave all later ones waiting
            // forever.
            _editing.Release();
        }
    }

    private async Task<bool> PostMotD(long crewId, string message)
    {
        var result = await ravura.SetMessageOfTheDay(crewId, message);
        if (!result.IsSuccess)
        {
            await ReportFailure(result);
            return false;
        }

        Mirror.Outdate();
        // Only the message is patched, without reading the crew again. The crew may be gone by
        // now, and then there is nothing to patch.
        if (Model is not null) Model.MessageOfDay = message;
        snackBars.ShowSuccessDarkSnackBar(texts.MotdPostedSnackbarMessage);
        MotDUpdated?.Invoke(message);
        return true;
    }

    /// <summary>Reads the crew again first: another admin may be at work too.</summary>
    private async Task<bool> SaveAll(string? name, string? description, bool? isPublic, List<FileInfo>? files, long? languageId)
    {
        // Has to run before the gaps are filled below. A change of the name alone is sent with the
        // description, privacy, files and language just read; older values would undo what
        // somebody else has saved.
        await RefreshCrewDataAsync();
        if (Model is not { } crew) return false;

        var result = await ravura.UpdateCrewData(crew.Id, new SaveCrewModel
        {
            Name = name ?? crew.Name,
            Description = description ?? crew.Description,
            IsPublic = isPublic ?? crew.IsPublic,
            MessageOfDay = crew.MessageOfDay,
            Files = files ?? crew.Files,
            LanguageId = languageId ?? crew.LanguageId,
        });
        if (result.IsSuccess)
        {
            Mirror.Outdate();
            // Replaced before the event, so that listeners who read Model find the saved crew.
            Model = result.Model;
            CrewModelUpdated?.Invoke(result.Model);
        }
        else if (result.FailedWith(NAME_TAKEN_ERROR)) snackBars.ShowFailSnackBar(texts.CrewNameIsAlreadyTakenSnackbarMessage);
        else
        {
            // A taken name leaves the edit popup open, while the failures here close it.
            await ReportFailure(result);
            popups.ClosePopupByType(PopupType.EditCrew);
        }

        return result.IsSuccess;
    }

    /// <summary>A refusal mostly means that the crew has changed, so it is read again. Who has lost his crew is told only that.</summary>
    private async Task ReportFailure(Result result)
    {
        if (result.IsRequestCanceled) return;

        var refusal = result.FailedWith(MEMBER_NOT_FOUND_ERROR) ? texts.MemberNotFoundSnackbarMessage
            : result.FailedWith(INSUFFICIENT_ACCESS_LEVEL_ERROR) ? texts.EditAccessRestrictedSnackbarMessage
            : null;
        if (refusal is null)
        {
            LogError(result);
            snackBars.ShowFailSnackBar(texts.RequestFailedSnackbarMessage);
        }

        // A refusal is shown only after this reading, because it depends on whether Model is still
        // there. The general failure has been told before it.
        await RefreshCrewDataAsync();
        if (refusal is not null && Model is not null) snackBars.ShowFailSnackBar(refusal);
    }
}
