using Extensions;
using Modules.CharacterManagement;
using Modules.PhotoBooth;
using Modules.WardrobeManaging;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;
using System.Text;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>
/// Photographs the character in the editor, and stores it and its outfit. Who doesn't want to wait for a slow line edits on: what is on
/// its way becomes the same character as what is saved next.
/// </summary>
public sealed class CharacterSaver(
    CharacterManager characterManager,
    OutfitsManager outfitsManager,
    ClothesCabinet clothesCabinet,
    LocalUserDataHolder localUser,
    WardrobePrompts prompts,
    UmaEditorPageLocalization texts) : IUserDataOwner
{
    private static readonly BodyDisplayMode[] OUTFIT_PHOTOS = [BodyDisplayMode.Head, BodyDisplayMode.FullBody];

    private static readonly Dictionary<BodyDisplayMode, Resolution> RESOLUTIONS = new()
    {
        [BodyDisplayMode.HighresFullBody] = Resolution._512x512,
        [BodyDisplayMode.HalfBody] = Resolution._256x256,
        [BodyDisplayMode.Head] = Resolution._128x128,
    };

    private readonly SemaphoreSlim _turn = new(1);

    /// <summary>Characters as they will be when what is on its way has been stored.</summary>
    private readonly Dictionary<long, CharacterFullInfo> _dressed = [];

    private CancellationTokenSource _logout = new();

    /// <summary>Null when the outfit could not be saved, which the user is told.</summary>
    public Task<OutfitFullInfo?> SaveOutfit(UmaEditorPanel panel) =>
        Save(panel, OUTFIT_PHOTOS, look => SendOutfit(panel, look, SaveOutfitMethod.Manual));

    /// <summary>What the editor was opened for. Null when that could not be saved, which the user is told.</summary>
    public Task<CharacterEditorOutput?> Save(UmaEditorPanel panel, UmaEditorArgs args)
    {
        if (args.ConfirmActionType == CharacterEditorConfirmActionType.SaveOutfitAsAutomatic)
        {
            return Save<CharacterEditorOutput?>(panel, OUTFIT_PHOTOS, async look =>
                await SendOutfit(panel, look, SaveOutfitMethod.Automatic) is { } outfit ? new() { Outfit = outfit } : null);
        }

        var photoTypes = SelectPhotoTypesToBeTaken(args);
        return Save<CharacterEditorOutput?>(panel, OUTFIT_PHOTOS.Union(photoTypes), async look =>
        {
            if (await SendOutfit(panel, look, SaveOutfitMethod.Automatic) is null) return null;

            var saved = await SendCharacter(look, photoTypes, args.ExistingCharacter);
            if (saved.IsError) prompts.ShowAlert(texts.SaveFailed);
            if (!saved.IsSuccess) return null;

            (args.Character, args.IsNewCharacter) = (saved.Model, false); // else the next time would make another one
            return new() { Character = saved.Model };
        }, args.ExistingCharacter);
    }

    /// <summary>Whoever comes back while a save is on its way goes on with what he has saved.</summary>
    public CharacterFullInfo GetNewest(CharacterFullInfo character) => _dressed.GetValueOrDefault(character.Id) ?? character;

    void IUserDataOwner.ClearUserData()
    {
        _dressed.Clear();
        _logout.Cancel();
        _logout = new CancellationTokenSource();
    }

    /// <summary>
    /// The two small pictures of the selected character are the user's profile photo and its background, and stay. While signing up
    /// nobody has chosen them yet.
    /// </summary>
    private BodyDisplayMode[] SelectPhotoTypesToBeTaken(UmaEditorArgs args)
    {
        var isSigningUp = args.ConfirmActionType == CharacterEditorConfirmActionType.Onboarding;
        return !isSigningUp && args.ExistingCharacter is { } existing && existing.Id == characterManager.SelectedCharacter?.Id
            ? [BodyDisplayMode.HighresFullBody]
            : [BodyDisplayMode.HighresFullBody, BodyDisplayMode.Head, BodyDisplayMode.HalfBody];
    }

    /// <param name="character">The one that is changed, if any.</param>
    private async Task<T?> Save<T>(
        UmaEditorPanel panel, IEnumerable<BodyDisplayMode> photoTypes, Func<Look, Task<T?>> send, CharacterFullInfo? character = null)
    {
        var logout = _logout.Token;
        try
        {
            using var look = await Capture(panel, photoTypes);
            var dressed = character is null ? null : _dressed[character.Id] = look.PutOn(character);
            clothesCabinet.BeginPurchase(look.NotOwned);
            await _turn.WaitAsync(logout);
            try
            {
                return await send(look);
            }
            finally
            {
                _turn.Release();
                clothesCabinet.EndPurchase(look.NotOwned);
                if (dressed is not null && GetNewest(dressed) == dressed) _dressed.Remove(dressed.Id);
            }
        }
        catch (Exception) when (logout.IsCancellationRequested)
        {
            return default; // the editor has gone with the user, and cannot be photographed any more
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            prompts.ShowAlert(texts.SaveFailed);
            return default;
        }
    }

    /// <summary>Nothing may change until all photos are taken.</summary>
    private static async Task<Look> Capture(UmaEditorPanel panel, IEnumerable<BodyDisplayMode> photoTypes)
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
    private async Task<OutfitFullInfo?> SendOutfit(UmaEditorPanel panel, Look look, SaveOutfitMethod method)
    {
        var (head, body) = (look.Photos[BodyDisplayMode.Head], look.Photos[BodyDisplayMode.FullBody]);
        OutfitFullInfo? saved = null;
        await outfitsManager.SaveOutfit(
            look.Wardrobes.ConvertAll(wardrobe => wardrobe.Id), look.GenderId, look.Colors, method,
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
    private async Task<Result<CharacterFullInfo>> SendCharacter(Look look, BodyDisplayMode[] photoTypes, CharacterFullInfo? existing)
    {
        var photos = Array.ConvertAll(photoTypes, type => KeyValuePair.Create(RESOLUTIONS[type], look.Photos[type]));
        var saved = existing is null ? await Create(look, photos) : await Update(existing.Id, look, photos);
        var mainId = localUser.UserProfile?.MainCharacter?.Id;
        if (saved.IsSuccess && (mainId ?? saved.Model.Id) == saved.Model.Id) localUser.SetMainCharacter(saved.Model.ToCharacterInfo());
        return saved;
    }

    private Task<Result<CharacterFullInfo>> Create(Look look, KeyValuePair<Resolution, Texture>[] photos)
    {
        if (characterManager.UserCharacters is { Length: > 0 }) localUser.SetUserGenderId(look.GenderId);
        return characterManager.CreateCharacter((look.Recipe, look.Wardrobes), photos, look.GenderId);
    }

    private async Task<Result<CharacterFullInfo>> Update(long id, Look look, KeyValuePair<Resolution, Texture>[] photos)
    {
        var stored = await characterManager.FetchCharacterAsync(id);
        return stored.IsSuccess
            ? await characterManager.UpdateCharacter(stored.Model, (look.Recipe, look.Wardrobes), look.GenderId, photos)
            : stored;
    }

    /// <summary>The character at the moment of the tap on "Save".</summary>
    private sealed record Look(
        string Recipe, List<WardrobeFullInfo> Wardrobes, List<KeyValuePair<long, int>> Colors, long GenderId,
        List<WardrobeShortInfo> NotOwned) : IDisposable
    {
        public Dictionary<BodyDisplayMode, Texture> Photos { get; } = [];

        public CharacterFullInfo PutOn(CharacterFullInfo character)
        {
            var dressed = character.Clone();
            (dressed.UmaRecipe, dressed.Wardrobes) = (new UmaRecipeFullInfo { J = Encoding.ASCII.GetBytes(Recipe) }, Wardrobes);
            return dressed;
        }

        public void Dispose()
        {
            foreach (var photo in Photos.Values) photo.Destroy();
        }
    }
}
