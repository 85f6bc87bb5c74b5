using Common.RavuraAdapter;
using Extensions;
using Models;
using Modules.CharacterManagement;
using Modules.TempSaves.Manager;
using Newtonsoft.Json;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.PublishPage;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Stores a level on the server, and before it the outfits that were made for it.</summary>
public sealed class LevelSaver(
    ILevelService levelService, IClientServerRavura ravura, IDefaultThumbnailService defaultThumbnailService, DraftChoices draftChoices,
    UnfinishedVideos unfinishedVideos)
    : IUserDataOwner
{
    /// <summary>
    /// By what they look like, from the moment they are sent. Who saves a level once more after a failure must send the same one, or it
    /// would be there twice. So must who edits on while it is saved: his own copy does not hear of the saved outfits.
    /// </summary>
    private readonly Dictionary<string, Task<OutfitFullInfo?>> _savedOutfits = [];

    /// <summary>Those to which no answer came, by the ids that they have here. They may be other drafts by now.</summary>
    private Dictionary<long, SentDraft> _unanswered = [];

    /// <summary>
    /// Ends with one of the callbacks, unless the user logs out meanwhile: the next one hears nothing of it. The given level loses its local
    /// ids; the saved one is a new object.
    /// </summary>
    public async void SaveLevel(Level level, Action<Level>? onSaved, Action<string>? onFail)
    {
        var result = await TrySave(level);
        if (result.IsSuccess) onSaved?.Invoke(result.Level!);
        else if (!result.IsCancelled) onFail?.Invoke(result.ErrorMessage ?? "");
    }

    /// <summary>None when the server did not take it. The task is cancelled when the user has logged out meanwhile.</summary>
    public Task<OutfitFullInfo?> SaveOutfit(OutfitFullInfo outfit, long genderId, SaveOutfitMethod saveMethod) =>
        _savedOutfits[Describe(outfit)] = SendOutfit(outfit, genderId, saveMethod);

    /// <summary>An earlier run of the program has ended before it heard whether the level was saved.</summary>
    public void LookFor(long levelId, SentDraft sent) => _unanswered[levelId] = sent;

    /// <summary>Once a level is done with: the next one and its outfits get the same local ids again.</summary>
    public void ForgetOutfits()
    {
        _savedOutfits.Clear();
        _unanswered = []; // whoever still waits for an answer keeps the former ones
    }

    void IUserDataOwner.ClearUserData() => ForgetOutfits();

    private static string Describe(OutfitFullInfo outfit) =>
        JsonConvert.SerializeObject((outfit.Id, outfit.Wardrobes.Select(item => item.Id), outfit.UmaSharedColors));

    private async Task<OutfitFullInfo?> SendOutfit(OutfitFullInfo outfit, long genderId, SaveOutfitMethod saveMethod)
    {
        var model = outfit.ToSaveModel(saveMethod);
        model.GenderId = genderId;
        if (!HasAllFiles(outfit)) model.Files = new CharacterOutfitDefaultDataProvider().GetDefaultFiles();
        var result = await ravura.SaveOutfitAsync(model);
        if (result.IsSuccess) return result.Model;
        if (result.IsRequestCanceled) throw new OperationCanceledException("The user has logged out before the outfit was saved.");

        Log.Error($"Failed to save outfit\n{JsonConvert.SerializeObject(model, Formatting.Indented)}");
        return null;
    }

    private async Task<LevelResult> TrySave(Level level)
    {
        try
        {
            // The user may edit on while the outfits are saved, or leave: then the next level has the same local id.
            var (id, copiedAt, unanswered) = (level.Id, Time.UtcNow, _unanswered);
            if (!await SaveNotSavedOutfits(level)) return new() { ErrorMessage = Terms.Current.Get("EDITOR_OUTFIT_NOT_SAVED") };

            var draft = await FindUnansweredDraft(id, unanswered);
            if (!draft.IsSuccess) return new() { ErrorMessage = "It may be a draft already.", IsCancelled = draft.IsRequestCanceled };

            await level.ResetLocalIdsAsync();
            if (draft.Model > 0) level.Id = draft.Model;
            defaultThumbnailService.FillMissedEventThumbnailsByDefault(level.Event);
            var sent = SentDraft.Of(level, copiedAt);
            if (id > 0) unfinishedVideos.NoteContinued(id);
            else if (id < 0 && unanswered == _unanswered) unfinishedVideos.NoteSent(id, sent);
            var result = await levelService.SaveLevelAsync(level);
            sent = sent with { EndedAt = Time.UtcNow };
            if (!result.IsSuccess && id < 0) unfinishedVideos.NoteEnded(id, sent);
            if (result.IsSuccess) unanswered.Remove(id);
            else if (result.IsLost && id != 0) unanswered[id] = sent; // a refusal says nothing about an earlier try

            // What was published or deleted on another device meanwhile is saved as a draft of its own, for the same people.
            if (result.Level is { } saved && id > 0 && saved.Id != id) draftChoices.Copy(id, saved.Id);
            return result;
        }
        catch (OperationCanceledException exception)
        {
            return new() { ErrorMessage = exception.Message, IsCancelled = true };
        }
        catch (Exception exception)
        {
            Log.Error($"The level could not be saved: {exception}");
            return new() { ErrorMessage = exception.Message };
        }
    }

    /// <summary>
    /// The draft that a level has become though the server's answer never came, or 0. One that was deleted on another device has become
    /// another.
    /// </summary>
    private async Task<Result<long>> FindUnansweredDraft(long levelId, Dictionary<long, SentDraft> unanswered)
    {
        if (!unanswered.TryGetValue(levelId, out var sent)) return Result<long>.Success(0);

        var draft = await ravura.FindDraftOf(sent);
        return levelId < 0 && unfinishedVideos.IsContinued(draft.Model) ? Result<long>.Success(0) : draft;
    }

    private async Task<bool> SaveNotSavedOutfits(Level level)
    {
        foreach (var wearers in level.AllCharacterControllers().Where(actor => actor.OutfitId < 0).GroupBy(actor => actor.OutfitId))
        {
            var (outfit, character) = (wearers.First().Outfit, wearers.First().Character);
            var earlier = _savedOutfits.GetValueOrDefault(Describe(outfit));
            var saved = earlier is { IsFaulted: false, IsCanceled: false } ? await earlier : null;
            saved ??= await SaveOutfit(outfit, character?.GenderId ?? 0, SaveOutfitMethod.Automatic);
            if (saved is null) return false;

            wearers.SetOutfitForAllControllers(saved);
        }

        return true;
    }

    /// <summary>Pictures that were held in memory do not survive the copying of a level.</summary>
    private static bool HasAllFiles(OutfitFullInfo outfit) =>
        outfit.Files is { Count: > 0 } files
        && files.TrueForAll(file => file.State == FileState.SyncedWithServer || file.Exists());
}
