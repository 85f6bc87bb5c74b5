/*
 * Plans a sign-up as a row of deeds for the fault search, from the new account to the birthday.
 * The preparations build on each other: ReachBirthday runs ReachWardrobe, that runs ReachStyles,
 * and that runs BeginAnew, which logs out first. So a deed can be tried alone, and a change to an
 * early step also changes the way to the later ones. ChooseWorld and ChooseLook check the page
 * before they tap, so a second call does no harm once the program has moved on.
 */
using System.Text.RegularExpressions;
using Modules.AssetsStoraging.Core;
using Navigation.Args;
using UIManaging.Pages.CharacterStyleSelection;

namespace Kavomi.Walk;

/// <summary>Signs up step by step, each time as somebody new.</summary>
internal sealed partial class FaultsSignUpWalk : FaultSearch
{
    /// <summary>
    /// Matched with case, so "usic" covers both Music and music. Concerns turns the result round: a
    /// kind that matches is left out of the search.
    /// </summary>
    [GeneratedRegex("usic|Song|playlist|Cdn/(StorageFile|Universe|Watermark|MovementType|Wardrobe)"
        + "|notices|chats|videos|Template|follow|blocked")]
    private static partial Regex Background { get; }

    /// <summary>What all pages fetch in the background is tried with the start.</summary>
    protected override bool Concerns(string kind) => !Background.IsMatch(kind);

    /// <summary>Whoever has not finished goes on where he was.</summary>
    protected override void WaitForStart(User user)
    {
        user.Tap("Sign up");
        // Two pages will do, as the account may have stopped before or after its character was
        // saved.
        user.WaitUntil(() => user.IsAt(PageId.UmaEditorNew) || user.IsAt(PageId.OnBoardingScrollSelectorPage), "where he was");
    }

    protected override Deed[] PlanDeeds(User user)
    {
        var (account, wardrobe) = (new AccountUser(user), new WardrobeUser(user));
        return
        [
            new Deed("create an account", CreateAccount, () => user.IsAt(PageId.RaceSelection)) { Prepare = account.LogOut },
            new Deed("choose a world", ChooseWorld, HasStyles) { Prepare = BeginAnew },
            new Deed("choose a look", ChooseLook, () => wardrobe.IsReady) { Prepare = ReachStyles },
            new Deed("save the character", SaveCharacter, () => user.IsAt(PageId.OnBoardingScrollSelectorPage))
            {
                Prepare = ReachWardrobe,
                Count = CountCharacters,
                // A saved one may be opened there again, and saving changes it then.
                IsFoundAgain = () => CountCharacters() == 0 && user.IsAt(PageId.UmaEditorNew),
            },
            new Deed("tell the birthday", () => user.Tap("Continue"), () => user.IsAt(PageId.Feed)) { Prepare = ReachBirthday },
        ];

        void CreateAccount() => user.Tap("Sign up");

        void BeginAnew()
        {
            account.LogOut();
            CreateAccount();
            user.WaitForPage(PageId.RaceSelection);
        }

        void ChooseWorld()
        {
            if (user.IsAt(PageId.RaceSelection)) user.Tap("Pebble Valley");
        }

        // The page alone is not enough: its list must exist and have a style selected, or there
        // would be nothing yet for ChooseLook to confirm.
        bool HasStyles() =>
            user.IsAt(PageId.CharacterStyleSelection)
            && user.World.Scenes.FindComponent<CharacterStyleSelectionList>()?.SelectedStyle is not null;

        void ReachStyles()
        {
            BeginAnew();
            ChooseWorld();
            user.WaitUntil(HasStyles, "the styles");
        }

        void ChooseLook()
        {
            if (user.IsAt(PageId.CharacterStyleSelection)) user.Tap("Choose this look");
        }

        void ReachWardrobe()
        {
            ReachStyles();
            ChooseLook();
            wardrobe.WaitUntilReady();
            wardrobe.Browse("Next", "Next");
        }

        void SaveCharacter() => user.Tap("Save");

        // Turns the years here already, so that the deed itself is only the tap on "Continue".
        void ReachBirthday()
        {
            ReachWardrobe();
            SaveCharacter();
            user.WaitForPage(PageId.OnBoardingScrollSelectorPage);
            SignUpWalk.TurnYears(user, 2000);
        }

        // Summed over all universes, so it doesn't matter to which one the chosen world belongs: 0
        // in one and 1 in another give 1. At most ten are asked for in each.
        int CountCharacters() => user.Get<IMetadataProvider>().MetadataStartPack!.Universes
            .Sum(universe => user.Await(user.Get<IRavura>().GetMyCharacters(null, 10, 0, universe.Id)).Models.Length);
    }
}
