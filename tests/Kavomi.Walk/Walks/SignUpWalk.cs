/*
 * Plays a new user's sign-up as a chain of visits, where each one starts from what the one before
 * left behind. The first visits break off at ever later pages; then a character is shaped, given
 * up and replaced, and the birthday is told. ChooseAnotherStyle checks the changes made in the two
 * visits before it, and the last visit checks what TellBirthday left, so the order of the calls in
 * Run matters. SignUpQuickly takes the same road without detours for other walks and shares
 * MakeCharacter and TurnYears with this one.
 */
using System.Numerics;
using Modules.CharacterManagement;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Common.ScrollSelector;
using UIManaging.Localization;
using UIManaging.Pages.CharacterStyleSelection;
using UIManaging.Pages.Common.UsersManagement;

namespace Kavomi.Walk;

/// <summary>
/// A new user is thrown out on each page and goes on there, changes their mind, is too young at first and loses the server; and
/// still reaches the feed, and is signed in after a restart.
/// </summary>
internal sealed class SignUpWalk : Walk
{
    /// <summary>
    /// Expected at the end because ChooseAnotherStyle gives up the first character and takes one
    /// from the "Masculine" tab.
    /// </summary>
    private const long MALE = 1;
    /// <summary>
    /// The face is recognised by its effect, a faceWidth above 0.8, while the two make-up items are
    /// looked up with Wears.
    /// </summary>
    private const long ROUND_FACE = 3201, EYE_SHADOW = 8201, LIP_GLOSS = 8203;

    protected override void Run()
    {
        Visit(user =>
        {
            user.Tap("Sign up");
            user.WaitForPage(PageId.RaceSelection);
            user.Kill();
        });
        Visit(ChooseWorld);
        Visit(ChooseStyle);
        Visit(CloseWindowRightAfterChange);
        Visit(ChooseAnotherStyle);
        Visit(TellBirthday);
        Visit(user =>
        {
            // Nothing is tapped here: the feed has to open by itself, which shows that the user is
            // still signed in.
            user.WaitForPage(PageId.Feed);
            var characters = user.Get<CharacterManager>();
            // A length of 1 also rules out that the character given up on the way was kept beside
            // the new one.
            user.WaitUntil(() => characters is { UserCharacters.Length: 1, SelectedCharacter.GenderId: MALE }, "one character, as the main one");
            user.WaitUntil(() => user.Get<LocalUserDataHolder>().BirthDate.Year == 2010, "the birth date");
        });
    }

    /// <summary>For walks that begin with a new user, who is in the feed afterwards.</summary>
    /// <param name="user">Who begins.</param>
    /// <param name="world">Where his character comes from.</param>
    /// <param name="style">The tab with the looks to choose from, where there are several.</param>
    public static void SignUpQuickly(User user, string world = "Pebble Valley", string? style = null)
    {
        user.Tap("Sign up");
        user.Tap(world);
        // With no style given the tab stays as it is, which suits a world that has a single list
        // of looks.
        if (style is not null) user.Tap(style);
        MakeCharacter(user, "new-character");
        TurnYears(user, 2000);
        user.Tap("Continue");
        user.WaitForPage(PageId.Feed);
        user.WaitForData();
    }

    private static void ChooseWorld(User user)
    {
        user.Tap("Sign up");
        user.WaitForPage(PageId.RaceSelection);
        user.WaitForData();
        user.TakePicture("worlds");
        user.Tap("Kavomi");
        user.WaitForPage(PageId.CharacterStyleSelection);
        // The page for styles is already open at this point, so ChooseStyle can go on there
        // without choosing a world again.
        user.Kill();
    }

    private static void ChooseStyle(User user)
    {
        user.Tap("Sign up");
        user.WaitFor("Feminine");
        user.TakePicture("styles");
        user.Tap("Choose this look");
        var wardrobe = new WardrobeUser(user);
        wardrobe.WaitUntilReady();
        user.TakePictureNow("style");
        wardrobe.Browse("Face");
        wardrobe.Choose(ROUND_FACE);
        // The value follows the choice with a delay, so it is waited for instead of being checked
        // once.
        user.WaitUntil(() => wardrobe.Editor.GetDNAValues()["faceWidth"] > 0.8f, "a round face");
        wardrobe.Browse("Next");
        wardrobe.PutOn(EYE_SHADOW);
        // Comes directly after the eye shadow is put on, so that ChooseAnotherStyle can tell
        // whether so late a change outlives the kill.
        user.Kill();
    }

    private static void CloseWindowRightAfterChange(User user)
    {
        var wardrobe = new WardrobeUser(user);
        user.Tap("Sign up");
        wardrobe.WaitUntilReady();
        wardrobe.Browse("Next");
        wardrobe.Choose(LIP_GLOSS);
        // Wearing the item is the last thing waited for; the visit then ends by returning, without
        // Kill, and so tries another way of leaving than ChooseStyle.
        user.WaitUntil(() => wardrobe.Wears(LIP_GLOSS), "the lip gloss");
    }

    private static void ChooseAnotherStyle(User user)
    {
        var wardrobe = new WardrobeUser(user);
        user.Tap("Sign up");
        wardrobe.WaitUntilReady();
        user.TakePicture("shaped-before");
        // Round face and eye shadow come from ChooseStyle, the lip gloss from
        // CloseWindowRightAfterChange; one lost change fails the check.
        Expect(wardrobe.Wears(EYE_SHADOW) && wardrobe.Wears(LIP_GLOSS) && wardrobe.Editor.GetDNAValues()["faceWidth"] > 0.8f, "the character as it was left");
        user.GoBack();
        user.Tap(user.Get<UmaEditorPageLocalization>().ExitPopupExitButton);
        user.Tap("Masculine");
        MakeCharacter(user, "clothes");
        user.Kill();
    }

    private static void TellBirthday(User user)
    {
        var wardrobe = new WardrobeUser(user);
        // Announced up front because the server is taken away further down, at the first
        // "Continue" with a valid year.
        user.ExpectErrors("Connection refused");
        user.Tap("Sign up");
        user.WaitForPage(PageId.OnBoardingScrollSelectorPage);
        user.GoBack();
        wardrobe.WaitUntilReady();
        // Has to be read before "Save", which replaces the photos. With versions a and b before, c
        // and d pass afterwards, but a and d fail.
        var photos = FindPhotos();
        wardrobe.Browse("Next", "Next", "Save");
        user.WaitForPage(PageId.OnBoardingScrollSelectorPage);
        Expect(!FindPhotos().Intersect(photos).Any(), "new photos of the character that was changed");
        user.TakePicture("birthday");

        TurnYears(user, 2020);
        user.Tap("Continue");
        user.WaitFor(Target.Containing("at least 13"));
        user.TakePicture("too-young");
        user.Tap("OK");
        TurnYears(user, 2010);
        // This tap is meant to fail with the message for a lost connection; the same button is
        // then tapped again and has to lead to the feed.
        wardrobe.TapWithoutServer("Continue", user.Get<OnBoardingLocalization>().ConnectionFailed);
        user.Tap("Continue");
        user.WaitForPage(PageId.Feed);
        user.Tap("Me");
        user.WaitFor("No videos yet");
        user.TakePicture("profile");
        TakeWelcomeGift(user);

        string[] FindPhotos() => [.. user.Get<CharacterManager>().SelectedCharacter!.Files!.Select(file => file.Version)];
    }

    private static void TakeWelcomeGift(User user)
    {
        var localUser = user.Get<LocalUserDataHolder>();
        // Read before "Claim", as the amount is needed twice later: as the number on show and as
        // the balance in the data.
        var coins = localUser.InitialAccountBalance!.SoftCurrency;
        user.Tap(Target.Named("Wardrobe"));
        user.WaitFor("A gift for you");
        user.TakePicture("gift");
        user.Tap("Claim");
        user.Watch(1.2);
        user.TakePictureNow("gift-in-the-air");
        // Limited to the balance view, since the same number may also stand elsewhere on the page.
        user.WaitFor(((Target)$"{coins}").Inside(Target.Of<UserBalanceView>()));
        user.Tap("Clothes");
        // Equality holds only if the wallet was empty before, as it is for a new user; a gift
        // added twice would fail.
        user.WaitUntil(() => localUser.InitialAccountBalance.IsAdded && localUser.UserBalance.SoftCurrencyAmount == coins, "the gift in the wallet");
        user.TakePicture("gift-taken");
    }

    private static void MakeCharacter(User user, string name)
    {
        var wardrobe = new WardrobeUser(user);
        // The list can be there before a style in it is selected, and the button needs a selected
        // one.
        user.WaitUntil(() => user.WaitFor<CharacterStyleSelectionList>().SelectedStyle is not null, "the styles");
        user.Tap("Choose this look");
        wardrobe.WaitUntilReady();
        wardrobe.Browse("Next", "Next");
        user.TakePicture(name);
        user.Tap("Save");
        user.WaitForPage(PageId.OnBoardingScrollSelectorPage);
    }

    /// <summary>
    /// Drags the wheel to prove that it turns, then sets the exact year by index. The index is the
    /// distance from the first item, so the items must rise by one year each: if they began at
    /// 1950, 2010 would be index 60. The year must lie within the list.
    /// </summary>
    public static void TurnYears(User user, int year)
    {
        var wheel = user.WaitFor<ScrollSelectorView>(wheel => wheel.Name == "Year");
        var before = wheel.SelectedIndex;
        user.Drag(wheel, new Vector2(0, 240));
        user.WaitUntil(() => wheel.SelectedIndex != before, "another year");
        // Lets the swing run out first, so that it doesn't carry the wheel on after the index is
        // set.
        user.Watch(1.5);

        // A flung wheel stops where it likes.
        wheel.Initialize(wheel.ContextData! with { InitialDataIndex = year - int.Parse(wheel.ContextData.Items[0]) });
    }
}
