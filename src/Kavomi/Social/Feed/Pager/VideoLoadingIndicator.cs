using System.Collections;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Shows that the video on screen is still on its way, unless it comes at once.</summary>
public sealed class VideoLoadingIndicator : Component
{
    private const double PATIENCE_SECONDS = 0.4;

    [Expected] private SceneObject _progressBar = null!;

    public void Switch(bool isOn)
    {
        StopAllRoutines();
        if (isOn) StartRoutine(ShowSoon());
        else _progressBar.SetActive(false);
    }

    private IEnumerator ShowSoon()
    {
        yield return Wait.RealSeconds(PATIENCE_SECONDS);
        _progressBar.SetActive(true);
    }
}
