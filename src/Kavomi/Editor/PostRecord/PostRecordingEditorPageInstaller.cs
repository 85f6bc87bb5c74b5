/*
 * Registers what the post-record editor is built from. The installer binds four existing objects
 * of the page and then the page's own services by type, while the binder adds thumbnail capture,
 * camera animation and the comparing of event states. Both collect some classes by interface
 * through AppClasses instead of naming them.
 */
using Modules.LevelViewPort;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.MusicSelection;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>The services that live as long as the post-record editor's scene.</summary>
public sealed class PostRecordingEditorPageInstaller : Installer
{
    [Expected] private PostRecordEditorVisibilityChanger _uiStateControl = null!;
    [Expected] private EditingPageLoading _loadingScreen = null!;
    [Expected] private LoadingOverlay _loadingOverlay = null!;
    [Expected] private LevelViewPort _levelViewPort = null!;

    public override void InstallBindings()
    {
        Container.BindInstance(_uiStateControl);
        Container.BindInstance(_loadingScreen);
        Container.BindInstance(_loadingOverlay);
        Container.BindInstance(_levelViewPort);

        // Can be asked for by its own type or as the base model.
        Container.Bind<PostRecordEditorPageModel>().AlsoAs(typeof(BaseEditorPageModel));
        Container.Bind<MusicSelectionPageModel>();
        Container.Bind<PostRecordEditorFeaturesSetup>();
        // A new feature control needs no line here as long as AppClasses finds it.
        foreach (var featureControl in AppClasses.Of<IPostRecordEditorFeatureControl>()) Container.Bind(featureControl);

        Container.Bind<SelectedEventPlayer>();
        Container.Bind<PostRecordEditorExit>();
        Container.Bind<PreviewOnlyVisit>();
        Container.Bind<ConfirmAssetChangesHandlerProvider>();
        Container.Bind<CharacterSpawnController>();
        Container.Bind<CharactersUIManager>();
        Container.Bind<PostRecordEditorPageCacheControl>();
        Container.Bind<NotOwnedWardrobesProvider>();
    }
}

internal sealed class PostRecordEditorServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<EventThumbnailCapture>();
        container.Bind<CameraAnimationGenerator>();
        container.Bind<CameraAnimationSimulator>();
        BindEventStateComparers(container);
    }

    /// <summary>A comparer holds a snapshot, so each checker gets a set of its own.</summary>
    private static void BindEventStateComparers(Container container)
    {
        container.Bind<EventSettingsStateChecker>().AsSelf().Transient();
        container.Bind<TaskEventSettingsComparer>().AsSelf().Transient();
        // Not transient, unlike its comparer: the page, the check list and the publish button have
        // to see the same IsEnabled and TaskLevel.
        container.Bind<TaskCheckListController>();
        // Were these shared, one checker storing its snapshot would overwrite the other's.
        foreach (var comparer in AppClasses.Of<IAssetStateComparer>()) container.Bind(comparer).Transient();
    }
}
