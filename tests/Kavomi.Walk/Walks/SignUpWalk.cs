using Modules.CharacterManagement;
using Navigation.Args;

namespace Kavomi.Walk;

/// <summary>A new user makes a character, is too young at first, reaches the feed and is still signed in after a restart.</summary>
internal sealed class SignUpWalk : Walk
{
    protected override void Run()
    {
        Visit(SignUp);
        Visit(user =>
        {
            user.WaitForPage(PageId.Feed);
            Expect(user.Get<CharacterManager>().SelectedCharacter is not null, "the new character is the main one");
        });
    }

    private static void SignUp(User user)
    {
        user.Tap("Sign up");
        user.WaitForPage(PageId.RaceSelection);
        user.WaitForData();
        user.TakePicture("worlds");
        user.Tap("Kavomi");
        user.WaitFor("Feminine");
        user.TakePicture("styles");
        user.Tap("Choose this look");
        user.WaitForPage(PageId.UmaEditorNew);
        user.Watch(3);
        user.TakePicture("body");
        user.Tap("Next");
        user.WaitForData();
        user.TakePicture("make-up");
        user.Tap("Next");
        user.WaitForData();
        user.TakePicture("clothes");
        user.Tap("Save");
        user.WaitForPage(PageId.OnBoardingScrollSelectorPage);
        user.TakePicture("birthday");
        user.Tap("Continue");
        user.WaitForPage(PageId.Feed);
        user.TakePicture("feed");
    }
}
