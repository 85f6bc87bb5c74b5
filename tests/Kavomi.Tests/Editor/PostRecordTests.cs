/*
 * Checks pieces of the editor that follows a recording: simulated camera moves, captions, the
 * comparers that decide whether a task is fulfilled, and the redrawing of clips and thumbnails.
 * The first tests call plain functions and comparers with small values. The later ones need a
 * stepped app or an opened program, because they are about what happens while a video seeks or a
 * text is being checked. There the test holds the slow part open, acts, and then lets it finish.
 */
using Engine.Documents;
using Engine.Rendering;
using Extensions;
using Models;
using Modules.CameraCapturing;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.ClientServer.Moderation;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.StartPack.Metadata;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;
using UIManaging.Common.InputFields;
using UIManaging.Pages.PostRecordEditor;
using UIManaging.Pages.PostRecordEditor.Captions;

namespace Kavomi.Tests.Editor;

public class PostRecordTests
{
    /// <summary>
    /// A length of 0.1 s is 3 frames and 4.3 s is 129, at 30 per second. A length of 0.02 s is less
    /// than one frame and still gets one, while zero gets none.
    /// </summary>
    [Theory]
    [InlineData(0f, 0)]
    [InlineData(0.02f, 1)]
    [InlineData(0.1f, 3)]
    [InlineData(4.3f, 129)]
    public void A_simulated_camera_move_has_a_frame_for_each_thirtieth_and_ends_on_its_length(float length, int frames)
    {
        var steps = CameraAnimationSimulator.GetDeltaTimes(length).ToArray();

        Assert.Equal(frames, steps.Length);
        // The sum is checked only from two frames on, so the test demands no exact length for a
        // move shorter than a frame.
        if (frames > 1) Assert.Equal(length, steps.Sum(), tolerance: 0.0001f);
    }

    /// <summary>
    /// The hold works on one side: 47 is 2 past 45 and falls back to it, but 43 has not reached it
    /// and stays. It follows the sign, so -47 becomes -45, and 94 falls back to 90.
    /// </summary>
    [Theory]
    [InlineData(47, 45)]
    [InlineData(43, 43)]
    [InlineData(-47, -45)]
    [InlineData(94, 90)]
    public void A_caption_holds_on_to_the_angle_that_it_has_just_passed(float raw, float shown) =>
        Assert.Equal(shown, RotationAdjuster.Adjust(raw));

    /// <summary>
    /// A new colour alone counts in the full comparison and not in the one for text. An emptied
    /// caption is no change for a task either, although its text differs.
    /// </summary>
    [Theory]
    [InlineData("Hi", "#0000FF", false, true)]
    [InlineData("Hi", "#0000FF", true, false)]
    [InlineData("", "#FF0000", true, false)]
    [InlineData("Ho", "#FF0000", true, true)]
    public void A_task_counts_only_another_text_as_a_changed_caption(string text, string color, bool onlyText, bool isChanged)
    {
        var caption = new CaptionFullInfo { Id = 1, Text = "Hi", TextColorRgb = "#FF0000" };
        var ev = new Event { Caption = [caption] };
        var comparer = new CaptionStateComparer();
        comparer.EnableOnlyCompareText(onlyText);
        comparer.SaveState(ev);

        // The user's copy of a task's level has captions with ids of their own.
        (caption.Id, caption.Text, caption.TextColorRgb) = (onlyText ? -1 : 1, text, color);
        // Compares the same event object with the state saved before its caption was altered, so
        // SaveState has to come first.
        comparer.Check(ev);

        Assert.Equal(isChanged, comparer.AssetStateChanged);
    }

    /// <summary>
    /// The task starts with positions 1 and 2. With 9 and 2 the second event is unchanged, so the
    /// demand is not met. A deleted second event is not asked for, and a third one has nothing to
    /// be compared with.
    /// </summary>
    [Theory]
    [InlineData(new long[] { 9, 2 }, false)]
    [InlineData(new long[] { 9, 9 }, true)]
    [InlineData(new long[] { 9 }, true)]
    [InlineData(new long[] { 9, 9, 1 }, true)]
    public void A_task_wants_each_of_its_events_changed_that_is_still_there(long[] positions, bool isMet)
    {
        var comparer = new TaskEventSettingsComparer([new CharacterSpawnPositionStateComparer()]);
        comparer.StoreTaskSettings(LevelAt([1, 2]));

        Assert.Equal(isMet, comparer.HasAssetChangedInAllEvents(LevelAt(positions), DbModelType.CharacterSpawnPosition));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_clip_and_its_small_picture_wait_for_the_film_on_the_wall(bool goesOnToNextClip)
    {
        using var app = AppWorld.WithDocuments();
        var (target, isSeeking, camera) = (new Event(), true, new SceneObject("Camera").AddComponent<Camera>());
        var place = StandIn<ISetLocationAsset>.Create()
            .OnGet(nameof(ISetLocationAsset.Camera), () => camera).OnGet(nameof(ISetLocationAsset.IsVideoSeeking), () => isSeeking);
        var levels = StandIn<ILevelManager>.Create()
            .OnGet(nameof(ILevelManager.TargetEvent), () => target)
            .On(nameof(ILevelManager.GetActiveCamera), _ => camera)
            .On(nameof(ILevelManager.GetTargetEventSetLocationAsset), _ => place.Object);
        var rig = StandIn<ICameraSystem>.Create();
        new SelectedEventPlayer(levels.Object, rig.Object, null!, null!).DrawOnce();
        new EventThumbnailCapture(new EventThumbnailsCreatorManager(rig.Object), levels.Object).RefreshTargetEventThumbnail(null);
        // Even after many frames nothing may have happened while the video seeks: the camera is
        // still on and the camera system has not been called.
        app.Step(300);
        Assert.Equal((true, 0), (camera.Enabled, rig.Calls.Count));

        // The user moves on before the film is ready, to a clip that already has its picture.
        if (goesOnToNextClip) target = new Event { HasActualThumbnail = true };
        isSeeking = false;
        app.Step(5);

        // The camera is off in both cases once the seeking has ended. The camera system is called
        // only if the clip is still the one whose thumbnail was asked for.
        Assert.Equal((false, goesOnToNextClip), (camera.Enabled, rig.Calls.Count == 0));
    }

    [Fact]
    public void What_is_typed_while_a_caption_is_checked_is_not_taken_over_unchecked()
    {
        // Keeps the moderation of the text unanswered, so that the user can go on typing in the
        // meantime.
        var check = new TaskCompletionSource<ModeratedContentResult>();
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.ModerateTextContent), _ => check.Task));
        program.LoadCatalogue(new MetadataStartPack());
        var (levels, scene) = (StandIn<ILevelManager>.Create(), World.Current.Scenes.Load("app/scenes/post-record-editor"));
        scene.Container!.BindInstance(levels.Object);
        var canvas = SceneObject.CreateRect("Canvas").AddComponent<Canvas>();
        canvas.SceneObject.MoveTo(scene);
        var panel = World.Current.Get<DocumentStore>().GetTemplate("CaptionEditor").Copy(canvas.Transform).GetComponentInChildren<CaptionsPanel>(true)!;
        panel.StartNewCaptionCreation();
        var field = panel.GetComponentInChildren<CaptionInputField>()!;

        field.Text = "Hello";
        program.Tap("Done");
        // The check was started for "Hello", but the field now holds a longer text. Its approval
        // must not let the unchecked text through, so no caption may be added.
        field.Text = "Hello you";
        check.SetResult(ModeratedContentResult.Success(true, null));
        program.Rest(1);

        Assert.DoesNotContain(nameof(ILevelManager.AddCaption), levels.Calls);
    }

    /// <summary>
    /// Numbers the events from 1 in the order of the array, so that the same index in two levels
    /// gives events with the same sequence number.
    /// </summary>
    private static Level LevelAt(long[] positions) =>
        new() { Event = [.. positions.Select((id, index) => new Event { LevelSequence = index + 1, CharacterSpawnPositionId = id })] };
}
