using Extensions;
using Modules.CharacterManagement;
using Modules.PhotoBooth;
using Modules.WardrobeManaging;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>
/// Photographs the character in the editor, and stores it and its outfit. Who doesn't want to wait for a slow line edits on: what is on
/// its way becomes the same character as what is saved next.
/// </summary>
public sealed class CharacterSaver(
    UmaEditorPanel panel,
    CharacterManager characterManager,
    OutfitsManager outfitsManager,
    ClothesCabinet clothesCabinet,
    LocalUserDataHolder localUser,
    WardrobePrompts prompts,
    UmaEditorPageLocalization texts)
{
    private static readonly BodyDisplayMode[] OUTFIT_PHOTOS = [BodyDisplayMode.Head, BodyDisplayMode.FullBody];

    private static readonly Dictionary<BodyDisplayMode, Resolution> RESOLUTIONS = new()
    {
        [BodyDisplayMode.HighresFullBody] = Resolution._512x512,
        [BodyDisplayMode.HalfBody] = Resolution._256x256,
        [BodyDisplayMode.Head] = Resolution._128x128,
    };

    private readonly SemaphoreSlim _turn = new(1);

    /// <summary>Null when the outfit could not be saved, which the user is told.</summary>
    public Task<OutfitFullInfo?> SaveOutfit() => Save(OUTFIT_PHOTOS, look => SendOutfit(look, SaveOutfitMethod.Manual));

    /// <summary>What the editor was opened for. Null when that could not be saved, which the user is told.</summary>
    public Task<CharacterEditorOutput?> Save(UmaEditorArgs args)
    {
        if (args.ConfirmActionType == CharacterEditorConfirmActionType.SaveOutfitAsAutomatic)
        {
            return Save<CharacterEditorOutput?>(OUTFIT_PHOTOS, async look =>
                await SendOutfit(look, SaveOutfitMethod.Automatic) is { } outfit ? new() { Outfit = outfit } : null);
        }

        var photoTypes = SelectPhotoTypesToBeTaken(args.ExistingCharacter);
        return Save<CharacterEditorOutput?>(OUTFIT_PHOTOS.Union(photoTypes), async look =>
        {
            if (await SendOutfit(look, SaveOutfitMethod.Automatic) is null) return null;
            if (await SendCharacter(look, photoTypes, args.ExistingCharacter) is not { } saved)
            {
                prompts.ShowAlert(texts.SaveFailed);
                return null;
            }

            (args.Character, args.IsNewCharacter) = (saved, false); // else the next time would make another one
            return new() { Character = saved };
        });
    }

    /// <summary>The two small pictures of the selected character are the user's profile photo and its background, and stay.</summary>
    private BodyDisplayMode[] SelectPhotoTypesToBeTaken(CharacterFullInfo? existing) =>
        existing is not null && existing.Id == characterManager.SelectedCharacter?.Id
            ? [BodyDisplayMode.HighresFullBody]
            : [BodyDisplayMode.HighresFullBody, BodyDisplayMode.Head, BodyDisplayMode.HalfBody];

    private async Task<T?> Save<T>(IEnumerable<BodyDisplayMode> photoTypes, Func<Look, Task<T?>> send)
    {
        try
        {
            using var look = await Capture(photoTypes);
            await _turn.WaitAsync();
            try
            {
                return await send(look);
            }
            finally
            {
                _turn.Release();
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            prompts.ShowAlert(texts.SaveFailed);
            return default;
        }
    }

    /// <summary>Nothing may change until all photos are taken.</summary>
    private async Task<Look> Capture(IEnumerable<BodyDisplayMode> photoTypes)
    {
        var (recipe, wardrobes) = panel.GetCharacterRecipeAndWardrobes();
        var look = new Look(recipe, wardrobes, panel.GetCharacterColorsInt(), panel.SelectedGenderId, panel.GetNotOwnedWardrobes());
        panel.LockItems();
        try
        {
            foreach (var type in photoTypes)
            {
                look.Photos[type] = await panel.GetSnapshotAsync(type)
                    ?? throw new InvalidOperationException($"No {type} photo of the character could be taken.");
            }

            return look;
        }
        catch
        {
            look.Dispose();
            throw;
        }
        finally
        {
            panel.UnlockItems();
        }
    }

    /// <summary>The server charges for what the user does not own yet.</summary>
    private async Task<OutfitFullInfo?> SendOutfit(Look look, SaveOutfitMethod method)
    {
        var (head, body) = (look.Photos[BodyDisplayMode.Head], look.Photos[BodyDisplayMode.FullBody]);
        OutfitFullInfo? saved = null;
        await outfitsManager.SaveOutfit(
            look.Wardrobes.ConvertAll(wardrobe => wardrobe.Id), look.Colors, method,
            [new(Resolution._128x128, head), new(Resolution._256x256, body), new(Resolution._512x512, body)],
            outfit => saved = outfit, prompts.ShowAlert);
        if (saved is null) return null;

        _ = clothesCabinet.UpdatePurchasedWardrobes();
        panel.MarkAppliedWardrobesAsBought(look.NotOwned);
        return saved;
    }

    /// <param name="look">What is stored.</param>
    /// <param name="photoTypes">Those of its photos that the character gets.</param>
    /// <param name="existing">The character to update; without one a new character is made.</param>
    private async Task<CharacterFullInfo?> SendCharacter(Look look, BodyDisplayMode[] photoTypes, CharacterFullInfo? existing)
    {
        var photos = Array.ConvertAll(photoTypes, type => KeyValuePair.Create(RESOLUTIONS[type], look.Photos[type]));
        var saved = existing is null ? await Create(look, photos) : await Update(existing.Id, look, photos);
        var mainId = localUser.UserProfile?.MainCharacter?.Id;
        if (saved is not null && (mainId ?? saved.Id) == saved.Id) localUser.SetMainCharacter(saved.ToCharacterInfo());
        return saved;
    }

    private Task<CharacterFullInfo?> Create(Look look, KeyValuePair<Resolution, Texture>[] photos)
    {
        if (characterManager.UserCharacters is { Length: > 0 }) localUser.SetUserGenderId(look.GenderId);
        return characterManager.CreateCharacter((look.Recipe, look.Wardrobes), photos, look.GenderId);
    }

    private async Task<CharacterFullInfo?> Update(long id, Look look, KeyValuePair<Resolution, Texture>[] photos) =>
        await characterManager.FetchCharacterAsync(id) is { } character
            ? await characterManager.UpdateCharacter(character, (look.Recipe, look.Wardrobes), look.GenderId, photos)
            : null;

    /// <summary>The character at the moment of the tap on "Save".</summary>
    private sealed record Look(
        string Recipe, List<WardrobeFullInfo> Wardrobes, List<KeyValuePair<long, int>> Colors, long GenderId,
        List<WardrobeShortInfo> NotOwned) : IDisposable
    {
        public Dictionary<BodyDisplayMode, Texture> Photos { get; } = [];

        public void Dispose()
        {
            foreach (var photo in Photos.Values) photo.Destroy();
        }
    }
}
