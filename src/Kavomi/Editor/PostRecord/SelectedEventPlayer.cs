using System.Collections;
using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Modules.LevelViewPort;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>
/// Shows the selected event frozen on its first frame, and plays it once after an edit. A frozen event is not drawn
/// again.
/// </summary>
public sealed class SelectedEventPlayer(
    ILevelManager levelManager, ICameraSystem cameraSystem, ICameraTemplatesManager templatesManager, LevelViewPort viewPort)
{
    private Routine? _pausing;

    /// <summary>Another event has loaded and stands on its first frame.</summary>
    public event Action? EventShown;

    /// <summary>Another event has loaded without the path of its camera, and there is no first frame to show.</summary>
    public event Action? EventNotShown;

    public bool IsSwitchingEvents { get; private set; }

    public bool IsPlayingPreview { get; private set; }

    /// <summary>Set while a selector is open: its wheels and removals change the scene without a word.</summary>
    public bool KeepsRendering { get; set; }

    public void SwitchTo(Event ev)
    {
        (IsSwitchingEvents, IsPlayingPreview) = (true, false);
        templatesManager.ChangeTemplateAnimation(ev.GetCameraAnimationTemplateId());
        levelManager.GetActiveCamera()?.Target = null;
        levelManager.SetTargetEvent(ev, PreparePictureForTargetEvent, PlayMode.StayOnFirstFrame);
        levelManager.EditingCharacterSequenceNumber = ev.TargetCharacterSequenceNumber;
    }

    /// <summary>Plays the target event once and comes back to its first frame. Dropped while another event loads.</summary>
    public void PlayPreview(PlayMode mode)
    {
        if (IsSwitchingEvents) return;

        IsPlayingPreview = true;
        levelManager.PlayEvent(mode, levelManager.GetRequiredTargetEvent(), SetRenderTexture, () => ReturnToFirstFrame(mode));
        ResumeRendering();
    }

    public void StopPreview()
    {
        if (!IsPlayingPreview) return;

        IsPlayingPreview = false;
        levelManager.StopCurrentPlayMode();
    }

    /// <param name="mode">Tells whether the camera stands as recorded, or as its template would put it.</param>
    public void ReturnToFirstFrame(PlayMode mode)
    {
        IsPlayingPreview = false;
        SetRenderTexture();
        levelManager.Simulate(0, mode);
        DrawOnce();
    }

    /// <summary>Loads what the target event has now, and shows its first frame.</summary>
    public void Freeze(Action? onFrozen = null)
    {
        StopPreview();
        levelManager.PutEventOnFirstFrame(() =>
        {
            ReturnToFirstFrame(PlayMode.Preview);
            onFrozen?.Invoke();
        });
    }

    public void SetRenderTexture()
    {
        if (levelManager.GetActiveCamera() is not null) levelManager.ApplyRenderTextureToSetLocationCamera(viewPort.RenderTexture);
    }

    public void ResumeRendering()
    {
        _pausing?.Stop();
        levelManager.GetActiveCamera()?.Enabled = true;
    }

    public void DrawOnce()
    {
        ResumeRendering();
        if (!KeepsRendering) _pausing = RoutineSource.Instance.StartRoutine(PauseAfterNextFrame());
    }

    public void PauseRendering()
    {
        _pausing?.Stop();
        levelManager.GetActiveCamera()?.Enabled = false;
    }

    /// <summary>Forgets what was under way, when its load has failed or the editor closes.</summary>
    public void Reset()
    {
        _pausing?.Stop();
        IsSwitchingEvents = IsPlayingPreview = KeepsRendering = false;
    }

    private void PreparePictureForTargetEvent()
    {
        if (levelManager.GetCurrentCameraAnimationAsset() is null)
        {
            EventNotShown?.Invoke();
            return;
        }

        IsSwitchingEvents = false;
        var firstFrame = levelManager.GetCurrentCameraAnimationFirstFrame();
        cameraSystem.PutRigToState(firstFrame);
        levelManager.PauseEventPlayMode();
        ReturnToFirstFrame(PlayMode.Preview);
        levelManager.UnloadNotUsedByTargetEventAssets();
        templatesManager.SetStartFrameForTemplates(firstFrame);
        EventShown?.Invoke();
    }

    /// <summary>Not at the end of this frame: a preview ends there, after the frame has been drawn.</summary>
    private IEnumerator PauseAfterNextFrame()
    {
        while (levelManager.GetTargetEventSetLocationAsset() is { IsVideoSeeking: true }) yield return null;
        yield return Wait.Frames(1);
        yield return Wait.EndOfFrame;
        levelManager.GetActiveCamera()?.Enabled = false;
    }
}
