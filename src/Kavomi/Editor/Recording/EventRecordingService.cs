/*
 * Carries a take from its start to a saved or a discarded event. Activate comes first:
 * StartRecording does nothing until the state controller has reported that another take fits.
 * StartRecording then fixes the longest length and asks for the recorders, and OnRecordersStarted
 * lets Tick count the time. StopRecording, called from outside or by Tick at the limit, chooses
 * between EndRecording, which saves, and CancelRecording, which discards. A save that fails is
 * discarded too.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Ravura.Models.Common;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Starts, times and finishes one take.</summary>
public sealed class EventRecordingService : ITickable
{
    private readonly EventRecordingStateController _stateController;
    private readonly ILevelManager _levelManager;
    private readonly SnackBarHelper _snackBarHelper;

    /// <summary>
    /// Fixed when the take starts and not worked out again while it runs.
    /// </summary>
    private long _maxRecordingDurationMs;
    private float _recordedDuration;

    /// <summary>The scene of the take has loaded, and its recorders run.</summary>
    private bool _isRunning;

    public EventRecordingService(EventRecordingStateController stateController, ILevelManager levelManager, SnackBarHelper snackBarHelper)
    {
        (_stateController, _levelManager, _snackBarHelper) = (stateController, levelManager, snackBarHelper);
        stateController.StateUpdated += isAllowed => IsRecordingAllowed = isAllowed;
    }

    public event Action? RecordingStarted;

    public event Action? RecordingEnded;

    public event Action? RecordingCancelled;

    /// <summary>With the seconds recorded so far.</summary>
    public event Action<float>? RecordTick;

    public bool IsRecording { get; private set; }

    /// <summary>Another take fits into the level.</summary>
    public bool IsRecordingAllowed { get; private set; }

    public bool IsSavingLastRecording { get; private set; }

    public void Activate()
    {
        _levelManager.RecordingStarted += OnRecordersStarted;
        _stateController.StartListenEvents();
        // Asked for once by hand, so that IsRecordingAllowed is right before the first event
        // arrives.
        _stateController.UpdateState();
    }

    public void Deactivate()
    {
        _stateController.StopListenEvents();
        _levelManager.RecordingStarted -= OnRecordersStarted;
    }

    public void StartRecording()
    {
        if (IsRecording || !IsRecordingAllowed) return;

        var song = _levelManager.IsSongSelected ? _levelManager.GetCurrentAudioAsset() : null;
        if (song is not null && !_levelManager.CanUseForRecording(song.MusicModel, out var reason))
        {
            _snackBarHelper.ShowFailSnackBar(reason ?? "");
            return;
        }

        _maxRecordingDurationMs = GetMaxRecordingLength(song);
        _recordedDuration = 0;
        (IsRecording, _isRunning) = (true, false);
        // Called after the fields are reset, so a RecordingStarted raised within this call is not
        // undone by the reset.
        _levelManager.StartRecordingEvent();
        RecordingStarted?.Invoke();
    }

    /// <summary>Keeps the take when it is long enough.</summary>
    public void StopRecording()
    {
        // The take must be longer than the minimum; one of exactly that length is cancelled.
        // Without a running take both ways do nothing.
        if (_recordedDuration.ToMilliseconds() > _levelManager.MinEventDurationMs) EndRecording();
        else CancelRecording();
    }

    public void EndRecording()
    {
        if (!IsRecording) return;

        IsRecording = false;
        // SaveTake returns at its first wait, so RecordingEnded can be raised while the save still
        // runs; IsSavingLastRecording tells when it is over.
        SaveTake();
        RecordingEnded?.Invoke();
    }

    public void CancelRecording()
    {
        if (!IsRecording) return;

        IsRecording = false;
        DiscardTake();
    }

    /// <summary>The milliseconds that are left of the level and, when there is one, of the song.</summary>
    public long GetMaxRecordingLength(IAudioAsset? songAsset)
    {
        // With 60 seconds allowed and 50 used, 10000 ms are left. A song allowance of 15 seconds
        // leaves that as it is, one of 4 seconds cuts it to 4000.
        var left = _levelManager.MaxLevelDurationSec.ToMilliseconds() - _levelManager.LevelDurationSeconds.ToMilliseconds();
        if (songAsset is null) return left;

        // A licensed song is limited by what the level manager still allows for its id, another
        // one by its whole length.
        var allowance = songAsset.MusicModel.IsLicensed()
            ? _levelManager.GetAllowedDurationForNextRecordingInSec(songAsset.Id)
            : songAsset.TotalLength;
        return Math.Min(left, allowance.ToMilliseconds());
    }

    public void Tick()
    {
        // Time spent loading the scene does not count towards the take.
        if (!IsRecording || !_isRunning) return;

        _recordedDuration += Time.DeltaTime;
        // At the limit the take goes through StopRecording, so it is still discarded if the limit
        // is not above the minimum. No RecordTick is raised for that last step.
        if (_recordedDuration.ToMilliseconds() >= _maxRecordingDurationMs) StopRecording();
        else RecordTick?.Invoke(_recordedDuration);
    }

    private void OnRecordersStarted() => _isRunning = true;

    private async void SaveTake()
    {
        IsSavingLastRecording = true;
        try
        {
            await _levelManager.StopRecordingEventAsync();
            _levelManager.SaveRecordedEvent();
        }
        catch
        {
            // Listeners hear RecordingCancelled here although RecordingEnded may already have been
            // raised. The rethrow then skips the return to the live scene below.
            DiscardTake();
            throw;
        }
        finally
        {
            IsSavingLastRecording = false;
        }

        RemoveTempThumbnailsForEvent(_levelManager.GetRequiredTargetEvent());
        // The play mode in force is stopped before the target event is played again as the live
        // scene.
        _levelManager.StopCurrentPlayMode();
        _levelManager.PlayEvent(PlayMode.PreRecording, _levelManager.GetRequiredTargetEvent());
    }

    private void DiscardTake()
    {
        _levelManager.CancelRecordingEvent();
        RecordingCancelled?.Invoke();
    }

    private static void RemoveTempThumbnailsForEvent(Event ev)
    {
        if (ev.Files is null) return;

        var thumbnails = ev.Files.Where(file => file.FileType == FileType.Thumbnail && File.Exists(file.FilePath));
        foreach (var thumbnail in thumbnails) File.Delete(thumbnail.FilePath);
        // The whole list is emptied, not just the thumbnails; files of other types stay on disk.
        ev.Files.Clear();
    }
}
