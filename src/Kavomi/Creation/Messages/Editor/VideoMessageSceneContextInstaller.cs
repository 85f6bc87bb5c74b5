using Modules.LevelViewPort;
using UIManaging.Pages.LevelEditor;

namespace UIManaging.Pages.VideoMessage;

/// <summary>The services that live as long as the video-message editor's scene.</summary>
public sealed class VideoMessageSceneContextInstaller : Installer
{
    [Expected] private LevelViewPort _levelViewPort = null!;
    [Expected] private EditingPageLoading _loadingScreen = null!;

    public override void InstallBindings()
    {
        Container.BindInstance(_levelViewPort);
        Container.BindInstance(_loadingScreen);
    }
}
