namespace UIManaging.Pages.Feed.Core;

/// <summary>Shows that the video on screen is still on its way.</summary>
public sealed class VideoLoadingIndicator : Component
{
    [Expected] private SceneObject _progressBar = null!;

    public void Switch(bool isOn) => _progressBar.SetActive(isOn);
}
