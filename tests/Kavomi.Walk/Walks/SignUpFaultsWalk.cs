/*
 * Signs up in three visits that build on each other. The first loses the server at several steps,
 * tries on a shirt it cannot pay for and fails to save; the second is killed after the server has
 * accepted the character but before the app hears of it; the third signs up again and reaches the
 * feed. Only there is the result checked: one character, although two saves reached the server,
 * and no shirt. The two fields belong to the first visit's user, so the static methods of the
 * later visits make their own helper.
 */
using Common.ShoppingCart;
using Modules.CharacterManagement;
using Modules.WardrobeManaging;
using Navigation.Args;
using System.Text.RegularExpressions;
using UIManaging.Localization;
using UIManaging.Pages.CharacterStyleSelection;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>
/// A new user loses the server page after page, tries on what they cannot pay for, and is thrown out while their character is being saved.
/// Still they end in the feed, with one character and nothing that is not theirs.
/// </summary>
internal sealed class SignUpFaultsWalk : Walk
{
    /// <summary>
    /// Tried on in the first visit and looked up in the last, so both must mean the same item.
    /// </summary>
    private const long PRICED_SHIRT = 11225;

    private User _user = null!;
    private WardrobeUser _wardrobe = null!;

    protected override void Run()
    {
        Visit(MakeCharacter);
        var line = new PoorLine();
        Visit(user => LeaveWhileSaving(user, line));
        Visit(Finish);
    }

    private void MakeCharacter(User user)
    {
        (_user, _wardrobe) = (user, new WardrobeUser(user));
        // Registered before the first tap without a server, as the errors begin there.
        user.ExpectErrors("Connection refused", "Failed to save outfit");
        user.WaitForPage(PageId.OnBoardingPage);
        _wardrobe.TapWithoutServer("Sign up", user.Get<OnBoardingLocalization>().ConnectionFailed);
        // The same button must work once the server is back, with no restart.
        user.Tap("Sign up");
        user.WaitForPage(PageId.RaceSelection);
        user.WaitForData();
        ChooseStyle();
        TryOnWhatIsTooExpensive();
        // This save has to fail with a message, so the first visit ends without a character on the
        // server.
        _wardrobe.TapWithoutServer("Save", Target.Containing("could not be saved"));
        user.Tap("OK");
    }

    private static void LeaveWhileSaving(User user, PoorLine line)
    {
        // Set by the line's event and never cleared, so requests that come after the save do not
        // undo it.
        var isSaved = false;
        line.Decide = PoorLine.For("POST .*/character$", Fate.Held);
        // The space after "character" ends the path: "POST /x/character HTTP/1.1" counts, "POST
        // /x/character/7 HTTP/1.1" does not.
        line.Accepted += request => isSaved |= Regex.IsMatch(request, @"^POST \S*/character ");
        SaveCharacter(user);
        user.WaitUntil(() => isSaved, "the character on the server");
        // The app must die after the server has the character and while the answer is held back,
        // or it would learn that the save went through.
        user.Kill();
        // Lifted only after the kill, so that the save of the next visit is answered.
        line.Decide = null;
    }

    private static void Finish(User user)
    {
        SaveCharacter(user);
        user.WaitForPage(PageId.OnBoardingScrollSelectorPage);
        SignUpWalk.TurnYears(user, 2000);
        user.Tap("Continue");
        user.WaitForPage(PageId.Feed);
        user.WaitForData();
        // Null fails this check as well as none or two.
        Expect(user.Get<CharacterManager>().UserCharacters is { Length: 1 }, "one character");
        Expect(!user.Get<ClothesCabinet>().IsWardrobePurchased(PRICED_SHIRT), "that the shirt is still in the shop");
    }

    /// <summary>
    /// Used by both later visits, so the second save goes the very way of the one that was cut off.
    /// </summary>
    private static void SaveCharacter(User user)
    {
        var wardrobe = new WardrobeUser(user);
        user.Tap("Sign up");
        wardrobe.WaitUntilReady();
        user.TakePicture("character");
        wardrobe.Browse("Next", "Next", "Save");
    }

    /// <summary>What only reads asks again by itself.</summary>
    private void ChooseStyle()
    {
        TapAndLoseServer("Kavomi");
        _user.WaitUntil(HasStyles, "the styles");

        TapAndLoseServer("Choose this look");
        // Gives the app time to repeat the request by itself. The button is tapped again only if
        // the page is still there, as the tap would otherwise look for something already gone.
        _user.Watch(8);
        if (_user.Pages!.IsCurrentPage(PageId.CharacterStyleSelection)) _user.Tap("Choose this look");
        _wardrobe.WaitUntilReady();
    }

    /// <summary>
    /// False while the list is missing or nothing is selected, so the caller goes on waiting
    /// instead of hitting a null.
    /// </summary>
    private bool HasStyles() => _user.World.Scenes.FindComponent<CharacterStyleSelectionList>()?.SelectedStyle is not null;

    /// <summary>
    /// The target is located while the server is still up; then the known place is tapped, so the
    /// request is sent with nobody there to answer.
    /// </summary>
    private void TapAndLoseServer(Target target)
    {
        var place = _user.Locate(target);
        _user.StopServer();
        _user.Finger.Tap(place);
        _user.WaitForServer();
    }

    private void TryOnWhatIsTooExpensive()
    {
        _wardrobe.Browse("Next", "Next");
        _wardrobe.Editor.ChangeWardrobeItem(PRICED_SHIRT);
        _user.WaitUntil(() => _wardrobe.Wears(PRICED_SHIRT), "the shirt");
        _user.WaitFor<UmaEditorPanel>(panel => !panel.IsChangingAvatar); // until then the editor cannot save
        _user.Tap("Not enough funds");
        _user.Tap(Target.Named("Buy").Inside(Target.Of<ShoppingCart>()));
        _user.WaitFor("You can get more once you have signed up.");
        _user.TakePicture("too-expensive");
        _user.Tap("OK");
        // Tapping the item in the cart takes it off the character, so the save that follows does
        // not include it.
        _user.Tap<CharacterEditorShoppingItem>();
        _user.WaitUntil(() => !_wardrobe.Wears(PRICED_SHIRT), "the shirt back in the shop");
        _user.Tap(Target.Named("CloseCart"));
    }
}
