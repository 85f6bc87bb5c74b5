/*
 * Publishes a two-second test film and takes pictures of the description, the settings, the upload
 * and the success popup. It starts the scenario for files directly, without the recording editor
 * and its file picker, and leaves the repeated steps to PublishUser. There are no checks of
 * values: what has to hold is expressed by the waits, above all for the published video and its
 * message.
 */
using Modules.UserScenarios.Common;
using Navigation.Args;
using UIManaging.Pages.PublishPage;

namespace Kavomi.Walk;

internal sealed class PublishFileWalk : Walk
{
    protected override void Run() => VisitAs("sunny", user =>
    {
        var publish = new PublishUser(user);
        var film = PublishUser.MakeFilm(Path.Combine(DataFolder, "film.mp4"), 2);
        user.Get<IScenarioManager>().ExecuteNonLevelVideoCreationScenario(new(film, 2, false));
        user.WaitForPage(PageId.PublishGalleryVideoPage);
        user.Type("My film ");
        publish.AddHashtag("testcard");
        publish.Mention("robin");
        user.TakePicture("description");
        publish.FinishDescription();
        user.TakePicture("page");
        user.Tap("Message");
        user.TakePicture("message");
        user.Tap("Send to");
        user.Tap(Target.Of<UIManaging.Pages.SharingPage.ShareSelectionItem>().At(0));
        user.Tap(Target.Of<UIManaging.Pages.SharingPage.ShareSelectionItem>().At(1));
        user.TakePicture("share");
        publish.ChooseFriend("robin");
        user.Tap(Target.Named("Confirm"));
        publish.CloseSettings();
        user.TakePicture("page");
        user.Tap("Post");
        user.TakePicture("options");
        publish.CloseSettings();
        // The picture belongs inside the action: WaitForVideo returns only after the upload, when
        // there would be no progress left to show.
        publish.WaitForVideo(() => { user.Tap(PublishUser.PublishButton); user.Watch(0.6); user.TakePictureNow("up"); });
        user.WaitFor("Your video is live!");
        user.Watch(2);
        user.TakePictureNow("success");
        user.Tap("Send to friends");
        user.Watch(1);
        user.TakePictureNow("share");
    });
}
