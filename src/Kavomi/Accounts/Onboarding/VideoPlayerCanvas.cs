/*
 * Opens a looping clip without starting it and lets others play, fade or hide it. Prepare comes
 * first, since it subscribes to the player's events; OnPlayerEvent then sets IsVideoReady and
 * raises VideoReady at the first frame. The event is raised once at most, so whoever subscribes
 * late must read IsVideoReady.
 */
using System.Collections;
using Engine.Files;

namespace UIManaging.Pages.OnBoardingPage;

/// <summary>The film behind the onboarding page. It outlives the entry scene.</summary>
public sealed class VideoPlayerCanvas : Component
{
    private const string CLIP = "Video/intro.mp4";

    [Expected] private MediaPlayer _videoPlayer = null!;
    [Expected] private VideoDisplay _rawImage = null!;
    [Expected] private SceneObject _loadingCircle = null!;

    private Routine? _alphaChangingRoutine;

    public event Action? VideoReady;

    public bool IsVideoReady { get; private set; }

    public void Prepare()
    {
        _videoPlayer.Events += OnPlayerEvent;
        _videoPlayer.Loop = true;
        _videoPlayer.Open(Path.Combine(ContentFolder.StreamingAssets, CLIP), MediaLocation.File, autoPlay: false);
    }

    public void Play() => _videoPlayer.Play();

    public void Pause() => _videoPlayer.Pause();

    public void SetTransparency(float alpha) => _rawImage.Color = Color.WHITE with { A = alpha };

    public void SetTransparency(float alpha, float seconds)
    {
        // Two fades at once would both write the alpha, so the old one stops first and the new one
        // starts from the value it had reached.
        _alphaChangingRoutine?.Stop();
        _alphaChangingRoutine = StartRoutine(ChangeTransparencySmoothly(alpha, seconds));
    }

    public void ShowLoadingIndicator() => _loadingCircle.SetActive(true);

    public void HideLoadingIndicator() => _loadingCircle.SetActive(false);

    protected override void OnCreated() => SceneObject.SurviveSceneLoads();

    private void OnPlayerEvent(MediaEvent next)
    {
        if (IsVideoReady || next.Type != MediaEventType.FirstFrameReady) return;

        IsVideoReady = true;
        VideoReady?.Invoke();
    }

    private IEnumerator ChangeTransparencySmoothly(float endValue, float duration)
    {
        var start = _rawImage.Color.A;
        for (var timer = 0f; timer < duration;)
        {
            yield return null;
            timer += Time.DeltaTime;
            // A fade from 0.2 to 1 in 2 seconds is at 0.2 + 0.8 * 0.25 = 0.4 after half a second.
            // The clamp makes a late last frame land on the end value.
            SetTransparency(start + (endValue - start) * Math.Clamp(timer / duration, 0f, 1f));
        }
    }
}
