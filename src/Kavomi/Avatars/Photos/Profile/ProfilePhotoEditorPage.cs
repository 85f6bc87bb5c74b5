/*
 * Runs the photo studio as a page: it has the photo editor build a level, then lets the presenter
 * set up the selectors, and turns a shot into a texture for the page that follows. Moving forward
 * only switches the camera off, so that coming back finds the editor ready and skips the loading.
 * The level is released by leaving, by a failed load, by destruction of the page, or by the next
 * page once the photo is saved.
 */
using Common;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.InputHandling;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.PhotoBooth.Profile;
using Modules.ProfilePhotoEditing;
using Modules.RenderingPipelineManagement;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.LevelEditor;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.ProfilePhotoEditing;

/// <summary>A studio in which the user poses the main character in a place, and takes its photo.</summary>
public sealed class ProfilePhotoEditorPage : GenericPage<ProfilePhotoEditorPageArgs>
{
    [Expected] private Button _backButton = null!;
    [Expected] private Button _takeShotButton = null!;
    [Expected] private ProfilePhotoEditorPresenter _presenter = null!;
    [Expected] private ProfilePhotoEditorAssetSelectionManager _choicePanel = null!;

    [Inject] private IProfilePhotoEditor _photoEditor = null!;
    [Inject] private ProfilePhotoEditorPageModel _pageModel = null!;
    [Inject] private IInputManager _inputManager = null!;
    [Inject] private IMetadataProvider _metadataProvider = null!;
    [Inject] private IRenderingPipelineManager _renderingPipelineManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ProfilePhotoLocalization _localization = null!;

    /// <summary>Under way until the user chooses something else or leaves.</summary>
    private readonly LatestAttempt _shot = new();

    public override PageId Id => PageId.ProfilePhotoEditor;

    protected override void OnInit(PageManager pageManager)
    {
        _backButton.OnClick += Leave;
        _takeShotButton.OnClick += () => _takeShotButton.Run(TakeShot);
        // Opening the panel means that another place or pose may follow, so a shot that still
        // waits for the last choice ends with a null photo.
        _choicePanel.Opened += _shot.Cancel;
    }

    protected override void OnDisplayStart(ProfilePhotoEditorPageArgs args)
    {
        // The args must carry a profile here; the preview page sees to it by offering its way
        // forward only when it has one.
        _pageModel.Universe = _metadataProvider.MetadataStartPack!.GetUniverseByGenderId(args.Profile!.MainCharacter.GenderId)!;
        _localUser.RefreshUserInfo();
        _inputManager.Enable(true);
        _renderingPipelineManager.SetHighQualityPipeline();
        base.OnDisplayStart(args);
        if (_photoEditor.IsReady) _photoEditor.EnableCamera(true);
        else Await(Initialize(args));
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        // A shot that is still waiting must not navigate from a page on its way out. The level
        // itself stays loaded.
        _shot.Cancel();
        _inputManager.Enable(false);
        _photoEditor.EnableCamera(false);
        if (AppSettings.UseOptimizedRenderingScale) _renderingPipelineManager.SetDefaultPipeline();
        base.OnHidingBegin(onComplete);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _photoEditor.Cleanup();
    }

    private async Task Initialize(ProfilePhotoEditorPageArgs args)
    {
        _popupManagerHelper.ShowLoadingOverlay(_localization.Loading, onCancel: Leave);
        try
        {
            await _photoEditor.InitializeAsync(args.PhotoType);
            // Comes after the editor, because the presenter reads the target event of the level
            // that InitializeAsync creates.
            if (!IsDestroyed) _presenter.Initialize(args.PhotoType);
        }
        catch (OperationCanceledException)
        {
            // The user did not want to wait.
        }
        catch (Exception exception) when (exception is IOException or TimeoutException)
        {
            Log.Warning(exception.Message);
            _snackBarHelper.ShowFailSnackBar(_localization.LoadingFailed);
            // Moving back is right only while this page shows the same args; otherwise it would
            // take the user away from some other page, so just the half-built level is released.
            if (IsShowing(args)) Leave();
            else _photoEditor.Cleanup();
        }
        finally
        {
            _popupManagerHelper.HideLoadingOverlay();
        }
    }

    /// <summary>
    /// Also the cancel action of the loading overlay: Cleanup cancels the loading, which then ends
    /// in the silent catch of Initialize.
    /// </summary>
    private void Leave()
    {
        _photoEditor.Cleanup();
        _presenter.ForgetFailures();
        Manager.MoveBack();
    }

    private async Task TakeShot()
    {
        // Kept from before the wait, so that the check below can tell whether the page still shows
        // what the shot was taken for.
        var args = OpenPageArgs;
        var photo = await _photoEditor.GetPhotoAsync(_shot.Begin());
        if (photo is null) return;
        if (!IsShowing(args))
        {
            // The texture belongs to the caller of GetPhotoAsync, and here no next page takes it
            // over.
            photo.Destroy();
            return;
        }

        Manager.MoveNext(new ProfilePhotoPostEditorArgs
        {
            Profile = args.Profile,
            PhotoType = args.PhotoType,
            OnConfirmBackPageId = args.OnConfirmBackPageId,
            Photo = photo,
        });
    }
}

/// <summary>A photo has no outfits to change and nothing to buy.</summary>
public sealed class ProfilePhotoEditorPageModel(ILevelManager levelManager) : BaseEditorPageModel(levelManager, null)
{
    public override void OnShoppingCartOpened() { }

    public override void OnShoppingCartClosed() { }
}

public sealed class ProfilePhotoEditorInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<ProfilePhotoEditor>();
        Container.Bind<ProfilePhotoEditorPageModel>().AlsoAs(typeof(BaseEditorPageModel));
        Container.Bind<VirtualCameraBasedController>().FromScene();
        Container.Bind<EditingPageLoading>().FromScene();
    }
}
