/*
 * Play modes that count the event's time and act when its length is reached: one starts over, the
 * others end. PlaybackTicker calls Tick, which adds the frame time, passes the sum to eventClock
 * and calls OnLengthReached once the sum is at least EventLength. The modes that play once wait
 * for the end of the frame and then go through OnEventDone, which stops the players and tells the
 * listeners. The template preview leaves out the recorded camera animation and drives the camera
 * system itself.
 */
using Common.TimeManaging;
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.Players.AssetPlayers;

namespace Modules.LevelManaging.Editing.Players.EventPlaying;

/// <summary>Counts the time of the event, frame by frame, up to its length.</summary>
internal abstract class TimedPlayingAlgorithm(
    IPlayersManager playersManager, EventAssetsProvider eventAssetsProvider, ITimeSourceControl eventClock)
    : EventPlayingAlgorithm(playersManager, eventAssetsProvider)
{
    /// <summary>
    /// Seconds since the last start. A pause keeps the value, because Tick returns early, so Resume
    /// goes on from there.
    /// </summary>
    private float _currentFrameTime;

    protected abstract void OnLengthReached();

    protected override void OnPlayStarted()
    {
        base.OnPlayStarted();
        // Without this reset a second play would reach its length in its first frame.
        _currentFrameTime = 0;
        eventClock.SetElapsed(0);
    }

    [Inject]
    private void Subscribe(PlaybackTicker ticker) => ticker.Ticked += Tick;

    private void Tick()
    {
        if (!IsRunning) return;

        _currentFrameTime += Time.DeltaTime;
        eventClock.SetElapsed(_currentFrameTime);
        // With a length of 2 seconds, a sum of 1.99 plays on and one of 2.01 ends the round.
        if (_currentFrameTime >= EventLength) OnLengthReached();
    }
}

internal sealed class LoopEventPreviewPlayingAlgorithm(
    IPlayersManager playersManager, EventAssetsProvider eventAssetsProvider, ITimeSourceControl eventClock)
    : TimedPlayingAlgorithm(playersManager, eventAssetsProvider, eventClock)
{
    public override PlayMode Mode => PlayMode.PreviewLoop;

    /// <summary>
    /// Starts the same players again without stopping them first, and raises EventStarted in each
    /// round. The surplus of the last frame is dropped, as the time goes back to 0.
    /// </summary>
    protected override void OnLengthReached() => Play();
}

/// <summary>Plays the event once. It ends after its last frame has been drawn.</summary>
internal abstract class EventSingleLoopPreviewAlgorithmBase(
    IPlayersManager playersManager, EventAssetsProvider eventAssetsProvider, ITimeSourceControl eventClock)
    : TimedPlayingAlgorithm(playersManager, eventAssetsProvider, eventClock)
{
    private Routine? _ending;

    /// <summary>
    /// IsRunning stays true until the routine runs, so the players are not stopped before the last
    /// frame is drawn.
    /// </summary>
    protected override void OnLengthReached() => _ending = RoutineSource.Instance.ExecuteAtEndOfFrame(OnEventDone);

    protected override void OnPlayStarted()
    {
        // The end of the play before must not end this one.
        _ending?.Stop();
        base.OnPlayStarted();
    }
}

internal sealed class PreviewPlayingAlgorithm(
    IPlayersManager playersManager, EventAssetsProvider eventAssetsProvider, ITimeSourceControl eventClock)
    : EventSingleLoopPreviewAlgorithmBase(playersManager, eventAssetsProvider, eventClock)
{
    public override PlayMode Mode => PlayMode.Preview;

    /// <summary>An event that was not recorded yet has no camera animation.</summary>
    protected override void OnCanceled() => CurrentPlayers.OfType<CameraAnimationPlayer>().FirstOrDefault()?.SetCameraOnLastPosition();
}

internal sealed class OverrideCameraAnimationByTemplateEventPreview(
    IPlayersManager playersManager, EventAssetsProvider eventAssetsProvider, ITimeSourceControl eventClock, ICameraSystem cameraSystem,
    ICameraTemplatesManager cameraTemplatesManager) : EventSingleLoopPreviewAlgorithmBase(playersManager, eventAssetsProvider, eventClock)
{
    public override PlayMode Mode => PlayMode.PreviewWithCameraTemplate;

    public override void Simulate(float time, DbModelType[] targetTypes)
    {
        // The base poses the players of this mode, among which there is no camera animation
        // player. The camera is therefore posed from the current template clip, if its type was
        // asked for.
        base.Simulate(time, targetTypes);
        if (targetTypes.Contains(DbModelType.CameraAnimation)) cameraSystem.Simulate(cameraTemplatesManager.CurrentTemplateClip, time);
    }

    /// <summary>
    /// A recorded animation would move the same camera as the template.
    /// </summary>
    protected override IEnumerable<DbModelType> GetAssetTypesToIgnore() => [DbModelType.CameraAnimation];

    protected override void OnPlayStarted()
    {
        base.OnPlayStarted();
        cameraSystem.Enable(true);
        cameraSystem.PlayTemplate(cameraTemplatesManager.CurrentTemplateClip, TemplatePlayingMode.Continuous);
    }

    protected override void OnCanceled() => cameraSystem.StopAnimation(returnToStartPosition: true);

    protected override void OnEventDone()
    {
        // Put back before the base raises EventDone, so that listeners find the camera at its
        // start position.
        cameraSystem.StopAnimation(returnToStartPosition: true);
        base.OnEventDone();
    }
}
