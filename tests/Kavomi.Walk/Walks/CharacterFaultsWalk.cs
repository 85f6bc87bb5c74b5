using Modules.CharacterManagement;
using Navigation.Args;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>Whoever doesn't wait for a new character over a slow line goes on dressing it, and saves the same one again.</summary>
internal sealed class CharacterFaultsWalk : Walk
{
    private const long TROUSERS = 12202;

    protected override void Run()
    {
        var line = new PoorLine();
        VisitAs("sunny", user =>
        {
            var (wardrobe, characters) = (new WardrobeUser(user), user.Get<CharacterManager>());
            user.Pages!.MoveNext(new UmaAvatarArgs());
            user.Tap("New character");
            user.Tap("Choose this look");
            wardrobe.WaitUntilReady();
            line.Decide = PoorLine.For("POST .*/character$", Fate.Late);
            user.Tap(Target.Named("Save"));
            user.Tap("Stop waiting");
            line.Decide = null;

            wardrobe.Browse("Clothes", "Bottoms");
            WaitForPhotosAndClothes();
            wardrobe.PutOn(TROUSERS);
            WaitForPhotosAndClothes();
            user.Tap(Target.Named("Save"));
            user.WaitForPage(PageId.AvatarPage);

            Expect(characters.UserCharacters is [_, _], "one character more");
            var saved = user.Await(characters.FetchCharacterAsync(characters.UserCharacters![^1].Id))!;
            Expect(saved.Wardrobes.Exists(item => item.Id == TROUSERS), "the trousers that were put on meanwhile");

            void WaitForPhotosAndClothes() => user.WaitUntil(
                () => Target.All<UmaEditorPanel>().All(panel => !panel.AreItemsLocked && !panel.IsChangingAvatar), "the character at rest");
        });
    }
}
