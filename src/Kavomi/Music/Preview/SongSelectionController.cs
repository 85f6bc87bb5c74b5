using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.Common;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.MusicSelection;

/// <param name="song">Null takes the sound away.</param>
/// <param name="activationCue">In milliseconds.</param>
public delegate void SongSelected(IPlayableMusic? song, int activationCue);

/// <summary>Remembers which sound is selected and which is previewed, and applies one when the rules for licensed music allow it.</summary>
public sealed class SongSelectionController(ILevelEditor levelEditor, SnackBarHelper snackBarHelper) : IUserDataOwner
{
    private IPlayableMusic? _playedMusic;
    private IPlayableMusic? _selectedSong;

    /// <summary>With the previous and the current sound.</summary>
    public event Action<IPlayableMusic?, IPlayableMusic?>? PlayedSongChanged;

    /// <summary>With the previous and the current sound.</summary>
    public event Action<IPlayableMusic?, IPlayableMusic?>? SelectedSongChanged;

    public event SongSelected? SongApplied;

    /// <summary>True when a sound is for the next take, false when it replaces that of the target event.</summary>
    public bool IsSelectionForEventRecording { get; set; }

    /// <summary>To be given to the take together with the selected sound; null leaves the usual volumes.</summary>
    public SoundMix? Mix { get; set; }

    public IPlayableMusic? PlayedMusic
    {
        get => _playedMusic;
        set
        {
            if (value.IsSameSound(_playedMusic)) return;

            (var previous, _playedMusic) = (_playedMusic, value);
            PlayedSongChanged?.Invoke(previous, value);
        }
    }

    public IPlayableMusic? SelectedSong
    {
        get => _selectedSong;
        set
        {
            if (value?.GetKey() == _selectedSong?.GetKey()) return;

            (var previous, _selectedSong, Mix) = (_selectedSong, value, null);
            SelectedSongChanged?.Invoke(previous, value);
        }
    }

    public void ApplySong(IPlayableMusic? song, int activationCue, bool ignoreMusicUsageError = false)
    {
        if (song is not null && !CanUse(song, activationCue, ignoreMusicUsageError, out var reason))
        {
            snackBarHelper.ShowFailSnackBar(reason ?? "");
            return;
        }

        SongApplied?.Invoke(song, activationCue);
        Mix = null;
        if (song is null) Reset();
    }

    public void Reset() => (SelectedSong, PlayedMusic) = (null, null);

    public void ClearUserData() => Reset();

    private bool CanUse(IPlayableMusic song, int activationCue, bool ignoreMusicUsageError, out string? reason)
    {
        if (!IsSelectionForEventRecording) return levelEditor.CanUseForReplacing(song, activationCue, out reason);

        reason = null;
        return ignoreMusicUsageError || levelEditor.CanUseForRecording(song, out reason);
    }
}
