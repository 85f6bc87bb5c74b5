using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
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
/// Offers to go on with a video that was never saved or a message that was never sent, on the first home or feed page. Who wants to go
/// on, but comes back before the editor has opened, is asked again.
/// </summary>
public class TempLevelSaveChecker : Component
{
    private const float SNACK_BAR_SECONDS = 3;

    /// <summary>Where whoever opens the program hears of what he has left.</summary>
    public static readonly HashSet<PageId> VALID_PAGE_IDS = [PageId.HomePage, PageId.HomePageSimple, PageId.Feed, PageId.GamifiedFeed];

    [Inject] private UnfinishedVideos _unfinishedVideos = null!;
    [Inject] private UnsentVideoMessages _unsentMessages = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private ILevelService _levelService = null!;
    [Inject] private LevelSaver _levelSaver = null!;
    [Inject] private IMetadataProvider _metadata = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private UserAccountManager _userAccountManager = null!;

    /// <summary>Left without an answer, and not among the drafts yet.</summary>
    private Level? _undecided;

    /// <summary>The user goes on with it, but its editor has not opened yet.</summary>
    private Level? _awaited;

    /// <summary>Until the popup that covers the page has gone.</summary>
    private bool _isPutOff;

    /// <summary>Not while the question stands, nor after it was closed without an answer.</summary>
    private bool _mayAsk = true;

    /// <summary>A popup that covers the page would stay there, over the editor.</summary>
    private bool CanAsk =>
        VALID_PAGE_IDS.Any(_pageManager.IsCurrentPage) && UnsavedWork.Current.AllowsInterruptions && !_popupManager.IsPageCovered;

    protected override void OnStarted()
    {
        _pageManager.PageDisplayed += OnPageDisplayed;
        _popupManager.PopupHidden += OnPopupHidden;
        _userAccountManager.OnUserLoggedOut += OnUserLoggedOut;
    }

    protected override void OnDestroyed()
    {
        _userAccountManager.OnUserLoggedOut -= OnUserLoggedOut;
        _popupManager.PopupHidden -= OnPopupHidden;
        _pageManager.PageDisplayed -= OnPageDisplayed;
    }

    private void OnPageDisplayed(PageData page)
    {
        if (_undecided is not null) KeepAsDraft(_undecided);
        if (_awaited is not null) SetAsideUnlessOpened(_awaited, page.PageArgs);
        if (VALID_PAGE_IDS.Contains(page.PageId)) LookForUnfinished();
    }

    /// <summary>Where its editor could not open, the next video would take its place.</summary>
    private void SetAsideUnlessOpened(Level level, PageArgs? page)
    {
        _awaited = null;
        var opened = page is PostRecordEditorArgs editor ? editor.LevelData : (page as LevelEditorArgs)?.LevelData;
        if (opened?.DraftKey != level.DraftKey) Guarded.Run(level, _unfinishedVideos.SetAside);
    }

    private void OnPopupHidden(PopupType type)
    {
        if (_isPutOff && CanAsk) LookForUnfinished();
    }

    private void LookForUnfinished()
    {
        _isPutOff = false;
        if (!_mayAsk) return;

        if (_unfinishedVideos.Find() is not { } level)
        {
            if (_unsentMessages.Find() is { } message) _ = OfferMessageUnlessArrived(message);
        }
        else if (CanAsk)
        {
            OfferVideo(level);
        }
        else
        {
            _isPutOff = true;
            _unfinishedVideos.SetAside(level); // the user may be about to begin another one
        }
    }

    private void OfferVideo(Level level)
    {
        // Comes while the user thinks it over.
        var draft = level.Id > 0 ? _levelService.GetLevelAsync(level.Id) : null;
        Ask(
            onYes: () =>
            {
                _awaited = level;
                _scenarioManager.ExecuteLocalSavedLevelEditing(
                    level, draft is { IsCompletedSuccessfully: true } ? draft.Result.Level : null);
            },
            onNo: () =>
            {
                if (_unfinishedVideos.TryDeleteFiles()) _levelSaver.ForgetOutfits();
                Tell(level.Id > 0 ? "UNFINISHED_VIDEO_CHANGES_DELETED" : "UNFINISHED_VIDEO_DELETED");
            },
            onUndecided: () =>
            {
                if (!_unfinishedVideos.IsOwn(level)) return; // the question was closed by a logout

                _unfinishedVideos.SetAside(level);
                KeepAsDraft(level);
            });
    }

    private async Task OfferMessageUnlessArrived(Level message)
    {
        _mayAsk = false;
        if (await _unsentMessages.ForgetIfArrived(message) is not { } hasArrived) return; // the next start knows more

        _mayAsk = true;
        if (hasArrived) return;

        if (!CanAsk) _isPutOff = true;
        else if (_unfinishedVideos.IsOwn(message)) OfferMessage(message);
    }

    private void OfferMessage(Level message)
    {
        var genderId = message.GetFirstEvent()!.GetCharacters()[0].GenderId;
        Ask(
            onYes: () => _scenarioManager.ExecuteVideoMessageEditing(
                _metadata.MetadataStartPack!.GetUniverseByGenderId(genderId)!, message),
            onNo: () =>
            {
                _unsentMessages.Forget(message.Id);
                Tell("UNFINISHED_VIDEO_DELETED");
            },
            onUndecided: null);
    }

    private void Ask(Action onYes, Action onNo, Action? onUndecided)
    {
        _mayAsk = false;
        _popupManager.ShowPopup(new DialogPopupConfiguration
        {
            PopupType = PopupType.UnfinishedVideo,
            Title = Terms.Current.Get("UNFINISHED_VIDEO_TITLE"),
            Description = Terms.Current.Get("UNFINISHED_VIDEO_TEXT"),
            YesButtonText = Terms.Current.Get("UNFINISHED_VIDEO_CONTINUE"),
            NoButtonText = Terms.Current.Get("UNFINISHED_VIDEO_DELETE"),
            OnYes = onYes,
            OnNo = onNo,
            OnClose = answer =>
            {
                _mayAsk = answer is not null;
                if (answer is null) onUndecided?.Invoke();
            },
        });
    }

    private void KeepAsDraft(Level level)
    {
        _undecided = null;
        _levelSaver.SaveLevel(level.Clone(), OnKept, onFail: _ => _undecided = level);

        void OnKept(Level draft)
        {
            _unfinishedVideos.ForgetSetAside(level);
            Tell("UNFINISHED_VIDEO_KEPT");
        }
    }

    private void Tell(string text) => _snackBarHelper.ShowSuccessSnackBar(Terms.Current.Get(text), SNACK_BAR_SECONDS);

    /// <summary>The next user must not be offered what this one has recorded, but may have left something himself.</summary>
    private void OnUserLoggedOut()
    {
        (_undecided, _awaited, _mayAsk) = (null, null, true);
        Guarded.Run(_unfinishedVideos.LeaveToMaker);
        Guarded.Run(() => _unfinishedVideos.TryDeleteFiles());
    }
}
