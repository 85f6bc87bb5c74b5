using Modules.CharacterManagement;
using Navigation.Args;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>Whoever doesn't wait for a character to be saved over a slow line loses nothing, whether they leave or dress it further.</summary>
internal sealed class CharacterFaultsWalk : Walk
{
    private const long TROUSERS = 12202, SHORTS = 12203;

    private readonly PoorLine _line = new();

    protected override void Run() => VisitAs("sunny", user =>
    {
        var (wardrobe, characters) = (new WardrobeUser(user), user.Get<CharacterManager>());
        ChangeAndLeave(user, wardrobe, characters);
        ComeBackAtOnce(user, wardrobe);
        DressNewOneFurther(user, wardrobe, characters);
    });

    private void ChangeAndLeave(User user, WardrobeUser wardrobe, CharacterManager characters)
    {
        var isStored = false;
        characters.CharacterUpdated += _ => isStored = true;
        wardrobe.OpenFromFeed();
        wardrobe.Browse("Clothes", "Bottoms");
        wardrobe.PutOn(TROUSERS);
        SaveWithoutWaiting(user);
        user.WaitUntil(() => isStored, "the character on the server");

        Tap("Undo", () => !wardrobe.Wears(TROUSERS));
        user.Tap(Target.Named("Close"));
        user.WaitFor("Exit wardrobe");
        user.Tap("Cancel");
        Tap("Redo", () => wardrobe.Wears(TROUSERS));
        wardrobe.PutOn(SHORTS);
        user.Tap(Target.Named("Reset"));
        user.Tap("Go back to last saved outfit");
        WaitUntilAtRest(user, () => wardrobe.Wears(TROUSERS));
        Tap("Undo", () => wardrobe.Wears(SHORTS));
        Tap("Undo", () => wardrobe.Wears(TROUSERS));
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
        wardrobe.PutOn(SHORTS);
        _line.Decide = PoorLine.For("POST .*/(outfit|character)$", Fate.Late);
        user.Tap(Target.Named("Save"));
        user.Tap("Stop waiting");
        user.Tap(Target.Named("Close"));
        user.Tap("Exit");
        user.WaitForPage(PageId.UserProfile);

        user.Tap(Target.Named("Wardrobe"));
        wardrobe.WaitUntilReady();
        Expect(wardrobe.Wears(SHORTS), "the shorts that are on their way");
        _line.Decide = null;
        user.Tap(Target.Named("Close"));
        user.WaitForPage(PageId.UserProfile);
    }

    private void DressNewOneFurther(User user, WardrobeUser wardrobe, CharacterManager characters)
    {
        user.Pages!.MoveNext(new UmaAvatarArgs());
        user.Tap("New character");
        user.Tap("Choose this look");
        wardrobe.WaitUntilReady();
        SaveWithoutWaiting(user);

        wardrobe.Browse("Clothes", "Bottoms");
        WaitUntilAtRest(user, () => true);
        wardrobe.PutOn(TROUSERS);
        WaitUntilAtRest(user, () => true);
        user.Tap(Target.Named("Save"));
        user.WaitForPage(PageId.AvatarPage);

        Expect(characters.UserCharacters is [_, _], "one character more");
        var saved = user.Await(characters.FetchCharacterAsync(characters.UserCharacters![^1].Id)).Model;
        Expect(saved.Wardrobes.Exists(item => item.Id == TROUSERS), "the trousers that were put on meanwhile");
    }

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
