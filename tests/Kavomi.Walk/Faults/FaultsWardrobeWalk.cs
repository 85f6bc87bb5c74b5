/*
 * Plans deeds in the wardrobe: opening it, browsing, changing face and clothes, handling saved
 * outfits and saving the character. OpenAt is the common way in and undoes unsaved changes, so
 * that a deed starts from the saved look. The preparations choose what to put on and leave it in
 * _bottom or _face, which the action and its check read afterwards; they have to run first.
 * Outfits and the saved character are counted on the server, the rest is read from the editor or
 * the screen.
 */
using Engine.UI;
using Modules.CharacterManagement;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using System.Text.RegularExpressions;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>Changes face and clothes of the main character, and keeps outfits.</summary>
internal sealed partial class FaultsWardrobeWalk : FaultSearch
{
    private const long ROUND_FACE = 3201;

    private User _user = null!;
    private WardrobeUser _wardrobe = null!;
    /// <summary>
    /// Goes on from one preparation to the next and is never set back, so that successive tries
    /// take different clothes.
    /// </summary>
    private int _bottoms;
    private long _bottom;
    private long _face;

    /// <summary>
    /// Told from tiles of single clothes by the type of what they show.
    /// </summary>
    private static Target SavedOutfit => Target.Of<WardrobeUIItem>(tile => tile.Entity is OutfitShortInfo);

    /// <summary>
    /// "ardrobe" lacks its first letter to match in either case, and "PATCH" matches by the method
    /// instead of the path.
    /// </summary>
    [GeneratedRegex("ardrobe|Uma|BodyAnimation|Outfit|api/character|api/File/|uploads|Purchased|PATCH")]
    private static partial Regex Own { get; }

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override bool Concerns(string kind) => Own.IsMatch(kind);

    protected override Deed[] PlanDeeds(User user)
    {
        (_user, _wardrobe) = (user, new WardrobeUser(user));
        return
        [
            new Deed("open the wardrobe", () => user.Tap(Target.Named("Wardrobe")), () => _wardrobe.IsReady)
            {
                Prepare = OpenProfile,
            },
            new Deed("look for clothes", () => _wardrobe.Browse("Clothes", "Bottoms"), AreBottomsShown)
            {
                Prepare = () => OpenAt("Body"),
            },
            new Deed("change the face", () => _wardrobe.Choose(_face), HasRoundFace)
            {
                Prepare = () =>
                {
                    OpenAt("Body", "Face");
                    _face = _wardrobe.CutOf(ROUND_FACE);
                },
            },
            new Deed("put something on", () => _wardrobe.Choose(_bottom), () => _wardrobe.Wears(_bottom)) { Prepare = FindNextBottom },
            new Deed("save an outfit", () => user.Tap(Target.Named("CreateOutfit")), () => user.Sees(SavedOutfit))
            {
                Prepare = ForgetOutfits,
                Count = () => AskForOutfits().Length,
            },
            new Deed("put on a saved outfit", () => Answer("Change to this outfit"), () => _wardrobe.Wears(_bottom))
            {
                Prepare = SaveAndTakeOff,
            },
            new Deed("delete an outfit", () => Answer("Delete this outfit"), () => !user.Sees(SavedOutfit))
            {
                Prepare = SaveAndTakeOff,
                Count = () => AskForOutfits().Length,
                Growth = -1,
            },
            new Deed("save the character", () => user.Tap(Target.Named("Save")), IsProfileShown)
            {
                // Puts on something that the saved character doesn't wear, and leaves it unsaved.
                // So the server counts 0 before the deed and 1 after it.
                Prepare = PutOnNext,
                Count = () => IsWornOnServer() ? 1 : 0,
            },
        ];
    }

    private bool AreBottomsShown() => _wardrobe.IsReady && _user.Sees(WardrobeUser.TileOf(_wardrobe.Trousers));

    private bool HasRoundFace() => _wardrobe.Editor.AppliedWardrobeItems.Any(item => item.Wardrobe?.Id == _face);

    private bool IsProfileShown() => _user.IsAt(PageId.UserProfile);

    private void OpenProfile()
    {
        new RandomUser(_user).ReturnToFeed();
        _user.Tap("Me");
        _user.WaitForPage(PageId.UserProfile);
        _user.WaitForData();
    }

    private void OpenAt(params string[] way)
    {
        // An editor that is already open is used again, which saves the way from the feed.
        if (!_wardrobe.IsReady)
        {
            new RandomUser(_user).ReturnToFeed();
            _wardrobe.OpenFromFeed();
        }

        while (_wardrobe.Editor.IsCharacterModified) Undo();
        _wardrobe.Browse(way);
    }

    /// <summary>
    /// Takes back one step and gives the editor half a second to follow, before a caller looks
    /// whether more is left to undo.
    /// </summary>
    private void Undo()
    {
        _user.Tap(Target.Named("Undo"));
        _user.Watch(0.5);
    }

    private void FindNextBottom()
    {
        OpenAt("Clothes", "Bottoms");
        var bottoms = _wardrobe.Bottoms;
        // The remainder leads back to the start of the list: with three bottoms and the counter at
        // 4, the one at index 1 is taken, and if that is worn, the one at 2. Needs at least one
        // that isn't worn, or the loop would not end.
        do _bottom = bottoms[_bottoms++ % bottoms.Length]; // each is downloaded when it is put on for the first time
        while (_wardrobe.Wears(_bottom));
        _user.WaitFor(WardrobeUser.TileOf(_bottom));
    }

    private void PutOnNext()
    {
        FindNextBottom();
        _wardrobe.PutOn(_bottom);
    }

    /// <summary>
    /// Leaves a new bottom on and no saved outfit, so that the first one seen under "Looks" is the
    /// one saved next. The looks are opened only after the deletion.
    /// </summary>
    private void ForgetOutfits()
    {
        PutOnNext();
        foreach (var outfit in AskForOutfits()) _user.Await(_user.Get<OutfitsManager>().DeleteOutfit(outfit));
        _wardrobe.Browse("Looks");
        _user.WaitUntilGone(SavedOutfit);
    }

    /// <summary>
    /// Saves the outfit with _bottom in it and then undoes putting that on. Without the last wait,
    /// the check for wearing it could be true before the outfit is chosen.
    /// </summary>
    private void SaveAndTakeOff()
    {
        ForgetOutfits();
        _user.Tap(Target.Named("CreateOutfit"));
        _user.WaitFor(SavedOutfit);
        Undo();
        _user.WaitUntil(() => !_wardrobe.Wears(_bottom), "the clothes from before");
    }

    private void Answer(string option)
    {
        // The options may still be open from an earlier try; otherwise a tap on the outfit brings
        // them up.
        if (!_user.Sees(option)) _user.Tap(SavedOutfit);
        _user.Tap(option);
    }

    /// <summary>
    /// Asks for up to fifty, only for the gender in the editor and only those saved by hand.
    /// </summary>
    private OutfitShortInfo[] AskForOutfits() =>
        _user.Await(_user.Get<IRavura>().GetOutfitListAsync(50, 0, _wardrobe.Editor.GenderId, SaveOutfitMethod.Manual)).Models;

    /// <summary>
    /// Asks the server for the selected character, since the editor would show the bottom even if
    /// saving had failed.
    /// </summary>
    private bool IsWornOnServer()
    {
        var main = _user.Await(_user.Get<IRavura>().GetCharacter(_user.Get<CharacterManager>().SelectedCharacterId)).Model;
        return main.Wardrobes.Exists(item => item.Id == _bottom);
    }
}
