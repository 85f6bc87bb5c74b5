using Common;
using Common.RavuraAdapter;
using Models;
using Modules.LocalStorage;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace Modules.TempSaves.Manager;

/// <summary>
/// Offers to go on with a video whose editing ended without a save, on the first home or feed page. Who wants to go on, but comes back
/// before the editor has opened, is asked again.
/// </summary>
public class TempLevelSaveChecker : Component
{
    private const float SNACK_BAR_SECONDS = 3;

    private static readonly HashSet<PageId> VALID_PAGE_IDS = [PageId.HomePage, PageId.HomePageSimple, PageId.Feed, PageId.GamifiedFeed];

    [Inject] private TempFileManager _tempFileManager = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private ILevelService _levelService = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private UserAccountManager _userAccountManager = null!;

    private Level? _serverLevel;

    /// <summary>Not while the question stands, nor after it was closed without an answer.</summary>
    private bool _mayAsk = true;

    protected override void OnStarted()
    {
        _pageManager.PageDisplayed += OnPageDisplayed;
        _userAccountManager.OnUserLoggedOut += OnUserLoggedOut;
    }

    protected override void OnDestroyed()
    {
        _userAccountManager.OnUserLoggedOut -= OnUserLoggedOut;
        _pageManager.PageDisplayed -= OnPageDisplayed;
    }

    private void OnPageDisplayed(PageData page)
    {
        if (!_mayAsk || !VALID_PAGE_IDS.Contains(page.PageId)) return;
        if (_tempFileManager.GetData<Level>(Constants.FileDefaultPaths.LEVEL_TEMP_PATH) is not { } level) return;

        (_mayAsk, _serverLevel) = (false, null);
        if (level.Id > 0) DownloadServerLevel(level.Id);
        _popupManager.ShowPopup(new DialogPopupConfiguration
        {
            PopupType = PopupType.UnfinishedVideo,
            Title = Terms.Current.Get("UNFINISHED_VIDEO_TITLE"),
            Description = Terms.Current.Get("UNFINISHED_VIDEO_TEXT"),
            YesButtonText = Terms.Current.Get("UNFINISHED_VIDEO_CONTINUE"),
            NoButtonText = Terms.Current.Get("UNFINISHED_VIDEO_DELETE"),
            OnYes = () => _scenarioManager.ExecuteLocalSavedLevelEditing(level, _serverLevel),
            OnNo = OnDeclined,
            OnClose = answer => _mayAsk = answer is not null,
        });
    }

    private async void DownloadServerLevel(long id)
    {
        var result = await _levelService.GetLevelAsync(id);
        if (result.IsSuccess) _serverLevel = result.Level;
    }

    private void OnDeclined()
    {
        DeleteLevel();
        _snackBarHelper.ShowSuccessSnackBar(Terms.Current.Get("UNFINISHED_VIDEO_DELETED"), SNACK_BAR_SECONDS);
    }

    /// <summary>The next user must not be offered what this one has recorded.</summary>
    private void OnUserLoggedOut() => Guarded.Run(DeleteLevel);

    private void DeleteLevel()
    {
        LocalStorageManager.DeleteFiles();
        _tempFileManager.RemoveTempFile(Constants.FileDefaultPaths.LEVEL_TEMP_PATH);
    }
}
