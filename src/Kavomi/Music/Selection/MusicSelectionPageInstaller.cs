/*
 * Registers the shared objects of the music page: four components assigned to its fields are bound
 * as instances, the rest by type. MusicViewBase and OpenMusicCategoryButton have the state
 * controller injected, and MusicSearchView the licence manager, so taking a binding away affects
 * classes that do not mention this installer.
 */
namespace UIManaging.Pages.MusicSelection;

/// <summary>What the views of the music page share. The editor around it binds the <see cref="MusicSelectionPageModel"/>.</summary>
public sealed class MusicSelectionPageInstaller : Installer
{
    [Expected] private MusicSelectionStateController _stateController = null!;
    [Expected] private MusicCueScreen _cueScreen = null!;
    [Expected] private AudioMixerScreen _mixerScreen = null!;
    [Expected] private MusicLicenseTypePanel _licenseTypePanel = null!;

    public override void InstallBindings()
    {
        Container.BindInstance(_stateController);
        Container.BindInstance(_cueScreen);
        Container.BindInstance(_mixerScreen);
        Container.BindInstance(_licenseTypePanel);
        Container.Bind<MusicPlayerController>();
        Container.Bind<SoundsFavoriteStatusCache>();
        Container.Bind<MusicDataProvider>();
        Container.Bind<MusicLicenseManager>();
        Container.Bind<MusicSelectedAmplitudeEventSignalEmitter>();
    }
}
