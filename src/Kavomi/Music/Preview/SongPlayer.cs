using System.Collections;
using Modules.LevelManaging.Assets;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Plays a window of a clip. All previews share its one audio source, so two never sound at once.</summary>
public sealed class SongPlayer(AudioSourceManager audioSources)
{
    public const float PREVIEW_SECONDS = 15;

    private Routine? _playingRoutine;

    private AudioSource Source => audioSources.SongPreviewAudioSource;

    /// <param name="activationCue">Where in the clip the window begins, in seconds.</param>
    /// <param name="onStop">Called when the window or the clip is over; not after <see cref="Stop"/>.</param>
    /// <param name="duration">In seconds of real time.</param>
    public void PlayForSeconds(
        AudioClip audioClip, float activationCue, Action? onStop, float duration = PREVIEW_SECONDS, bool loop = false)
    {
        Stop();
        (Source.Clip, Source.Loop) = (audioClip, loop);
        var start = Math.Clamp(activationCue, 0, audioClip.Length);
        _playingRoutine = RoutineSource.Instance.StartRoutine(PlayForTime(start, duration, onStop, loop));
    }

    public void Stop()
    {
        if (Source != null) Source.Stop();
        _playingRoutine?.Stop();
        _playingRoutine = null;
    }

    public void SetVolume(float volume) => Source.Volume = volume;

    public float GetCurrentTime() => Source.Position;

    private IEnumerator PlayForTime(float start, float duration, Action? onStop, bool loop)
    {
        do
        {
            Source.Position = start;
            Source.Play();
            var window = Wait.RealSeconds(duration);
            yield return Wait.Until(() => window.IsOver || (!loop && !Source.IsPlaying));
            Source.Stop();
        }
        while (loop);

        onStop?.Invoke();
    }
}
