/*
 * Puts one character on a turntable and offers parameterless actions that each move it one step on
 * through some list of outfits, hair, colours, measures or movements. OnStarted fetches the start
 * data, builds the view and parents it here; the actions then go through the shared editor, except
 * Dance, which sets the clip on the view's own animator. TakeNext picks the entry for each of the
 * stepping actions, and keeps its place per list in _next. Dance needs the view that OnStarted has
 * made.
 */
using System.Numerics;
using Extensions;
using Modules.AssetsManaging;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.KavomiUMA;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Assets;
using Modules.WardrobeManaging;
using Ravura.ClientServer.Assets;
using Ravura.Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Kavomi.Studio;

/// <summary>Shows the user's main character, and dresses, colours and shapes it with all that the program has for it.</summary>
public sealed class CharacterStudio : Component
{
    private const int MANY = 50;

    private static readonly string[] MEASURES = ["weight", "eyeSize", "noseSize", "faceWidth", "mouthSize", "headSize"];

    /// <summary>
    /// How often each list has given an entry, by its key. Keys differ by case: "hair" counts hair
    /// pieces, "Hair" counts hair colours, so the two step independently.
    /// </summary>
    private readonly Dictionary<string, int> _next = [];
    private CharacterView? _view;

    [Inject] private IDataFetcher _dataFetcher = null!;
    [Inject] private CharacterManager _characters = null!;
    [Inject] private CharacterViewContainer _views = null!;
    [Inject] private ICharacterEditor _editor = null!;
    [Inject] private OutfitsManager _outfits = null!;
    [Inject] private ClothesCabinet _cabinet = null!;
    [Inject] private IWardrobeRavura _wardrobe = null!;
    [Inject] private IBodyAnimationService _movements = null!;
    [Inject] private IAssetManager _assets = null!;

    /// <summary>The id of another character to show.</summary>
    [Optional]
    public int Character { get; set; }

    [Optional]
    public float Turn { get; set; } = 180;

    public async void WearNextOutfit()
    {
        // Asked for anew at each call, by the gender that the editor has now, so the counter may
        // meet a list of another length than last time.
        var outfits = await _outfits.GetOutfitShortInfoList(MANY, 0, SaveOutfitMethod.Manual, _editor.GenderId);
        if (TakeNext("outfit", outfits?.ToArray()) is { } outfit) _editor.ApplyOutfit(outfit);
    }

    public async void WearNextHair()
    {
        var hair = await _wardrobe.GetWardrobeList(null, MANY, 0, ServerConstants.Wardrobes.HAIR_CATEGORY_ID, genderId: _editor.GenderId);
        if (TakeNext("hair", hair.Models) is { } next) _editor.ChangeWardrobeItem(next.Id);
    }

    public void ShowNextHairColor() => ShowNextColor("Hair");

    public void ShowNextSkinColor() => ShowNextColor("Skin");

    /// <summary>
    /// Throws one measure to an end of its range, and goes on to the next measure at the next call.
    /// A measure without a value counts as 0.5 and goes to 1; when its turn comes again after the
    /// other five, 1 is above 0.5 and it goes to 0.
    /// </summary>
    public void ShowNextShape()
    {
        var measure = TakeNext("shape", MEASURES)!;
        var value = _editor.GetDNAValues().GetValueOrDefault(measure, 0.5f);
        _editor.EndCharacterDNAEdit(measure, value, value > 0.5f ? 0 : 1);
    }

    public async void Dance()
    {
        var movements = await _movements.GetBodyAnimationListAsync(null, MANY, 0, raceId: 1);
        // Movements without a main file are left out before counting, so that no step is spent on
        // one that can't be loaded. Without a list the result is null, and TakeNext then gives
        // nothing.
        var playable = movements.Models?.Where(movement => movement.Files.Exists(file => file.FileType == FileType.MainFile)).ToArray();
        if (TakeNext("movement", playable) is { } next)
            _assets.Load(next, loaded => _view!.SceneObject.GetComponent<Animator>()!.Clip = ((IBodyAnimationAsset)loaded).BodyAnimation);
    }

    public void Undress() => _editor.UndressCharacter();

    public void Undo() => _editor.Undo();

    protected override async void OnStarted()
    {
        var isFetched = false;
        // Subscribed before Fetch, so that an answer which comes at once isn't missed. The loop
        // below gives way to other work until the flag is set.
        _dataFetcher.OnDataFetched += () => isFetched = true;
        _dataFetcher.Fetch();
        while (!isFetched) await Task.Yield();

        // A Character above zero wins; otherwise the user's main character is shown, whose id is
        // only known once the data has been fetched.
        var character = await _characters.GetCharacterAsync(
            Character > 0 ? Character : _dataFetcher.DefaultUserAssets!.MainCharacterId ?? 0);
        if (character is null) return;

        _view = await _views.GetView(character, outfit: null);
        _view.SceneObject.Transform.SetParent(Transform);
        _view.SceneObject.Transform.LocalPosition = new Vector3(0, _view.HeelsHeight, 0);
        _view.SceneObject.Transform.LocalEulerAngles = new Vector3(0, Turn, 0);
        // Other shoes change the height of the heels, so the character is lifted anew after each
        // change. The turn stays as it was set.
        _editor.CharacterChanged += _ =>
            _view.SceneObject.Transform.LocalPosition = new Vector3(0, _editor.GetHeelsHeight(_view.Avatar!), 0);
    }

    private void ShowNextColor(string name)
    {
        // First throws when the cabinet has no shared colour of this name, so the names passed in
        // must match the cabinet's exactly.
        var colors = _cabinet.UmaSharedColors.First(color => color.Name == name).Colors;
        _editor.EditCharacterColor(
            name, default(Color32).ConvertFromIntColor(TakeNext(name, [.. colors])), _editor.GetCharacterWardrobes());
    }

    /// <summary>
    /// Gives the entries in turn and begins again after the last: with three entries, four calls
    /// give 0, 1, 2 and 0. A null or empty list gives the default and leaves the counter alone.
    /// </summary>
    private T? TakeNext<T>(string what, T[]? all)
    {
        if (all is not { Length: > 0 }) return default;

        var next = _next.GetValueOrDefault(what);
        _next[what] = next + 1;
        // The remainder is taken from the current length, so a list that has become shorter can't
        // be overrun.
        return all[next % all.Length];
    }
}
