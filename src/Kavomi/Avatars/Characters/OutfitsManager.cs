/*
 * Loads, saves and deletes outfits on the server, and keeps the full data of saved ones in memory.
 * Both ways of saving end in Save, which alone adds entries to that memory; GetFullOutfit reads it
 * first and otherwise asks the server. Errors are logged or passed to onFail as text for the user,
 * and the events are raised only after a success. The thumbnail helpers at the end build the file
 * entries for outfits without photos.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.Localization;

namespace Modules.CharacterManagement;

/// <summary>The user's saved outfits.</summary>
public sealed class OutfitsManager(IClientServerRavura ravura)
{
    private static string Depublished => Terms.Current.Get("CHARACTER_ASSETS_DEPUBLISHED");

    /// <summary>
    /// Entries are looked up by outfit id through TryGetOutfit, so another short info object with
    /// the same id still finds its entry.
    /// </summary>
    private readonly Dictionary<OutfitShortInfo, OutfitFullInfo?> _outfits = [];

    public event Action<IEntity>? OutfitAdded;

    public event Action<IEntity>? OutfitDeleted;

    public Task SaveOutfit(
        IEnumerable<long> wardrobeIds, long genderId, IEnumerable<KeyValuePair<long, int>> sharedColors, SaveOutfitMethod saveMethod,
        KeyValuePair<Resolution, Texture>[] photos,
        Action<OutfitFullInfo>? onSuccess, Action<string>? onFail) => Save(
            new OutfitSaveModel
            {
                WardrobeIds = [.. wardrobeIds],
                GenderId = genderId,
                UmaSharedColors = sharedColors.ConvertToOutfitAndUmaSharedColor(),
                SaveMethod = saveMethod,
                Files = [.. photos.Select(photo => new FileInfo(photo.Value, FileExtension.Png, photo.Key, FileType.Thumbnail))],
            },
            onSuccess, onFail);

    /// <summary>
    /// The caller gets the result in every case; subscribers hear of the deletion only when the
    /// server confirmed it.
    /// </summary>
    public async Task<Result> DeleteOutfit(OutfitShortInfo outfit)
    {
        var result = await ravura.DeleteOutfit(outfit.Id);
        if (result.IsSuccess) OutfitDeleted?.Invoke(outfit);
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");
        return result;
    }

    public bool TryGetOutfit(long outfitId, out KeyValuePair<OutfitShortInfo, OutfitFullInfo?> outfit)
    {
        // Without a match this is the default pair, whose Key is null; that is why the Key, and
        // not the pair, is tested. The Value may be null even for a match.
        outfit = _outfits.FirstOrDefault(entry => entry.Key.Id == outfitId);
        return outfit.Key is not null;
    }

    public OutfitShortInfo ConvertFullToShortInfo(OutfitFullInfo outfit) => outfit.ToShortInfo();

    public async Task<OutfitFullInfo?> GetFullOutfit(OutfitShortInfo outfit, CancellationToken token = default)
    {
        // A remembered outfit is returned without a request, so the token plays no part then.
        if (TryGetOutfit(outfit.Id, out var known) && known.Value is { } full) return full;

        var result = await ravura.GetOutfitAsync(outfit.Id, token);
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");
        if (!result.IsSuccess) return null;

        // Refreshes an entry that is already there under its existing key; an outfit that was
        // merely looked at is not added.
        if (known.Key is not null) _outfits[known.Key] = result.Model;
        return result.Model;
    }

    /// <summary>One page. Null when the server has none to give.</summary>
    public async Task<IEnumerable<OutfitShortInfo>?> GetOutfitShortInfoList(
        int take, int skip, SaveOutfitMethod saveMethod, long genderId, CancellationToken token = default)
    {
        var result = await ravura.GetOutfitListAsync(take, skip, genderId, saveMethod, token);
        if (!result.IsError) return result.Models;

        Log.Error(result.ErrorMessage ?? "");
        return null;
    }

    /// <param name="outfit">One that was saved by itself, and becomes a favourite.</param>
    /// <param name="onFail">Gets what to tell the user.</param>
    public async Task SaveAutosavedAsManual(OutfitShortInfo outfit, Action<string>? onFail = null)
    {
        // Asks the server even if the outfit is remembered, since the save model is built from
        // this answer.
        var result = await ravura.GetOutfitAsync(outfit.Id);
        if (result.IsError)
        {
            Log.Error(result.ErrorMessage ?? "");
            onFail?.Invoke(ExplainFailure(result));
        }

        if (!result.IsSuccess) return;

        // The id ties the save to the existing outfit, and the name is carried over from the full
        // data.
        var model = result.Model.ToSaveModel(SaveOutfitMethod.Manual);
        (model.Id, model.Name) = (outfit.Id, result.Model.Name);
        // The short info changes only after a successful save. As onSuccess runs before
        // OutfitAdded, subscribers already find it marked as Manual.
        await Save(model, onSuccess: _ => outfit.SaveMethod = SaveOutfitMethod.Manual, onFail);
    }

    /// <summary>Only a refusal says anything about the clothes.</summary>
    private static string ExplainFailure(Result result) => result switch
    {
        _ when result.FailedWith("NotEnoughCurrency") => Terms.Current.Get("NOT_ENOUGH_FUNDS_TITLE"),
        { HttpStatusCode: >= 400 and < 500 } => Depublished,
        _ => Terms.Current.Get("UMA_EDITOR_PAGE_SAVE_FAILED"),
    };

    /// <summary>
    /// On an error onFail gets a text from ExplainFailure, where lack of currency is tested before
    /// the status: a 404 without that error gives the depublished text, a 500 the general one.
    /// </summary>
    private async Task Save(OutfitSaveModel model, Action<OutfitFullInfo>? onSuccess, Action<string>? onFail)
    {
        var result = await ravura.SaveOutfitAsync(model);
        if (result.IsError) onFail?.Invoke(ExplainFailure(result));
        if (!result.IsSuccess) return;

        onSuccess?.Invoke(result.Model);
        // Reusing the known key keeps one entry per id when an outfit is saved again. The entry is
        // written after onSuccess but before OutfitAdded, so an event handler that calls
        // GetFullOutfit gets the new model.
        var key = TryGetOutfit(result.Model.Id, out var known) ? known.Key : ConvertFullToShortInfo(result.Model);
        _outfits[key] = result.Model;
        OutfitAdded?.Invoke(result.Model);
    }
}

/// <summary>Plain pictures for outfits that are saved without photos.</summary>
public sealed class CharacterOutfitDefaultDataProvider
{
    private const int SIDE = 4;

    private readonly Texture _placeholder = new(SIDE, SIDE);

    /// <summary>
    /// Each call gives new file entries, but all of them share the one placeholder texture.
    /// </summary>
    public List<FileInfo> GetDefaultFiles() => OutfitThumbnails.Make(_placeholder);
}

/// <summary>The files by which lists show an outfit.</summary>
public static class OutfitThumbnails
{
    private static readonly Resolution[] SIZES = [Resolution._128x128, Resolution._256x256, Resolution._512x512];

    /// <summary>
    /// Gives three entries for one picture, which is not scaled here: a 4 by 4 placeholder is still
    /// labelled 128, 256 and 512.
    /// </summary>
    public static List<FileInfo> Make(Texture picture) =>
        [.. SIZES.Select(size => new FileInfo(picture, FileExtension.Png, size, FileType.Thumbnail))];
}
