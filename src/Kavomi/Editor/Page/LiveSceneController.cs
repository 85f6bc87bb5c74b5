/*
 * Reacts to the level manager, the camera and the song selection while the recording editor is
 * displayed. LevelEditorPage calls Activate first, FollowSongSelection once the audio panel has
 * its song, OnEditorLoaded after loading, and Deactivate on closing. Much of the work keeps the
 * camera templates' start frame current: it is stored after loading, after each saved take and
 * after changes of place or formation, and AdjustCameraPosition compares it with the last take's
 * final frame.
 */
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.InputHandling;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.CameraManaging;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Ravura.Models.Common;
using UIManaging.Pages.MusicSelection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Keeps the live scene ready for the next take: camera, gestures, face tracking, music, and what stays in memory.</summary>
public sealed class LiveSceneController(
    LevelEditorPageModel pageModel,
    ILevelManager levelManager,
    ICameraSystem cameraSystem,
    ICameraTemplatesManager templatesManager,
    ICameraInputController cameraInput,
    IInputManager inputManager,
    SongSelectionController songSelection,
    ILevelAssetsUnCompressingService unCompressingService,
    LevelEditorPageCacheControl cacheControl)
{
    public void Activate()
    {
        levelManager.EventPreviewStarted += OnPreviewStarted;
        levelManager.EventPreviewCompleted += OnPreviewEnded;
        levelManager.PreviewCancelled += OnPreviewEnded;
        levelManager.TemplateApplyingCompleted += OnTemplateApplied;
        levelManager.EventForRecordingSetup += AdjustCameraPosition;
        levelManager.EventSaved += OnEventSaved;
        levelManager.EventDeleted += OnEventDeleted;
        levelManager.SetLocationChangeFinished += OnSetLocationChanged;
        levelManager.SpawnPositionChanged += templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates;
        levelManager.SpawnFormationChanged += OnSpawnFormationChanged;
        cameraInput.CameraModificationStarted += StopCameraAnimation;
        cameraInput.AutoActivateOnCameraSystemActivation = true;
        cameraInput.Activate(true);
        inputManager.Enable(true);
    }

    /// <summary>
    /// Also removes SongApplied and CameraUpdated, which are attached outside Activate. Removing a
    /// handler that was never attached does nothing, so this works for a page that closes before it
    /// has loaded.
    /// </summary>
    public void Deactivate()
    {
        inputManager.Enable(false);
        songSelection.SongApplied -= OnSongApplied;
        cameraSystem.CameraUpdated -= OnFirstCameraUpdate;
        cameraInput.CameraModificationStarted -= StopCameraAnimation;
        levelManager.SpawnFormationChanged -= OnSpawnFormationChanged;
        levelManager.SpawnPositionChanged -= templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates;
        levelManager.SetLocationChangeFinished -= OnSetLocationChanged;
        levelManager.EventDeleted -= OnEventDeleted;
        levelManager.EventSaved -= OnEventSaved;
        levelManager.EventForRecordingSetup -= AdjustCameraPosition;
        levelManager.TemplateApplyingCompleted -= OnTemplateApplied;
        levelManager.PreviewCancelled -= OnPreviewEnded;
        levelManager.EventPreviewCompleted -= OnPreviewEnded;
        levelManager.EventPreviewStarted -= OnPreviewStarted;
    }

    /// <summary>From now on a sound that the user applies goes into the event.</summary>
    public void FollowSongSelection() => songSelection.SongApplied += OnSongApplied;

    /// <summary>
    /// Waits for the next camera update instead of saving at once, so the start frame is taken from
    /// a camera that has been updated since loading. The handler removes itself and so runs once.
    /// </summary>
    public void OnEditorLoaded() => cameraSystem.CameraUpdated += OnFirstCameraUpdate;

    private void OnFirstCameraUpdate()
    {
        cameraSystem.CameraUpdated -= OnFirstCameraUpdate;
        templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
    }

    private void OnPreviewStarted() => FollowUser(false);

    private void OnPreviewEnded() => FollowUser(true);

    /// <summary>
    /// Input goes off for a preview and comes back whether it completes or is cancelled. Face
    /// tracking follows only if face recording is enabled, so the end of a preview does not turn it
    /// on for someone who records without it.
    /// </summary>
    private void FollowUser(bool isOn)
    {
        inputManager.Enable(isOn);
        if (levelManager.IsFaceRecordingEnabled) levelManager.SetFaceTracking(isOn);
    }

    private void OnTemplateApplied()
    {
        // The template may have replaced assets, so those the target event no longer uses go
        // before it plays again.
        levelManager.UnloadNotUsedByTargetEventAssets();
        levelManager.PlayEvent(PlayMode.PreRecording);
    }

    /// <summary>Unless the user has moved the camera, the take begins exactly where the last one ended, so that no cut shows.</summary>
    private void AdjustCameraPosition()
    {
        cameraSystem.FinishTweens(); // it may still be on its way back from the wardrobe
        if (levelManager.GetPreviousEventCameraAnimationLastFrame() is not { } lastFrame) return;
        if (templatesManager.TemplatesStartFrame is not { } startFrame) return;
        // OnEventSaved stores the last frame as the start frame, so the two match right after a
        // take. Once a new start frame has been saved with other rig or post-processing values,
        // they differ and the camera stays where it is.
        if (!lastFrame.HasEqualRigValues(startFrame) || !lastFrame.HasEqualPostProcessingValues(startFrame)) return;

        // The body animations are set to time 0 first and the camera last, so the frame it is
        // given is the one that stands.
        levelManager.Simulate(0, PlayMode.Recording, DbModelType.BodyAnimation);
        cameraSystem.Simulate(lastFrame);
    }

    private async void OnEventSaved()
    {
        // Started first and awaited last, so the camera and the songs below need not wait for the
        // bundles.
        var unCompressing = unCompressingService.UnCompressHeavyBundles(levelManager.GetRequiredTargetEvent());
        if (levelManager.GetPreviousEventCameraAnimationLastFrame() is { } lastFrame) templatesManager.SetStartFrameForTemplates(lastFrame);
        // Must precede the release, so that the songs in use are already held when the others are
        // let go.
        levelManager.PreventUnloadingUsedLicensedSongs();
        levelManager.ReleaseNotUsedLicensedSongs();
        await unCompressing;
    }

    private void OnEventDeleted()
    {
        // With no take left, the event is played again in the current mode. The unloading below
        // follows in either case.
        if (levelManager.IsLevelEmpty) levelManager.PlayEvent(levelManager.CurrentPlayMode);
        levelManager.UnloadNotUsedByTargetEventAssets();
    }

    private void OnSetLocationChanged(ISetLocationAsset setLocation)
    {
        cacheControl.TryToClearCache();
        templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
    }

    private void OnSpawnFormationChanged(long? formationId)
    {
        // Saved first, so the current template's start position is updated when the frame for the
        // new formation is already in place.
        templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
        templatesManager.UpdateStartPositionForTemplate(templatesManager.CurrentTemplateClip);
    }

    private void StopCameraAnimation() => cameraSystem.StopAnimation(returnToStartPosition: true);

    private void OnSongApplied(IPlayableMusic? song, int activationCue)
    {
        // Read now because the callback may run later, when the selection may hold another mix.
        var mix = songSelection.Mix;
        levelManager.ChangeSong(song, activationCue, _ =>
        {
            // Without a song there is nothing to mix. The release waits for this callback, so the
            // former song is let go only after the change.
            if (song is not null) mix?.ApplyTo(levelManager);
            levelManager.ReleaseNotUsedLicensedSongs();

            // The voice button shows only without music, and looks at that when the state is announced.
            if (pageModel.EditorState == LevelEditorState.Default) pageModel.ChangeState(LevelEditorState.Default);
        });
    }
}
