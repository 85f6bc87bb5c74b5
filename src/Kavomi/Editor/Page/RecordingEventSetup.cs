/*
 * Brings the level manager and the camera to the point where a take can begin. The first event
 * comes from a draft or from a template; a later one comes from a draft, a template or the last
 * event, tried in that order. Each path ends in a callback that runs once the event is loaded or
 * the template applied, and those callbacks read the arguments kept in _args. Cancel drops the
 * wait for the first template.
 */
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Navigation.Args;
using UIManaging.Common.InputFields;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Makes ready the event that is recorded first in a visit of the editor.</summary>
public sealed class RecordingEventSetup(ILevelManager levelManager, ICameraSystem cameraSystem, ICameraTemplatesManager templatesManager)
{
    private const int DEFAULT_VOLUME = 99;

    private LevelEditorArgs _args = null!;

    public void SetupFirstEvent(LevelEditorArgs args)
    {
        _args = args;
        levelManager.GetRequiredLevel().SchoolTaskId = args.TaskId;
        if (args.DraftEventData.Event is { } draft)
        {
            levelManager.SetTargetEvent(draft, OnDraftEventLoaded, PlayMode.PreRecording);
        }
        else
        {
            // The subscription comes before the template is applied, so that a completion raised
            // within the call is not missed.
            levelManager.TemplateApplyingCompleted += OnFirstTemplateApplied;
            ApplyTemplate();
        }

        if (args.TemplateHashtagInfo is { } hashtag)
            levelManager.GetRequiredLevel().Description = RichInputFieldUtils.GetHashtagBindingData(hashtag).RichText + " ";
    }

    public void SetupNextEvent(LevelEditorArgs args)
    {
        _args = args;
        var target = args.DraftEventData.Event ?? levelManager.GetLastEvent()!;
        // The mode follows the target event: one with a voice track is recorded as a story, one
        // without as lip sync.
        levelManager.ChangeRecordingMode(target.HasVoiceTrack() ? RecordingMode.Story : RecordingMode.LipSync);

        if (args.DraftEventData.Event is not null) levelManager.PlayEvent(PlayMode.PreRecording, target, OnDraftEventLoaded);
        else if (args.Template is not null) ApplyTemplate();
        else levelManager.PlayEvent(PlayMode.PreRecording, target, OnLastEventLoaded);
    }

    public void Cancel() => levelManager.TemplateApplyingCompleted -= OnFirstTemplateApplied;

    /// <summary>
    /// SetupNextEvent comes here only with a template; SetupFirstEvent expects one in arguments
    /// that hold no draft.
    /// </summary>
    private void ApplyTemplate() =>
        levelManager.CreateFreshEventBasedOnTemplate(new ApplyingTemplateArgs(_args.Template!, _args.ReplaceCharactersData ?? []));

    private void OnFirstTemplateApplied()
    {
        // Unsubscribes first, so that templates applied later leave the volumes and the camera as
        // the user has set them.
        Cancel();
        if (!_args.LinkTemplateToEvent) levelManager.UnlinkEventFromTemplate();
        levelManager.SetMusicVolume(DEFAULT_VOLUME);
        levelManager.SetVoiceVolume(DEFAULT_VOLUME);

        var camera = levelManager.GetRequiredTargetEvent().GetCameraController()!;
        cameraSystem.SetLookAt(true);
        camera.SetLookAt(true);
        cameraSystem.SetFollow(true);
        camera.FollowAll = true;
    }

    private void OnDraftEventLoaded()
    {
        // The start frame goes in before the clip is simulated at time 0. A draft without a camera
        // position leaves the start frame alone.
        if (_args.DraftEventData.CameraPosition is { } position) templatesManager.SetStartFrameForTemplates(position);
        cameraSystem.Simulate(templatesManager.CurrentTemplateClip, 0);
    }

    /// <summary>The next take goes on where the last one ended.</summary>
    private void OnLastEventLoaded()
    {
        levelManager.PutCameraOnLastCameraAnimationFrame();
        cameraSystem.Simulate(templatesManager.CurrentTemplateClip, 0);
        levelManager.PrepareNewEventBasedOnTarget();
        // The target is asked for again after the preparation, instead of reusing the event that
        // was loaded before it.
        levelManager.PlayEvent(PlayMode.PreRecording, levelManager.GetRequiredTargetEvent());
    }
}
