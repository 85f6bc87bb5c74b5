using Navigation.Args;

namespace Kavomi.Walk;

/// <summary>Changes the main character.</summary>
internal sealed class CharacterWalk : Walk
{
    protected override void Run() => VisitAs("sunny", Change);

    private static void Change(User user)
    {
        user.Tap("Me");
        user.WaitFor("Edit profile");
        user.WaitForData();
        user.TakePicture("profile");
        user.Tap(Target.Named("Characters"));
        user.WaitForPage(PageId.AvatarPage);
        user.WaitForData();
        user.TakePicture("characters");
        user.Tap(Target.Named("CharacterTile").At(0));
        user.WaitForData();
        user.TakePicture("carousel");
        user.Tap("Edit");
        user.WaitForPage(PageId.UmaEditorNew);
        user.Watch(3);
        user.TakePicture("editor");
    }
}
