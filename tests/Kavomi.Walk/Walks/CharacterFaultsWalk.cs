/*
 * Saves characters over a line whose answers come late and checks that neither leaving the
 * wardrobe nor changing clothes meanwhile loses anything. Run chains four steps in one visit: the
 * first picks the trousers and shorts that the second uses again, and the third ends on the page
 * with "New character", which the fourth taps. PoorLine decides how requests fare, and each step
 * sets it back to null when done. WaitUntilAtRest stands between changes, because the editor locks
 * its items while it works.
 */
using System.Numerics;
using Modules.CharacterManagement;
using Navigation.Args;
using UIManaging.Pages.CharacterStyleSelection;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>Whoever doesn't wait for a character to be saved over a slow line loses nothing, whether they leave or dress it further.</summary>
internal sealed class CharacterFaultsWalk : Walk
{
    private readonly PoorLine _line = new();
    /// <summary>
    /// Ids of the first two bottoms on offer, set in ChangeAndLeave and needed by ComeBackAtOnce.
    /// </summary>
    private long _trousers, _shorts;

    protected override void Run() => VisitAs("sunny", user =>
    {
        var (wardrobe, characters) = (new WardrobeUser(user), user.Get<CharacterManager>());
        ChangeAndLeave(user, wardrobe, characters);
        ComeBackAtOnce(user, wardrobe);
        DressNewOneFurther(user, wardrobe, characters);
        LeaveEditorThatCannotOpen(user, wardrobe);
    });

    private void ChangeAndLeave(User user, WardrobeUser wardrobe, CharacterManager characters)
    {
        var isStored = false;
        // Subscribed before the save, so that the update can't be missed however soon it comes.
        characters.CharacterUpdated += _ => isStored = true;
        wardrobe.OpenFromFeed();
        wardrobe.Browse("Clothes", "Bottoms");
        (_trousers, _shorts) = (wardrobe.Bottoms[0], wardrobe.Bottoms[1]);
        wardrobe.PutOn(_trousers);
        SaveWithoutWaiting(user);
        user.WaitUntil(() => isStored, "the character on the server");

        // Undoing past the save leaves an outfit that differs from the saved one, so "Close" has
        // to ask; after "Cancel", "Redo" brings the trousers back.
        Tap("Undo", () => !wardrobe.Wears(_trousers));
        user.Tap(Target.Named("Close"));
        user.WaitFor("Exit wardrobe");
        user.Tap("Cancel");
        Tap("Redo", () => wardrobe.Wears(_trousers));
        wardrobe.PutOn(_shorts);
        user.Tap(Target.Named("Reset"));
        // The save was of the trousers, so they have to return. The reset is a step of its own in
        // the history: the first "Undo" below gives the shorts again, the second the trousers.
        user.Tap("Go back to last saved outfit");
        WaitUntilAtRest(user, () => wardrobe.Wears(_trousers));
        Tap("Undo", () => wardrobe.Wears(_shorts));
        Tap("Undo", () => wardrobe.Wears(_trousers));
        // The trousers are on, as last saved, so this time closing leads to the profile without a
        // question.
        user.Tap(Target.Named("Close"));
        user.WaitForPage(PageId.UserProfile);

        void Tap(string button, Func<bool> isDone)
        {
            user.Tap(Target.Named(button));
            WaitUntilAtRest(user, isDone);
        }
    }

    private void ComeBackAtOnce(User user, WardrobeUser wardrobe)
    {
        user.Tap(Target.Named("Wardrobe"));
        wardrobe.WaitUntilReady();
        wardrobe.Browse("Clothes", "Bottoms");
        wardrobe.PutOn(_shorts);
        // Stays in force until the wardrobe has been opened again, so that the user comes back
        // while the save is still on its way.
        _line.Decide = PoorLine.For("POST .*/(outfit|character)$", Fate.Late);
        user.Tap(Target.Named("Save"));
        user.Tap("Stop waiting");
        user.Tap(Target.Named("Close"));
        user.Tap("Exit");
        user.WaitForPage(PageId.UserProfile);

        user.Tap(Target.Named("Wardrobe"));
        wardrobe.WaitUntilReady();
        // The character has to show the new clothes although the late answer may not have come
        // yet.
        Expect(wardrobe.Wears(_shorts), "the shorts that are on their way");
        _line.Decide = null;
        user.Tap(Target.Named("Close"));
        user.WaitForPage(PageId.UserProfile);
    }

    private void DressNewOneFurther(User user, WardrobeUser wardrobe, CharacterManager characters)
    {
        // Counted before the new character is made, as the base for the check at the end.
        var former = characters.UserCharacters!.Length;
        user.Pages!.MoveNext(new UmaAvatarArgs());
        user.Tap("New character");
        user.Tap("Choose this look");
        wardrobe.WaitUntilReady();
        SaveWithoutWaiting(user);

        wardrobe.Browse("Clothes", "Bottoms");
        // No particular state is awaited here, just that the panel accepts changes again.
        WaitUntilAtRest(user, () => true);
        var trousers = wardrobe.Trousers; // the new one may be of another kind
        wardrobe.PutOn(trousers);
        WaitUntilAtRest(user, () => true);
        user.Tap(Target.Named("Save"));
        user.WaitForPage(PageId.AvatarPage);

        // The second save has to change the character that the first one made: with 2 before there
        // have to be 3, while 4 would mean that it was created twice.
        Expect(characters.UserCharacters!.Length == former + 1, "one character more");
        // Fetched anew, so that the trousers are looked for in the server's answer and not in the
        // app's own list.
        var saved = user.Await(characters.FetchCharacterAsync(characters.UserCharacters![^1].Id)).Model;
        Expect(saved.Wardrobes.Exists(item => item.Id == trousers), "the trousers that were put on meanwhile");
    }

    /// <summary>The editor has been used before, and remembers nothing of that.</summary>
    private void LeaveEditorThatCannotOpen(User user, WardrobeUser wardrobe)
    {
        user.Tap("New character");
        user.WaitFor("Choose this look");
        user.WaitForData();
        user.Drag(Target.Of<CharacterStyleSelectionList>(), new Vector2(-300, 0)); // to one that is not known yet
        user.Watch(1);
        user.ExpectErrors("Error on getting character full info");
        // Set after the swipe and before the choice, so the look's details can't be loaded and the
        // app has to return to the selection.
        _line.Decide = PoorLine.For("/character", Fate.Refused);
        user.Tap("Choose this look");
        user.WaitForPage(PageId.CharacterStyleSelection);
        _line.Decide = null;

        // The same look has to open at the second attempt, now that requests pass.
        user.Tap("Choose this look");
        wardrobe.WaitUntilReady();
        user.Tap(Target.Named("Close"));
        user.WaitForPage(PageId.CharacterStyleSelection);
    }

    /// <summary>
    /// Makes the request that ends in "/character" late, so that "Stop waiting" is offered; saving
    /// an outfit isn't slowed, unlike in ComeBackAtOnce.
    /// </summary>
    private void SaveWithoutWaiting(User user)
    {
        _line.Decide = PoorLine.For("POST .*/character$", Fate.Late);
        user.Tap(Target.Named("Save"));
        user.Tap("Stop waiting");
        _line.Decide = null;
    }

    /// <summary>Photos are taken and clothes are loaded before the character can be changed again.</summary>
    private static void WaitUntilAtRest(User user, Func<bool> isDone) => user.WaitUntil(
        () => isDone() && Target.All<UmaEditorPanel>().All(panel => !panel.AreItemsLocked && !panel.IsChangingAvatar), "the character at rest");
}
