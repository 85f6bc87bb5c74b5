/*
 * Plays a level as a routine: the splitter cuts off a piece, its assets are loaded, its events are
 * drawn once to warm up, and then they play one after another. PlayLevel loops over the pieces,
 * PlayLevelPiece over the events, and PlayEvent counts the frames of one. Run takes their steps
 * and checks IsOver before each, which is how a cancel or a failure halts the chain. The Preview
 * object carries the state of one run, and End is the common way out for completing, cancelling
 * and failing.
 */
using System.Collections;
using Engine.Files;
using Engine.Rendering;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players.PreviewSplitting;

namespace Modules.LevelManaging.Editing.Players;

internal sealed class LevelPlayControl(
    IEventEditor eventEditor, ILevelPreviewAssetsLoader assetsLoader, LevelPiecePlayers players, ICameraSystem cameraSystem,
    EventAssetsProvider eventAssetsProvider, IAssetManager assetManager, ReusedAssetsAlgorithm reusedAssets, PreviewSplitter splitter)
    : ILevelPlayControl
{
    private const int TIME_FOR_ASSETS_UNLOADING_MS = 1000;

    // Sums of frame times miss an event's length by a rounding error, which must not cost a frame.
    private const double TIME_TOLERANCE = 1e-4;

    /// <summary>Shares of an event's length at which it is drawn before it plays.</summary>
    private static readonly float[] WARM_UP_MOMENTS = [0, 0.5f];

    /// <summary>
    /// The run in progress, or null. End clears it, so a second cancel finds nothing to do.
    /// </summary>
    private Preview? _preview;

    public event Action? LevelPreviewStarted;

    public event Action? LevelPreviewEnded;

    public event Action? LevelPreviewCancelled;

    public event Action? LevelPreviewFailed;

    public event Action? PlayingEventSwitched;

    public event Action? LevelPiecePlayingCompleted;

    public event Action? LevelPiecePlayingCancelled;

    public event Action? NextLevelPiecePlayingStarted;

    public event Action<Camera?>? CameraChanged;

    public event Action<float>? Tick;

    public Level? TargetLevel { get; private set; }

    public Camera? CurrentCamera
    {
        get;
        private set
        {
            // Events in a row that share a camera raise CameraChanged once.
            if (ReferenceEquals(field, value)) return;

            field = value;
            CameraChanged?.Invoke(value);
        }
    }

    public void PlayLevelPreview(
        Level level, int firstEventIndex, MemoryConsumingMode memoryConsumingMode, RenderTexture? renderTexture,
        Action? onEventStarted, Action? onCompleted)
    {
        var events = level.Event.Skip(firstEventIndex).ToArray();
        // Checked before the running preview is cancelled, so a bad index leaves that one
        // untouched. With 3 events, index 2 plays the last and index 3 throws.
        if (events.Length == 0) throw new InvalidOperationException($"The level has no event at index {firstEventIndex}.");

        CancelLevelPreview();
        TargetLevel = level;
        var splitType = memoryConsumingMode == MemoryConsumingMode.SafeMemory
            ? SplitType.KeepAssetsInRamFromOneEventMax
            : SplitType.KeepAssetAsMuchAsAllowedByRam;
        _preview = new Preview(events, splitType, renderTexture, onEventStarted, onCompleted);
        RoutineSource.Instance.StartRoutine(Run(_preview));
    }

    public void CancelLevelPreview()
    {
        if (_preview is not { } preview) return;

        End(preview);
        // A preview that is still loading or warming up, or is between pieces, ends without the
        // cancelled event. End leaves IsPlaying as it was, so it can be read afterwards.
        if (!preview.IsPlaying) return;

        Resources.UnloadUnused();
        LevelPreviewCancelled?.Invoke();
    }

    /// <summary>Takes the steps of a preview until it is over. An error in any of them ends it as failed.</summary>
    private IEnumerator Run(Preview preview)
    {
        using var steps = PlayLevel(preview).GetEnumerator();
        while (!preview.IsOver && TryStep()) yield return steps.Current;

        bool TryStep()
        {
            // The try stands in a method of its own because C# does not allow yield return inside
            // a try block with a catch.
            try
            {
                return steps.MoveNext();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
                Fail(preview);
                return false;
            }
        }
    }

    private IEnumerable<Wait?> PlayLevel(Preview preview)
    {
        var remaining = preview.Events;
        while (true)
        {
            var piece = splitter.GetNextPiece(remaining, preview.SplitType).Events;
            foreach (var wait in PlayLevelPiece(preview, piece)) yield return wait;

            // Each piece must hold at least one event, or the loop would not end. Of 5 events, a
            // first piece of 2 leaves 3.
            remaining = [.. remaining.Except(piece)];
            if (remaining.Length == 0) break;

            // The players are cleaned up while their assets are still loaded. After that, what the
            // remaining events do not use can go.
            players.Clear();
            assetManager.UnloadAllExceptFor(reusedAssets.GetAlreadyLoadedAssetsUsedBy(remaining));
            LevelPiecePlayingCompleted?.Invoke();
            yield return Wait.RealSeconds(TIME_FOR_ASSETS_UNLOADING_MS.ToKilo());
        }

        // Ends the run before telling anyone, so that the callback may start a new preview without
        // this one clearing it.
        End(preview);
        preview.OnCompleted?.Invoke();
        LevelPreviewEnded?.Invoke();
    }

    private IEnumerable<Wait?> PlayLevelPiece(Preview preview, Event[] piece)
    {
        // Places stand in each other while they load, so the picture keeps what it showed until the piece plays.
        ReleaseRenderTexture();
        List<IAsset>? assets = null;
        assetsLoader.LoadAssets(piece, unloadAllNotUsedAssets: true, loaded => assets = loaded, () => Fail(preview));
        // After a failed load IsOver is set and Run takes no further step, so assets is not null
        // below.
        yield return Wait.Until(() => assets is not null || preview.IsOver);

        foreach (var wait in piece.SelectMany(PrewarmShaders)) yield return wait;

        // The warm-up made players for single events. They are replaced here by one set that the
        // whole piece shares, which lets an asset run on from event to event.
        players.Create(assets!);
        foreach (var ev in piece)
        {
            foreach (var wait in PlayEvent(preview, ev, isFirstOfPiece: ev == piece[0])) yield return wait;
        }

        preview.IsPlaying = false;
    }

    /// <summary>Draws the event, so that its first frames do not stall when it plays.</summary>
    private IEnumerable<Wait?> PrewarmShaders(Event ev)
    {
        // Keeps the warm-up frames out of the render texture.
        eventAssetsProvider.GetSetLocation(ev)?.Camera.Target = null;
        foreach (var moment in WARM_UP_MOMENTS)
        {
            foreach (var wait in BuildScene(ev)) yield return wait;

            // An event of 3000 ms is drawn at 0 and at 1.5 seconds.
            players.Simulate(ev, ev.Length.ToKilo() * moment);
            yield return null;
        }
    }

    /// <summary>Takes no frame when all assets of the event are loaded, as they are here.</summary>
    private IEnumerable<Wait?> BuildScene(Event ev)
    {
        var (isBuilt, hasEnded) = (false, false);
        // Subscribed before the call, since loading may complete within it when all assets are
        // there.
        eventEditor.EventLoadingComplete += OnEnded;
        eventEditor.SetTargetEvent(ev, () => isBuilt = true, refocusCamera: false);
        yield return Wait.Until(() => hasEnded);

        // Loading can end without the scene being built. The exception is caught in Run and ends
        // the preview as failed.
        if (!isBuilt) throw new InvalidOperationException($"The scene of event {ev.LevelSequence} could not be built.");

        void OnEnded()
        {
            eventEditor.EventLoadingComplete -= OnEnded;
            hasEnded = true;
        }
    }

    private IEnumerable<Wait?> PlayEvent(Preview preview, Event ev, bool isFirstOfPiece)
    {
        preview.IsPlaying = true;
        foreach (var wait in BuildScene(ev)) yield return wait;

        PrepareCamera(ev, preview.Target);
        // If the last event ended with TimeLeft at -0.01, the music starts 0.01 seconds further
        // in, and an event of 1000 ms then has 0.99 seconds left. A small positive rest counts as
        // 0.
        players.Play(ev, elapsed: (float)Math.Max(-preview.TimeLeft, 0));
        if (isFirstOfPiece) AnnouncePiece(preview);
        if (!preview.IsOver) PlayingEventSwitched?.Invoke();

        // What the last frame of an event lasts too long is taken from the next, so that the level keeps its length.
        preview.TimeLeft += ev.Length / 1000.0;
        while (preview.TimeLeft > TIME_TOLERANCE && !preview.IsOver)
        {
            yield return null;
            preview.TimeLeft -= Time.DeltaTime;
            Tick?.Invoke(Time.DeltaTime);
        }

        // Reached when a listener ended the preview during this step. Run takes no step after the
        // yield, so Finish is not called for the cleared players.
        if (preview.IsOver)
        {
            LevelPiecePlayingCancelled?.Invoke();
            yield return null;
        }

        // The next event is looked up in the level, not in the piece. Players left running at the
        // end of a piece are stopped by Clear.
        players.Finish(ev, TargetLevel!.GetEventBySequenceNumber(ev.LevelSequence + 1));
    }

    private void AnnouncePiece(Preview preview)
    {
        if (preview.HasStarted)
        {
            NextLevelPiecePlayingStarted?.Invoke();
            return;
        }

        // Set before the callback, so that a cancel from inside it makes End release the texture
        // and the camera.
        preview.HasStarted = true;
        preview.OnEventStarted?.Invoke();
        if (!preview.IsOver) LevelPreviewStarted?.Invoke();
    }

    private void PrepareCamera(Event ev, RenderTexture? target)
    {
        // Taken from all cameras first, so that a single one draws into the target.
        ReleaseRenderTexture();
        var setLocation = eventAssetsProvider.GetSetLocation(ev)!;
        cameraSystem.SetCameraComponents(setLocation.Camera, setLocation.RigBrain);
        setLocation.Camera.Target = target;
        // Needs the target set above. CurrentCamera follows, so listeners of CameraChanged get a
        // camera with its target and aspect ratio in place.
        setLocation.Camera.ApplyAspectRatioFromRenderTextureImmediate();
        CurrentCamera = setLocation.Camera;
        cameraSystem.EnableCameraRendering(true);
    }

    private void ReleaseRenderTexture()
    {
        foreach (var setLocation in assetManager.GetAllLoadedAssets<ISetLocationAsset>()) setLocation.Camera.Target = null;
    }

    private void Fail(Preview preview)
    {
        // The loader and Run can both report a failure, and just the first one counts. An error
        // thrown by a listener after the normal end is logged but raises no events.
        if (preview.IsOver) return;

        End(preview);
        LevelPreviewCancelled?.Invoke();
        LevelPreviewFailed?.Invoke();
    }

    private void End(Preview preview)
    {
        (preview.IsOver, _preview) = (true, null);
        assetsLoader.CancelLoadingAssets();
        players.Clear();
        // Before the first event has begun, this run has not set CurrentCamera or a target, so
        // there is nothing to give back.
        if (!preview.HasStarted) return;

        ReleaseRenderTexture();
        CurrentCamera = null;
    }

    /// <summary>One run through a level. Each has its own state, so that one that was cancelled cannot disturb the next.</summary>
    private sealed record Preview(Event[] Events, SplitType SplitType, RenderTexture? Target, Action? OnEventStarted, Action? OnCompleted)
    {
        public bool HasStarted { get; set; }

        /// <summary>False while a piece loads or warms up, and between pieces.</summary>
        public bool IsPlaying { get; set; }

        public bool IsOver { get; set; }

        /// <summary>Seconds of the playing event.</summary>
        public double TimeLeft { get; set; }
    }
}
