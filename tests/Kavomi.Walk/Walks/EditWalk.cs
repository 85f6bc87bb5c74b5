using Extensions;
using Models;
using Navigation.Args;

namespace Kavomi.Walk;

internal sealed class EditWalk : Walk
{
    protected override void Run() => VisitAs("sunny", user =>
    {
        var (recording, editor) = (new EditorUser(user), new PostRecordUser(user));
        recording.Open();
        for (var take = 0; take < 2; take++) recording.RecordTake();
        editor.OpenFromRecording();
        user.TakePictureNow("timeline");
        editor.Select(2);
        user.Tap("Preview");
        user.WaitFor("Stop");
        user.Watch(0.4);
        user.TakePictureNow("preview");
        editor.WaitUntilReady();
        editor.Choose("Place", EditorUser.Cell(item => item.DisplayName == "Pier"), ev => ev.GetSetLocation().Name == "Pier");
        user.TakePictureNow("after");
        user.Tap(Target.Named("Back"));
        user.TakePicture("leave");
    });
}
