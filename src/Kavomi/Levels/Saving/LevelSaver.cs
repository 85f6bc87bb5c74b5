using Common.RavuraAdapter;
using Extensions;
using Models;
using Modules.CharacterManagement;
using Newtonsoft.Json;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Localization;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Stores a level on the server, and before it the outfits that were made for it.</summary>
public sealed class LevelSaver(ILevelService levelService, IClientServerRavura ravura, IDefaultThumbnailService defaultThumbnailService)
    : IUserDataOwner
{
    /// <summary>
    /// By what they look like, from the moment they are sent. Who saves a level once more after a failure must send the same one, or it
    /// would be there twice. So must who edits on while it is saved: his own copy does not hear of the saved outfits.
    /// </summary>
    private readonly Dictionary<string, Task<OutfitFullInfo?>> _savedOutfits = [];

    /// <summary>
    /// The first level has become another draft than before, the second one: it was new, or on another device the draft was published,
    /// deleted or edited meanwhile.
    /// </summary>
    public event Action<Level, Level>? DraftMade;

    /// <summary>
    /// Ends with one of the callbacks, unless the user logs out meanwhile: the next one hears nothing of it. The given level loses its local
    /// ids; the saved one is a new object.
    /// </summary>
    public async void SaveLevel(Level level, Action<Level>? onSaved, Action<LevelResult>? onFail)
    {
        var result = await Save(level);
        if (result.IsSuccess) onSaved?.Invoke(result.Level!);
        else if (!result.IsCancelled) onFail?.Invoke(result);
    }

    /// <inheritdoc cref="SaveLevel"/>
    public async Task<LevelResult> Save(Level level)
    {
        try
        {
            var id = level.Id;
            if (!await SaveNotSavedOutfits(level)) return new() { ErrorMessage = Terms.Current.Get("EDITOR_OUTFIT_NOT_SAVED") };

            await level.ResetLocalIdsAsync();
            defaultThumbnailService.FillMissedEventThumbnailsByDefault(level.Event);
            var result = await levelService.SaveLevelAsync(level);
            if (result.Level is { } saved && saved.Id != id) DraftMade?.Invoke(level, saved);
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

    /// <summary>None when the server did not take it. The task is cancelled when the user has logged out meanwhile.</summary>
    public Task<OutfitFullInfo?> SaveOutfit(OutfitFullInfo outfit, long genderId, SaveOutfitMethod saveMethod) =>
        _savedOutfits[Describe(outfit)] = SendOutfit(outfit, genderId, saveMethod);

    /// <summary>Once a level is done with: the outfits of the next one get the same local ids again.</summary>
    public void ForgetOutfits() => _savedOutfits.Clear();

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
