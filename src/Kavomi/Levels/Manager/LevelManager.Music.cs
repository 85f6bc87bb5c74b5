/*
 * Puts the song, volume and licence questions of the target event to music, where the rules live.
 * Volumes are read from the event's own controllers, so without a target event the properties fall
 * back to fixed values.
 */
using Extensions;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Music and volumes of the target event.
internal sealed partial class LevelManager
{
    public event Action? SongChanged;

    public bool IsChangingSong => music.IsChanging;

    public bool IsSongSelected => music.Controller is not null;

    public int MusicVolume => music.Controller?.LevelSoundVolume ?? 0;

    public int VoiceVolume => music.VoiceVolume;

    /// <summary>
    /// Without a music controller this gives 1, whereas MusicVolume gives 0, so the two can't stand
    /// in for each other when no song is set.
    /// </summary>
    public float GetMusicVolume() => music.Controller?.LevelSoundVolume.ToHecto() ?? 1;

    public void SetMusicVolume(int volume) => music.SetVolume(volume);

    public void SetVoiceVolume(int volume) => music.SetVoiceVolume(volume);

    public int GetMusicActivationCue() => music.GetActivationCue();

    public void ChangeSong(IPlayableMusic? song, int activationCue = 0, Action<IAsset?>? onCompleted = null) =>
        music.ChangeSong(song, activationCue, onCompleted);

    /// <summary>
    /// Throws InvalidOperationException when the licence rules refuse the song, so ask
    /// CanUseForReplacing with the same cue beforehand.
    /// </summary>
    public void ApplySongStartingFromTargetEvent(IPlayableMusic? playableMusic, int activationCue, Action? onApplied, int? volume) =>
        music.ApplyFromTargetEventOn(playableMusic, activationCue, onApplied, volume);

    public bool CanUseForRecording(IPlayableMusic song, out string? reason) => music.CanUseForRecording(song, out reason);

    public float GetAllowedDurationForNextRecordingInSec(long externalSongId) => music.GetAllowedSecondsForNextRecording(externalSongId);

    public bool CanUseForReplacing(IPlayableMusic song, int activationCue, out string? reason) =>
        music.CanUseForReplacing(song, activationCue, out reason);

    public void PreventUnloadingUsedLicensedSongs() => music.KeepUsedLicensedSongs();

    /// <summary>
    /// Goes by the songs in use at the moment of the call, so make the change to the level first.
    /// </summary>
    public void ReleaseNotUsedLicensedSongs() => music.ReleaseUnusedLicensedSongs();
}
