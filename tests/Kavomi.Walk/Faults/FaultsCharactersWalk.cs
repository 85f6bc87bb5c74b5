/*
 * Plans the deeds of making, naming, choosing and deleting characters. The preparations bring the
 * account into a fitting state through the CharacterManager: MakeRoom deletes what is too many,
 * OpenList sees to it that there is one besides the main character, and Choose opens it and keeps
 * it in _chosen. The deeds then work on the screen. Their checks read mostly the manager's own
 * list, Own, while the counts ask the server through Ask and AskForMain, so that the two can
 * differ after a failure.
 */
using Modules.CharacterManagement;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using System.Text.RegularExpressions;
using UIManaging.Pages.AvatarPage;
using UIManaging.Pages.CharacterStyleSelection;

namespace Kavomi.Walk;

/// <summary>Makes, names and deletes characters, and chooses the main one.</summary>
internal sealed partial class FaultsCharactersWalk : FaultSearch
{
    /// <summary>
    /// MakeRoom deletes until there are fewer than this, so that one more can be made.
    /// </summary>
    private const int MOST_CHARACTERS = 5;

    private static readonly long[] UNIVERSES = [1, 2];

    private User _user = null!;
    private CharacterInfo _chosen = null!;
    private string _name = "";
    /// <summary>
    /// Numbers the new names, so that "Name 2" is not mistaken for the result of an earlier
    /// renaming to "Name 1".
    /// </summary>
    private int _names;
    private int _wanted;
    /// <summary>
    /// Ids of the styles taken since the plan was made; ChooseNextLook adds to them while it
    /// searches.
    /// </summary>
    private readonly HashSet<long> _looks = [];

    private CharacterManager Characters => _user.Get<CharacterManager>();

    private CharacterInfo[] Own => Characters.UserCharacters!;

    /// <summary>
    /// Without its first letter "haracter" matches in either case; the expression itself heeds
    /// case.
    /// </summary>
    [GeneratedRegex("haracter|Outfit|api/File/|uploads|PATCH")]
    private static partial Regex Relevant { get; }

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override bool Concerns(string kind) => Relevant.IsMatch(kind);

    protected override Deed[] PlanDeeds(User user)
    {
        _user = user;
        _looks.Clear();
        return
        [
            new Deed("open the characters", () => user.Tap(Target.Named("Characters")), IsListShown) { Prepare = OpenProfile },
            new Deed("make a character", Make, () => IsListShown() && Own.Length >= _wanted) 
            {
                Prepare = MakeRoom,
                Count = () => Ask().Length,
            },
            new Deed("name a character", Rename, () => _chosen.Name == _name)
            {
                Prepare = () => Choose($"Name {++_names}"),
                Count = () => Ask().Count(character => character.Name == _name),
            },
            new Deed("choose the main character", () => user.Tap("Make main character"), () => user.Sees("Your main character"))
            {
                Prepare = () => Choose(""),
                Count = () => AskForMain() == _chosen.Id ? 1 : 0,
            },
            new Deed("delete a character", Delete, () => !Own.Contains(_chosen))
            {
                Prepare = () => Choose(""),
                Count = () => Ask().Length,
                Growth = -1,
            },
        ];
    }

    private void OpenProfile()
    {
        new RandomUser(_user).ReturnToFeed();
        _user.Tap("Me");
        _user.WaitForPage(PageId.UserProfile);
        _user.WaitForData();
    }

    private bool IsListShown() => _user.IsAt(PageId.AvatarPage);

    /// <summary>Up to there, whatever was open before, and with something to choose from.</summary>
    private void OpenList()
    {
        while (!Own.Any(IsFree)) AddCharacter();
        // By now there is a character besides the main one, without which Own.Last(IsFree) would
        // throw in Choose.
        OpenProfile();
        _user.Tap(Target.Named("Characters"));
        _user.WaitUntil(IsListShown, "the characters");
    }

    private void MakeRoom()
    {
        while (Own.Length >= MOST_CHARACTERS) _user.Await(Characters.DeleteCharacter(Own.Last(IsFree)));
        OpenList();
        // Counted after OpenList, which may have added one: with five characters one is deleted
        // and five are wanted, but with the main one alone a second is added and three are wanted.
        _wanted = Own.Length + 1;
    }

    private void Make()
    {
        // Goes on from wherever it is called: in the editor only the clothes are left, at the list
        // a new character is begun, and otherwise the look only needs confirming.
        if (!_user.Pages!.IsCurrentPage(PageId.UmaEditorNew))
        {
            if (IsListShown())
            {
                _user.Tap("New character");
                ChooseNextLook();
            }

            _user.Tap("Choose this look");
        }

        var wardrobe = new WardrobeUser(_user);
        wardrobe.WaitUntilReady();
        // Trousers that are on already are left alone, as another tap might not put them on.
        if (!wardrobe.Wears(wardrobe.Trousers))
        {
            wardrobe.Browse("Clothes", "Bottoms");
            wardrobe.PutOn(wardrobe.Trousers);
        }

        wardrobe.Save();
    }

    /// <summary>One whose record the program has not read yet.</summary>
    private void ChooseNextLook()
    {
        var looks = _user.WaitFor<CharacterStyleSelectionList>(list => list.SelectedStyle is not null);
        // Add is true only for an id that is not in the set, and records it at once: with 4 known
        // among 4, 7 and 9, it takes 7. If all are known, the selection stays as it is.
        if (Array.Find(looks.ContextData!.StylePresets, style => _looks.Add(style.Id)) is { } next) looks.Select(next.Id, prefersSelfie: false);
    }

    /// <summary>Opens the last one that isn't the main one.</summary>
    private void Choose(string name)
    {
        OpenList();
        (_name, _chosen) = (name, Own.Last(IsFree));
        // Takes the place in Own for the place on the screen, so both must have the same order.
        _user.Tap(Target.Of<UmaAvatarView>().At(Array.IndexOf(Own, _chosen)));
        _user.WaitFor("Make main character");
    }

    private bool IsFree(CharacterInfo character) => !Characters.IsMainCharacter(character.Id);

    private void Rename()
    {
        _user.Fill(Target.Of<TextField>(), _name);
        _user.PressEnter();
    }

    private void Delete()
    {
        _user.Tap(Target.Named("Delete"));
        _user.Tap("Delete");
    }

    private void AddCharacter()
    {
        // Copies recipe, wardrobes and gender of the selected character, which spares the way
        // through the editor.
        var full = _user.Await(Characters.GetSelectedCharacterFullInfo())!;
        var recipe = System.Text.Encoding.ASCII.GetString(full.UmaRecipe.J);
        _user.Await(Characters.CreateCharacter((recipe, full.Wardrobes), [], full.GenderId));
    }

    /// <summary>
    /// Asks once for each universe and joins the answers, so the count covers both.
    /// </summary>
    private CharacterInfo[] Ask() => [.. UNIVERSES.SelectMany(universe =>
        _user.Await(_user.Get<IRavura>().GetMyCharacters(null, 50, 0, universe)).Models)];

    private long? AskForMain() => _user.Await(_user.Get<IRavura>().GetCurrentUserInfo()).Profile.MainCharacterId;
}
