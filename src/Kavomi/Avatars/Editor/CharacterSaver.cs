using Extensions;
using Modules.CharacterManagement;
using Modules.PhotoBooth;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Photographs the character in the editor, and stores it and its outfit.</summary>
public sealed class CharacterSaver(
    UmaEditorPanel panel,
    CharacterManager characterManager,
    OutfitsManager outfitsManager,
    ClothesCabinet clothesCabinet,
    LocalUserDataHolder localUser,
    WardrobePrompts prompts)
{
    private static readonly Dictionary<BodyDisplayMode, Resolution> RESOLUTIONS = new()
    {
        [BodyDisplayMode.HighresFullBody] = Resolution._512x512,
        [BodyDisplayMode.HalfBody] = Resolution._256x256,
        [BodyDisplayMode.Head] = Resolution._128x128,
    };

    /// <summary>The server charges for what the user does not own yet. Null when it refused, which the user is told.</summary>
    public async Task<OutfitFullInfo?> SaveOutfit(SaveOutfitMethod saveOutfitMethod)
    {
        var wardrobeIds = panel.GetCharacterRecipeAndWardrobes().Wardrobes.ConvertAll(wardrobe => wardrobe.Id);
        var colors = panel.GetCharacterColorsInt();
        var head = await TakePhoto(BodyDisplayMode.Head);
        var body = await TakePhoto(BodyDisplayMode.FullBody);
        KeyValuePair<Resolution, Texture>[] photos =
            [new(Resolution._128x128, head), new(Resolution._256x256, body), new(Resolution._512x512, body)];

        OutfitFullInfo? saved = null;
        await outfitsManager.SaveOutfit(wardrobeIds, colors, saveOutfitMethod, photos, outfit => saved = outfit, prompts.ShowAlert);
        Release(photos);
        if (saved is null) return null;

        _ = clothesCabinet.UpdatePurchasedWardrobes();
        panel.MarkAppliedWardrobesAsBought();
        return saved;
    }

    /// <param name="existing">The character to update; without one a new character is made.</param>
    /// <returns>Null when the server refused.</returns>
    public async Task<CharacterFullInfo?> SaveCharacter(CharacterFullInfo? existing)
    {
        var photos = new List<KeyValuePair<Resolution, Texture>>();
        try
        {
            foreach (var mode in SelectPhotoTypesToBeTaken(existing)) photos.Add(new(RESOLUTIONS[mode], await TakePhoto(mode)));
            var saved = existing is null ? await Create([.. photos]) : await Update(existing.Id, [.. photos]);
            var mainId = localUser.UserProfile?.MainCharacter?.Id;
            if (saved is not null && (mainId ?? saved.Id) == saved.Id) localUser.SetMainCharacter(saved.ToCharacterInfo());
            return saved;
        }
        finally
        {
            Release(photos);
        }
    }

    private static void Release(IEnumerable<KeyValuePair<Resolution, Texture>> photos)
    {
        foreach (var photo in photos) photo.Value.Destroy();
    }

    /// <summary>The two small pictures of the selected character are the user's profile photo and its background, and stay.</summary>
    private BodyDisplayMode[] SelectPhotoTypesToBeTaken(CharacterFullInfo? existing) =>
        existing is not null && existing.Id == characterManager.SelectedCharacter?.Id
            ? [BodyDisplayMode.HighresFullBody]
            : [BodyDisplayMode.HighresFullBody, BodyDisplayMode.Head, BodyDisplayMode.HalfBody];

    private async Task<Texture> TakePhoto(BodyDisplayMode mode) =>
        await panel.GetSnapshotAsync(mode) ?? throw new InvalidOperationException($"No {mode} photo of the character could be taken.");

    private Task<CharacterFullInfo?> Create(KeyValuePair<Resolution, Texture>[] photos)
    {
        if (characterManager.UserCharacters is { Length: > 0 }) localUser.SetUserGenderId(panel.SelectedGenderId);
        return characterManager.CreateCharacter(panel.GetCharacterRecipeAndWardrobes(), photos, panel.SelectedGenderId);
    }

    private async Task<CharacterFullInfo?> Update(long id, KeyValuePair<Resolution, Texture>[] photos)
    {
        var look = panel.GetCharacterRecipeAndWardrobes();
        return await characterManager.FetchCharacterAsync(id) is { } character
            ? await characterManager.UpdateCharacter(character, look, panel.SelectedGenderId, photos)
            : null;
    }
}
