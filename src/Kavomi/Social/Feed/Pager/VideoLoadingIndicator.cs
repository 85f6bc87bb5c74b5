using System.Collections;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Shows that the video on screen is still on its way, unless it comes at once.</summary>
public sealed class VideoLoadingIndicator : Component
{
    private const double PATIENCE_SECONDS = 0.4;

    [Expected] private SceneObject _progressBar = null!;

    private bool _isOn;

    /// <summary>The videos may also come while the user is on another page; then the wait begins when he is back.</summary>
    public void Switch(bool isOn)
    {
        _isOn = isOn;
        StopAllRoutines();
        if (!isOn) _progressBar.SetActive(false);
        else if (IsActiveAndEnabled) StartRoutine(ShowSoon());
    }

    protected override void OnEnabled() => Switch(_isOn);

    private IEnumerator ShowSoon()
    {
        yield return Wait.RealSeconds(PATIENCE_SECONDS);
        _progressBar.SetActive(true);
    }
}
