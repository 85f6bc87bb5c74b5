/*
 * Registers what the recording editor's classes receive by injection. Objects that already exist
 * in the scene are bound as instances, the rest by class. The page, the live scene controller and
 * the hints manager then meet in one page model, through whose state and events they work
 * together.
 */
using Modules.LevelViewPort;
using UIManaging.Pages.MusicSelection;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The services that live as long as the recording editor's scene.</summary>
public sealed class LevelEditorPageInstaller : Installer
{
    [Expected] private LevelEditorVisibilityChanger _visibilityChanger = null!;
    [Expected] private EditingPageLoading _loadingScreen = null!;
    [Expected] private LevelViewPort _levelViewPort = null!;
    [Expected] private AudioRecordingStateTransitionsProvider _audioTransitions = null!;
    [Expected] private ShuffleAssetTypesSettings _shuffleSettings = null!;
    [Expected] private UmaLevelEditor _dressUpView = null!;

    public override void InstallBindings()
    {
        // These come from the fields above, so each of them must be filled before the bindings are
        // installed.
        Container.BindInstance(_visibilityChanger);
        Container.BindInstance(_loadingScreen);
        Container.BindInstance(_levelViewPort);
        Container.BindInstance(_audioTransitions);
        Container.BindInstance(_shuffleSettings);
        Container.BindInstance(_dressUpView);

        // Also reachable as its base type, for classes that know only the part common to editor
        // pages.
        Container.Bind<LevelEditorPageModel>().AlsoAs(typeof(BaseEditorPageModel));
        Container.Bind<MusicSelectionPageModel>();
        Container.Bind<AssetTypeListModel>();
        Container.Bind<LevelEditorFeaturesSetup>();
        // Binds whatever types AppClasses.Of yields, so a further feature control that it finds
        // needs no line of its own here.
        foreach (var featureControl in AppClasses.Of<ILevelEditorFeatureControl>()) Container.Bind(featureControl);

        Container.Bind<EventRecordingStateController>();
        Container.Bind<EventRecordingService>();
        Container.Bind<RecordingEventSetup>();
        Container.Bind<LiveSceneController>();
        Container.Bind<CharacterSpawnController>();
        Container.Bind<CharactersUIManager>();
        Container.Bind<AudioRecordingStateController>();
        Container.Bind<CameraPermissionHandler>();
        Container.Bind<MicrophonePermissionHelper>();
        Container.Bind<StartOverMenuExitButtonClickHandler>();
        Container.Bind<DiscardingAllRecordMenuButtonClickHandler>();
        Container.Bind<LevelEditorExit>();
        Container.Bind<LevelEditorPageCacheControl>();
        // The page never calls it; it acts through its own subscriptions to popups and to the page
        // state, and would show no tips if it were left out.
        Container.Bind<LevelEditorHintsManager>();
        Container.Bind<NotOwnedWardrobesProvider>().AsInterfaces();
        Container.Bind<UmaLevelEditorPanelModel>();
        Container.Bind<ShoppingCartController>();
    }
}
