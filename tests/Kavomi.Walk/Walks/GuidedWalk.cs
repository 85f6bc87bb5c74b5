/*
 * Goes through the guided steps as they are meant to go, from the stage through the wardrobe and
 * the cart to a take, then dresses one of three characters and does a task. Each method continues
 * on the screen where the one before it ended: DressUp ends with the tap on Buy, and Record waits
 * for what comes of it. On the way it steps back and on again, and checks that the shirt is still
 * worn in the take. All methods use _user and _editor, which Run sets first.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.UserScenarios.Common;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Pages.UmaEditorPage.Ui;
using TaskPage = Ravura.Models.ClientServer.Tasks.Page;

namespace Kavomi.Walk;

/// <summary>Sets the stage, dresses up and records, led from step to step; goes back, and comes again.</summary>
internal sealed class GuidedWalk : Walk
{
    private User _user = null!;
    private EditorUser _editor = null!;

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _editor) = (user, new EditorUser(user));
        SetStage();
        DressUp();
        Record();
        DressOneOfThree();
        _editor.Leave();
        DoTask();
    });

    private void SetStage()
    {
        _editor.BeginNewVideo();
        _user.Tap(EditorUser.Cell("Pier"));
        // The event can name the new place while its assets still load, so both are waited for
        // before the picture.
        _user.WaitUntil(() => _editor.Event.GetSetLocation().Name == "Pier" && !_editor.Levels.IsLoadingAssets(), "the pier");
        _user.Watch(1);
        _user.TakePictureNow("places");
        _editor.CloseSheet();
        _user.Locate(Target.Named("StageSound"));
        _user.Watch(1);
        _user.TakePictureNow("set-stage");
        _user.Tap(Target.Named("StageSound"));
        _user.Tap("Skip");
        // Skipping the sound must count as done too, which the tick inside its own button shows.
        _user.WaitFor(Target.Named("StepTick").Inside(Target.Named("StageSound")));
        _user.Watch(1);
        _user.TakePictureNow("stage-set");
        _editor.PassStep();
    }

    private void DressUp()
    {
        _user.Locate(Target.Named("Clothes"));
        _user.Watch(1);
        _user.TakePictureNow("dress-up");
        _user.Tap(Target.Named("Clothes"));
        _user.Tap<WardrobeUIItem>(item => item is { IsOwned: false, Entity: WardrobeShortInfo { AssetOffer: not null } });
        _user.WaitUntil(() => WearsPaidItem && !_editor.Levels.IsChangingWardrobe, "the shirt on the character");
        _user.Watch(1);
        _user.TakePictureNow("wardrobe");
        _user.Tap(Target.Named("Done"));

        _user.Locate(Target.Named("NextStep"));
        _user.Watch(1);
        _user.TakePictureNow("dressed");
        // Goes back to the stage and on again before the cart is opened, so the unpaid shirt has
        // to last through the detour.
        _user.Tap(Target.Named("StepBack"));
        _user.Locate(Target.Named("StagePlace"));
        _editor.PassStep();
        _user.Tap(Target.Named("NextStep"));
        _user.Locate(Target.Named("Buy"));
        _user.TakePictureNow("cart");
        _user.Tap(Target.Named("Buy"));
    }

    private void Record()
    {
        _user.WaitFor(Target.Named("Exit"));
        _editor.WaitUntilReady();
        // The outfit counts as saved once its Id is above 0. The steps back and on again begin
        // only after that.
        _user.WaitUntil(() => _editor.Event.GetFirstCharacterController()!.Outfit.Id > 0, "the outfit to be saved");
        _user.Watch(1);
        _user.TakePictureNow("recording");
        _user.Tap(Target.Named("PreviousStep"));
        _user.Locate(Target.Named("Clothes"));
        _editor.PassStep();
        _editor.RecordTake();
        Expect(WearsPaidItem, "the shirt in the take");
        _user.TakePictureNow("recorded");
    }

    private void DressOneOfThree()
    {
        // Two friends and the character already there make the three that are checked below.
        _editor.AddFriends(2);
        _editor.ClosePanel();
        _user.Tap(Target.Named("PreviousStep"));
        _user.Tap(Target.Named("Clothes"));
        _user.Locate(Target.Named("Done"));
        _user.Watch(1);
        // Nothing is picked in the wardrobe; the check below is about the camera after it was
        // opened and left.
        _user.Tap(Target.Named("Done"));
        _editor.PassStep();
        _editor.WaitUntilReady();
        _user.Watch(1);
        _user.TakePictureNow("three");
        var camera = _editor.Levels.GetActiveCamera()!;
        var heads = _editor.Levels.GetCurrentCharactersAssets()
            .Select(character => camera.WorldToViewport(character.LookAtBoneSceneObject!.Transform.Position).X);
        // Across the viewport, X runs from 0 at the left edge to 1 at the right. A head at 0.5 is
        // in the middle, one at 1.2 is outside, and one exactly on an edge fails as well.
        Expect(heads.All(x => x is > 0 and < 1), "all three in the picture, as before one was dressed");
    }

    /// <summary>From a template of its own, to the feed and back to where the task was taken.</summary>
    private void DoTask()
    {
        var ravura = _user.Get<IRavura>();
        // The list gives only short infos, so the full info is fetched for each task by its id.
        // Select is lazy, so the requests run while First below looks through them: if the third
        // task fits, three are made.
        var tasks = _user.Await(ravura.GetTasksAsync(null, 20, 0))
            .Models!.Select(info => _user.Await(ravura.GetTaskFullInfoAsync(info.Id)).Model!);
        // The pattern wants a template and exactly these two pages in this order. First throws if
        // no task fits.
        var task = tasks.First(task => task is { TemplateId: not null, Pages: [TaskPage.LevelEditor, TaskPage.PostRecordEditor] });
        // The task is started in the universe to which the gender of the event's first character
        // belongs.
        var universe = _user.Get<IMetadataProvider>()
            .MetadataStartPack!.GetUniverseByGenderId(_editor.Event.GetFirstCharacterController()!.Character.GenderId)!;
        _user.Get<IScenarioManager>().ExecuteTask(universe, task);

        _user.WaitFor(task.Name);
        _user.TakePicture("task");
        _user.Tap("OK");
        _editor.WaitUntilReady();
        _editor.RecordTake();
        var editing = new PostRecordUser(_user);
        editing.OpenFromRecording();
        _user.TakePictureNow("task-clip");
    }

    /// <summary>
    /// Looks at the offer and not at ownership, so it stays true after the shirt has been bought,
    /// as Record needs. There must be a character in the event.
    /// </summary>
    private bool WearsPaidItem =>
        _editor.Event.GetFirstCharacterController()!.GetUsedWardrobes().Any(item => item.AssetOffer is not null);
}
