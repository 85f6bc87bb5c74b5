using Navigation.Args;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>Changes the main character.</summary>
internal sealed class CharacterWalk : Walk
{
    private const long SHIRT = 11219;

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
        user.Tap("Build");
        user.TakePicture("sliders");
        user.Tap("Face");
        user.WaitForData();
        user.Watch(1);
        user.TakePicture("face");
        user.Tap("Clothes");
        user.WaitFor("Summer camp");
        user.WaitForData();
        user.Tap("Tops");
        user.WaitForData();
        user.Watch(1);
        user.TakePicture("tops");
        user.Tap<WardrobeUIItem>(item => item.Entity?.Id == SHIRT);
        user.Watch(2);
        user.TakePicture("tried-on");
        user.Tap(Target.Named("Equipped"));
        user.WaitForData();
        user.TakePicture("equipped");
        user.PressEscape();
        user.Tap(Target.Named("Save"));
        user.Watch(2);
        user.TakePicture("cart");
    }
}
