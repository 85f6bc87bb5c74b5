/*
 * Builds dressed avatars from a character's stored recipe and clothes. PrepareAvatar comes first:
 * it sets up the bundle index once, loads the bundles of a gender and spawns an avatar out of
 * sight. LoadCharacterToAvatar then decodes the stored bytes and hands them to LoadAvatar, which
 * downloads the clothes, writes them into the recipe and imports it. Outfit colours and underwear
 * wait for the avatar's next RecipeUpdated. Both load methods run inside Counted, whose shared
 * counter raises the events that tell when work begins and ends.
 */
using Common.Exceptions;
using Common.TimeManaging;
using Configs;
using Engine.Avatars;
using Extensions;
using Modules.Amplitude;
using Modules.AssetsManaging.UncompressedBundles;
using Modules.AssetsStoraging.Core;
using Modules.KavomiSelfie;
using Modules.WardrobeManaging;
using Newtonsoft.Json;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.SnackBarSystem;

namespace Modules.KavomiUMA;

/// <summary>
/// Turns what the backend knows of a character into an avatar: its body, its measures and colours, and what it wears. Tells
/// while any avatar is changing.
/// </summary>
public sealed partial class AvatarHelper(
    UMACharacterSource characterSource,
    ClothesCabinet clothesCabinet,
    CharacterManagerConfig characterManagerConfig,
    IRavura ravura,
    UncompressedBundlesManager uncompressedBundlesManager,
    AmplitudeAssetEventLogger amplitudeAssetEventLogger,
    StopWatchProvider stopWatchProvider,
    UmaBundleHelper umaBundleHelper,
    SnackBarHelper snackBarHelper,
    AmplitudeManager amplitudeManager,
    IExceptionCatcher exceptionCatcher,
    BoneColliderSettings[] boneColliderSettings,
    IMetadataProvider metadataProvider)
{
    /// <summary>
    /// GetHeelsHeight negates the lowest point of what is worn here: a sole at -0.07 gives a lift
    /// of 0.07. With nothing in the slot the lift is 0.
    /// </summary>
    private const string SHOES_SLOT_NAME = "Shoes";
    private const string OUTFIT_SLOT_NAME = "Outfit";
    /// <summary>
    /// Milliseconds between two looks at IsBuilding in WaitWhileAvatarCreated. A token cancelled
    /// during such a pause ends the wait with an OperationCanceledException; one found cancelled at
    /// the check just ends it.
    /// </summary>
    private const int POLL = 25;
    private const int LINE_PAUSE = 1000;
    private const int TICKET = 7849;

    /// <summary>
    /// Dress is in both lists, so it can hide both pieces of underwear. The outfit slot can do so
    /// too and is added where the lists are used.
    /// </summary>
    private static readonly string[] TRUNK_BODY_PART_SLOTS = ["Dress", "Shirts"];
    private static readonly string[] PELVIC_BODY_PART_SLOTS = ["Pants", "Skirts", "Dress"];
    /// <summary>
    /// Underwear is hidden by colour: its overlay stays in the body slot and gets an alpha of zero.
    /// </summary>
    private static readonly Color32 HIDDEN = new(255, 255, 255, 0);
    private static readonly Color32 SHOWN = new(255, 255, 255);

    /// <summary>
    /// To be changed through the property below; writing the field directly would skip the events.
    /// </summary>
    private int _avatarModificationOperationCounter;
    private bool _initialized;

    /// <summary>The first of some changes has begun.</summary>
    public event Action? StartedProcessingAvatar;

    /// <summary>No avatar is changing any more.</summary>
    public event Action? FinishedProcessingAvatar;

    /// <summary>Avatars are coloured by their materials and have no texture atlas, so there is nothing that this makes smaller.</summary>
    public bool ReduceTexturesQuality { get; set; }

    /// <summary>Rather than to give up a character while the line is down.</summary>
    public bool WaitsForLine { get; set; }

    /// <summary>
    /// Steps away from 0 and back to it raise an event: 0 to 1 raises StartedProcessingAvatar, 1 to
    /// 2 and 2 to 1 raise nothing, 1 to 0 raises FinishedProcessingAvatar. Nested or overlapping
    /// changes thus look like one.
    /// </summary>
    private int AvatarModificationOperationCounter
    {
        get => _avatarModificationOperationCounter;
        set
        {
            if (_avatarModificationOperationCounter == 0 && value != 0) StartedProcessingAvatar?.Invoke();
            if (_avatarModificationOperationCounter != 0 && value == 0) FinishedProcessingAvatar?.Invoke();
            _avatarModificationOperationCounter = value;
        }
    }

    /// <summary>Ends when the avatar was built as it was asked to; at once when that has happened already.</summary>
    public static async Task WaitWhileAvatarCreated(Avatar avatar, CancellationToken token = default)
    {
        while (!token.IsCancellationRequested && avatar != null && avatar.IsBuilding) await Task.Delay(POLL, token);
    }

    /// <summary>An avatar without character, out of sight. Null when cancelled in time.</summary>
    public async Task<Avatar?> PrepareAvatar(long genderId, CancellationToken token = default)
    {
        // Has to come first, as it clears and refills the library's index and gives the library
        // its file opener. LoadAvatar does not call it.
        Init();
        // Made an array because it is gone through more than once below.
        var bundles = GenderGlobalBundles(genderId).ToArray();
        await DownloadBundles(bundles, token);
        if (token.IsCancellationRequested) return null;

        await StartToDecompressBundleForFasterAccess(bundles);
        await LoadIntoMemory(bundles.Select(bundle => bundle.Name), token);
        var avatar = characterSource.SpawnCharacter(metadataProvider.MetadataStartPack!.GetUmaRaceNameByGenderId(genderId) ?? "");
        // The colliders hang on bones that are looked up by name under the avatar, so this waits
        // until the character has been created instead of running on the fresh copy.
        avatar.CharacterCreated += _ => AddBoneColliders(avatar, genderId);
        return avatar;
    }

    /// <summary>
    /// LoadAvatar counts itself too, so the counter goes 1, 2, 1 here and FinishedProcessingAvatar
    /// waits for the outer change. Failure is thrown as InvalidDataException; cancellation is not
    /// turned into one.
    /// </summary>
    public Task LoadCharacterToAvatar(
        Avatar avatar, CharacterFullInfo character, OutfitFullInfo? outfit, CancellationToken token = default) => Counted(async () =>
    {
        // The pattern turns away a missing recipe, missing bytes and an empty array alike.
        if (character.UmaRecipe?.J is not { Length: > 0 } packed)
            throw new InvalidDataException($"Character {character.Id} is broken (has no recipe). Please contact support.");

        // CharacterManager writes these bytes as ASCII, which UTF-8 reads unchanged.
        var recipe = System.Text.Encoding.UTF8.GetString(packed);
        // False also comes back after a cancellation, hence the second test: giving up on request
        // is no broken character.
        if (!await LoadAvatar(avatar, recipe, character.GenderId, character.Wardrobes, outfit, token) && !token.IsCancellationRequested)
            throw new InvalidDataException($"Character {character.Id} could not be dressed.");

        // LoadAvatar returns once the recipe is imported, not once it is built. Waiting here keeps
        // the change counted until the build is over.
        await WaitWhileAvatarCreated(avatar, token);
    });

    /// <summary>Builds a recipe in its character's clothes, or in an outfit. False when nothing will be built.</summary>
    public Task<bool> LoadAvatar(
        Avatar avatar, string recipe, long characterGenderId, IReadOnlyCollection<WardrobeFullInfo>? wardrobes, OutfitFullInfo? outfit,
        CancellationToken token = default) => Counted(async () =>
    {
        // An outfit takes the place of the character's own clothes. Without either, the character
        // is built with no clothes.
        WardrobeFullInfo[] worn = [.. outfit is null ? wardrobes ?? [] : SelectWardrobesForGender(outfit, characterGenderId, wardrobes)];
        ProcessWardrobesFullInfo(worn);
        UmaBundleFullInfo[] bundles = [.. worn.Select(wardrobe => wardrobe.UmaBundle), .. GenderGlobalBundles(characterGenderId)];
        if (!await DownloadBundles(bundles, token))
        {
            // A cancelled download ends in false as well, but the user is not told of it as an
            // error.
            if (!token.IsCancellationRequested) Report(new IOException("Not all that the character wears could be downloaded."));
            return false;
        }

        await LoadIntoMemory(bundles.Select(bundle => bundle.Name), token);
        // Comes after the downloads, so that an avatar whose clothes could not be fetched keeps
        // the slots it has.
        avatar.ClearSlots();

        AvatarRecipe unpacked;
        try
        {
            unpacked = AvatarRecipe.Unpack(recipe);
            await LoadWardrobesToRecipe(unpacked, worn, token);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            // Bad recipes and failed loads end here as false. Cancellation is let through to the
            // caller by the filter above.
            Report(exception);
            return false;
        }

        // LoadWardrobesToRecipe returns quietly when cancelled, with the wardrobe still empty.
        // Without this check such an undressed recipe would be imported.
        if (token.IsCancellationRequested) return false;

        avatar.Import(unpacked);
        // Subscribed after Import, so this counts on RecipeUpdated being raised by the build that
        // follows and not within Import itself. The underwear below is subscribed second and
        // counts on the same.
        if (outfit is not null) OnNextRecipe(avatar, token, () => SetOutfitColors(avatar, outfit));
        UpdateUnderwearStatesDelayed(avatar, worn, token);
        return true;
    });

    /// <summary>What covers the body so that it needs no underwear.</summary>
    public void GetOverrideUnderwear(IEnumerable<WardrobeFullInfo?>? wardrobes, out bool overrideTop, out bool overrideBot)
    {
        // Null entries are dropped and a null collection counts as no clothes, which leaves both
        // answers false.
        var worn = wardrobes?.OfType<WardrobeFullInfo>().ToArray() ?? [];
        overrideTop = worn.Any(wardrobe => wardrobe.OverridesUpperUnderwear);
        overrideBot = worn.Any(wardrobe => wardrobe.OverridesLowerUnderwear);
    }

    /// <summary>Underwear hides only below something that is really there.</summary>
    public void UpdateUnderwearStates(Avatar avatar, bool overrideTop, bool overrideBottom)
    {
        // The first slot with "body" somewhere in its name, in upper or lower case, carries the
        // underwear overlays.
        var body = avatar.Data.Slots.Find(slot => slot.Name.Contains("body", StringComparison.InvariantCultureIgnoreCase));
        if (body is null || metadataProvider.MetadataStartPack!.GetGenderByUmaRaceName(avatar.ActiveRace) is not { } gender) return;

        // Both conditions must hold: trousers that claim to replace underwear hide nothing as long
        // as none of these slots is filled on the avatar.
        Show(gender.LowerUnderwearOverlay, overrideBottom && Wears([.. PELVIC_BODY_PART_SLOTS, OUTFIT_SLOT_NAME]));
        Show(gender.UpperUnderwearOverlay, overrideTop && Wears([.. TRUNK_BODY_PART_SLOTS, OUTFIT_SLOT_NAME]));
        // Overlay colours are all that changed, so the measures need no new pass.
        avatar.ForceUpdate(dna: false);

        bool Wears(string[] slots) => slots.Any(avatar.Wardrobe.ContainsKey);

        // Writes the colour in both cases, so underwear comes back once the clothes are gone. A
        // body without such an overlay is left alone.
        void Show(string? name, bool isHidden) =>
            body.Overlays.FirstOrDefault(overlay => overlay.Name == name)?.Colors.AsSpan().Fill(isHidden ? HIDDEN : SHOWN);
    }

    public void UpdateUnderwearStates(Avatar avatar, IEnumerable<WardrobeFullInfo?> worn)
    {
        GetOverrideUnderwear(worn, out var overrideTop, out var overrideBottom);
        UpdateUnderwearStates(avatar, overrideTop, overrideBottom);
    }

    /// <summary>Once the avatar's next build has put its slots together.</summary>
    public void UpdateUnderwearStatesDelayed(Avatar avatar, bool overrideTop, bool overrideBot, CancellationToken token = default) =>
        OnNextRecipe(avatar, token, () => UpdateUnderwearStates(avatar, overrideTop, overrideBot));

    /// <summary>
    /// What the clothes override is worked out now, but whether their slots are filled is looked up
    /// at the build.
    /// </summary>
    public void UpdateUnderwearStatesDelayed(Avatar avatar, IEnumerable<WardrobeFullInfo?> worn, CancellationToken token = default)
    {
        GetOverrideUnderwear(worn, out var overrideTop, out var overrideBottom);
        UpdateUnderwearStatesDelayed(avatar, overrideTop, overrideBottom, token);
    }

    /// <summary>How far the shoes lift the feet, in metres.</summary>
    public float GetHeelsHeight(Avatar avatar) => avatar.Wardrobe.TryGetValue(SHOES_SLOT_NAME, out var shoes) ? -shoes.LowestPoint : 0;

    public void ReleaseAvatarResources(Avatar avatar) => avatar.ReleaseData();

    /// <summary>
    /// Runs the action once, at the next RecipeUpdated. With a cancelled token the subscription
    /// still ends then, without the action.
    /// </summary>
    private static void OnNextRecipe(Avatar avatar, CancellationToken token, Action action)
    {
        avatar.RecipeUpdated += OnUpdated;

        void OnUpdated(AvatarData data)
        {
            // Before the action, because the action may force an update of the same avatar and
            // must not be called again by it.
            avatar.RecipeUpdated -= OnUpdated;
            if (!token.IsCancellationRequested) action();
        }
    }

    private void Init()
    {
        if (_initialized) return;

        // Empties the index, so it has to run before the global bundles are added to it.
        umaBundleHelper.InitializeIndexer();
        _selfieBuilder = new UmaRecipeBuilder();
        AllGlobalBundles = umaBundleHelper.GetGlobalBundles();
        foreach (var bundle in AllGlobalBundles) _umaBundles[bundle.Id] = bundle;
        umaBundleHelper.AddBundlesToIndex(AllGlobalBundles);
        AvatarLibrary.Current.FileOpener = OpenBundle;
        // Set last: when a step above throws, the next call begins again.
        _initialized = true;
    }

    private void RegisterCharacterModificationOperationStart() => AvatarModificationOperationCounter++;

    private void RegisterCharacterModificationOperationEnd() => AvatarModificationOperationCounter--;

    /// <summary>
    /// Wraps a change so that its end is registered even when it throws or is cancelled. The
    /// bundles are taken first and thus let go last, after the end has been registered.
    /// </summary>
    private async Task<T> Counted<T>(Func<Task<T>> change)
    {
        using var bundles = UseBundles();
        RegisterCharacterModificationOperationStart();
        try
        {
            return await change();
        }
        finally
        {
            RegisterCharacterModificationOperationEnd();
        }
    }

    private Task Counted(Func<Task> change) => Counted(async () =>
    {
        await change();
        // The returned value makes this lambda fit the generic overload. Without it the call would
        // choose this very method and never end.
        return true;
    });

    /// <summary>
    /// Replaces the recipe's clothes by those given. Each is looked up in the cabinet, then among
    /// the library's recipes for its slot; what is not found is logged and left out, and the rest
    /// is still worn.
    /// </summary>
    private async Task LoadWardrobesToRecipe(AvatarRecipe recipe, IEnumerable<IEntity> entities, CancellationToken token)
    {
        recipe.Wardrobe.Clear();
        var items = GetAccessoryItems(entities);
        if (items.Length == 0) return;

        // Several items may share a bundle, so each bundle is asked for once.
        await DownloadBundles([.. items.Select(item => item.Wardrobe!.UmaBundle).DistinctBy(bundle => bundle.Id)], token);
        if (token.IsCancellationRequested) return;

        await LoadIntoMemory(items.Select(item => item.AssetName), token);
        if (token.IsCancellationRequested) return;

        foreach (var item in items)
        {
            var available = AvatarLibrary.Current.RecipesFor(item.Slot).ToArray();
            if (available.Length == 0) Log.Warning($"No recipe for {item.Slot} available");
            else if (Array.Find(available, wardrobeRecipe => wardrobeRecipe.Name == item.AssetName) is not { } found)
                Log.Warning($"Not found {item.Wardrobe!.Name} in slot {item.Slot}");
            else
            {
                // Slot and name are taken from the library's recipe, not from the cabinet's item.
                recipe.Wardrobe.Add(new WardrobeSetting(found.Slot, found.Name));
                RememberBundles(item);
            }
        }
    }

    /// <summary>
    /// Gives the cabinet's items in the order of the entities. Entities that are no wardrobes are
    /// passed over, and wardrobes that the cabinet lacks or holds as another type are logged, so
    /// the result may be shorter.
    /// </summary>
    private AccessoryItem[] GetAccessoryItems(IEnumerable<IEntity> entities)
    {
        var items = new List<AccessoryItem>();
        foreach (var wardrobe in entities.OfType<WardrobeFullInfo>())
        {
            var item = clothesCabinet.GetWardrobeItem(wardrobe.Id);
            if (item is AccessoryItem accessory) items.Add(accessory);
            else if (item is not null)
            {
                Log.Error(SilentErrorsHelper.BuildSilentErrorMessage(
                    TICKET, $"AccessoryItem is null on attempt of casting wardrobeItem to AccessoryItem. Wardrobe item type: {item.GetType().Name}"));
            }
            else
            {
                // Lists the ids that the cabinet does know, each once, for the error message.
                var known = JsonConvert.SerializeObject(clothesCabinet.WardrobeItems.Select(other => other.Wardrobe!.Id).Distinct());
                Log.Error(SilentErrorsHelper.BuildSilentErrorMessage(TICKET, string.Format(
                    "Wardrobe is null on attempt get wardrobe {0} from {1}. Available wardrobes in {2} are: {3}",
                    wardrobe.Id, "_clothesCabinet", clothesCabinet, known)));
            }
        }

        return [.. items];
    }

    /// <summary>
    /// For failures that LoadAvatar answers with false: the caller sees no exception, so the log,
    /// the user and the analytics are told here.
    /// </summary>
    private void Report(Exception exception)
    {
        Log.Warning($"A character could not be loaded: {exception}");
        snackBarHelper.ShowCharacterLoadingFailedSnackBar();
        // An exception that was made but not thrown, like the IOException in LoadAvatar, has no
        // stack trace, hence the fallback to an empty one.
        amplitudeManager.LogEventWithEventProperties("error_message", new Dictionary<string, object>
        {
            ["Error Type"] = exception.Message,
            ["Error Stack Trace"] = exception.StackTrace ?? "",
            ["Error Handled"] = true,
        });
        exceptionCatcher.TryCatchBlockTriggered();
    }

    /// <summary>
    /// Without settings for the race no collider is added, yet the hair still gets those that the
    /// avatar has.
    /// </summary>
    private void AddBoneColliders(Avatar avatar, long genderId)
    {
        var race = metadataProvider.MetadataStartPack!.GetRaceByGenderId(genderId);
        var settings = Array.Find(boneColliderSettings, settings => settings.RaceId == race?.Id);
        foreach (var setting in settings?.BoneColliders ?? [])
        {
            if (avatar.Transform.FindDeep(setting.BoneName) is not { } bone) continue;

            // Reuses a collider that is already on the bone, so a second run changes its measures
            // instead of adding another.
            var collider = bone.SceneObject.GetOrAddComponent<SpringCollider>();
            (collider.Center, collider.Radius, collider.Height) = (setting.PossitionOffset, setting.Radius, setting.Height);
        }

        // Gathered after the loop so that the colliders just added are among them.
        var colliders = avatar.GetComponentsInChildren<SpringCollider>(true);
        foreach (var hair in avatar.GetComponentsInChildren<SpringBones>(true)) hair.Colliders = [.. colliders];
    }
}
