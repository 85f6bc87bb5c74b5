/*
 * Runs the preview of one sound at a time. A caller first names the sound with
 * PrepareMusicForPlaying and then calls PlayMusic, which takes the clip from the cache or from
 * MusicDownloadHelper and hands it to SongPlayer. PlayedMusic ties the steps together: a finished
 * download is heard only if its sound is still the one named there. When the window ends by
 * itself, OnWindowEnded stops everything and then tells the listeners.
 */
using System.Diagnostics;
using Common.Collections;
using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Downloads a sound and previews it from a cue. Keeps the last few clips for as long as its page's container lives.</summary>
public sealed class MusicPlayerController : IDisposable
{
    private const int CACHED_CLIPS = 5;

    private readonly SongPlayer _songPlayer;
    private readonly SongSelectionController _songSelectionController;
    private readonly MusicDownloadHelper _musicDownloadHelper;
    private readonly SnackBarHelper _snackBarHelper;
    private readonly MusicGalleryLocalization _localization;
    private readonly DictionaryCache<SoundKey, AudioClip> _playablesCache = new(CACHED_CLIPS);
    private readonly LatestAttempt _download = new();

    public MusicPlayerController(
        SongPlayer songPlayer, SongSelectionController songSelectionController, MusicDownloadHelper musicDownloadHelper,
        SnackBarHelper snackBarHelper, MusicGalleryLocalization localization)
    {
        (_songPlayer, _songSelectionController, _musicDownloadHelper) = (songPlayer, songSelectionController, musicDownloadHelper);
        (_snackBarHelper, _localization) = (snackBarHelper, localization);
        // Undone in Dispose, since the selection controller would otherwise go on calling this
        // object.
        _songSelectionController.SelectedSongChanged += ForgetPreviousClip;
    }

    public event Action? SongPlayingStarted;

    /// <summary>The preview has ended by itself.</summary>
    public event Action? SongPlayingStopped;

    public event Action<IPlayableMusic?>? PlayingSoundChanged;

    /// <summary>With the seconds that it took; not raised for licensed tracks.</summary>
    public event Action<IPlayableMusic, float>? MusicDownloaded;

    /// <summary>The sound that is being loaded or heard.</summary>
    public IPlayableMusic? PlayedMusic
    {
        get;
        private set
        {
            // Compares objects, not sounds, so another object for the same sound still raises the
            // event.
            if (ReferenceEquals(field, value)) return;

            field = value;
            PlayingSoundChanged?.Invoke(value);
        }
    }

    public float CurrentTime => _songPlayer.GetCurrentTime();

    /// <summary>
    /// Has to come before PlayMusic: without it a downloaded clip is cached but not played, because
    /// PlayedMusic doesn't match.
    /// </summary>
    public void PrepareMusicForPlaying(IPlayableMusic music)
    {
        if (PlayedMusic is not null) _songPlayer.Stop();
        PlayedMusic = music;
    }

    /// <param name="activationCue">In seconds.</param>
    public void PlayMusic(IPlayableMusic music, float activationCue, bool loop = false)
    {
        // The callbacks below capture these values, so they refer to the sound of this call even
        // if another has been started since.
        var (token, key, began) = (_download.Begin(), music.GetKey(), Stopwatch.GetTimestamp());

        // The licensed-music provider destroys clips that the level no longer uses.
        if (_playablesCache.TryGet(key, out var cached) && cached != null)
        {
            Play(cached, activationCue, loop);
            return;
        }

        // Clears away the entry of a destroyed clip before the new one is added under the same
        // key.
        _playablesCache.Remove(key);
        // Only a cue of exactly 0 may stream. A cue of 12.5 needs the ordinary download.
        if (activationCue == 0) _musicDownloadHelper.StreamSound(music, OnDownloaded, OnFailed, token);
        else _musicDownloadHelper.DownloadSound(music, OnDownloaded, OnFailed, token);

        void OnDownloaded(AudioClip clip)
        {
            // Kept even when the user has moved on, so that a return to this sound needs no second
            // download while the entry lasts.
            _playablesCache.Add(key, clip);
            if (key.Type != SoundType.ExternalSong) MusicDownloaded?.Invoke(music, (float)Stopwatch.GetElapsedTime(began).TotalSeconds);
            if (music.IsSameSound(PlayedMusic)) Play(clip, activationCue, loop);
        }

        void OnFailed(string? reason)
        {
            Log.Error($"Fail to play music: {music.Id}. [Reason]: {reason}");
            // The failure of a sound that is no longer wanted is logged, but must not stop the
            // current one.
            if (!music.IsSameSound(PlayedMusic)) return;

            Stop();
            _snackBarHelper.ShowFailSnackBar(_localization.PlaybackFailedMessage);
        }
    }

    public void Stop()
    {
        // Cancelled first, so that a clip still on its way doesn't start after the stop. The
        // selected sound is left alone; only the played one is cleared.
        _download.Cancel();
        PlayedMusic = null;
        _songPlayer.Stop();
        _songSelectionController.PlayedMusic = null;
    }

    /// <summary>Silences it; the played sound and a running download stay.</summary>
    public void Pause() => _songPlayer.Stop();

    public void SetVolume(float volume) => _songPlayer.SetVolume(volume);

    public void ClearCache() => _playablesCache.Clear();

    public void Dispose()
    {
        _songSelectionController.SelectedSongChanged -= ForgetPreviousClip;
        // Stop also clears the selection controller's PlayedMusic, so it runs only if a sound was
        // named here.
        if (PlayedMusic is not null) Stop();
        ClearCache();
    }

    private void Play(AudioClip clip, float activationCue, bool loop)
    {
        SongPlayingStarted?.Invoke();
        // With a cue of 30 the window runs from second 30 to 45, or to the end of a shorter clip.
        // A looping preview repeats until it is stopped and never reaches OnWindowEnded.
        _songPlayer.PlayForSeconds(clip, activationCue, OnWindowEnded, loop: loop);
    }

    private void OnWindowEnded()
    {
        // Comes before the event, so listeners already find PlayedMusic null.
        Stop();
        SongPlayingStopped?.Invoke();
    }

    private void ForgetPreviousClip(IPlayableMusic? previous, IPlayableMusic? current)
    {
        // Drops the clip of the sound that was selected until now; previewing it again loads it
        // anew.
        if (previous is not null) _playablesCache.Remove(previous.GetKey());
    }
}
