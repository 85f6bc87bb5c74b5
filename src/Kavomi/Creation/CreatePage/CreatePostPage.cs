/*
 * Lets the user search and filter templates, or begin with one of the creation buttons. The search
 * text and the character count feed ShowTemplates, which gives the grid a new loader. Once the
 * grid has data the buttons expand after a short delay, and the first scroll collapses them. On
 * leaving, search and filter are stored in the page's arguments, from which OnDisplayStart
 * restores them.
 */
using Common;
using Engine.Files;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.CreatePostPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.Tasks;

/// <summary>Where a post begins: with a template of the gallery, or with one of the buttons.</summary>
public sealed class CreatePostPage : GenericPage<CreatePostPageArgs>
{
    private const int EXPANSION_DELAY_MS = 500;

    [Expected] private SearchPanelView _searchBar = null!;
    [Expected] private TemplatesGrid _templatesGrid = null!;
    [Expected] private Button _filterButton = null!;
    [Expected] private Label _filterText = null!;
    [Expected] private CreateButtonWidget _createButtonWidget = null!;

    [Inject] private PersonalTemplates _personalTemplates = null!;
    [Inject] private IRavura _ravura = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManager _popupManager = null!;

    /// <summary>
    /// Null means that templates are not filtered by their number of characters.
    /// </summary>
    private int? _charactersCount;

    public override PageId Id => PageId.CreatePost;

    public void GoBack() => Manager.MoveBack();

    protected override void OnInit(PageManager pageManager)
    {
        _searchBar.InputCompleted += _ => ShowTemplates();
        _searchBar.InputCleared += ShowTemplates;
        _filterButton.OnClick += OpenFilter;
        _templatesGrid.DataDownloaded += ExpandButtons;
    }

    protected override void OnDisplayStart(CreatePostPageArgs args)
    {
        base.OnDisplayStart(args);
        CheckVideoToFeedUnlocked();
        // On the way back a grid that still holds its templates is kept, which saves a reload.
        if (args.Backed && _templatesGrid.IsInitialized) return;

        // Null on a first visit, which gives an empty search and no filter.
        var state = args.GalleryState as TemplateGalleryState;
        // Set without notice, so that the templates load once, below, after the filter has been
        // restored too.
        _searchBar.SetTextWithoutNotify(state?.SearchQuery ?? "");
        _charactersCount = state?.CharacterCount;
        ShowTemplates();
    }

    /// <summary>The page that the user comes back to may be a new one.</summary>
    protected override void OnHidingBegin(Action? onComplete)
    {
        OpenPageArgs.GalleryState = new TemplateGalleryState(_searchBar.Text, _charactersCount);
        // The buttons are collapsed right here, so a later scroll has nothing left to do.
        _templatesGrid.Scrolled -= CollapseButtons;
        _createButtonWidget.PlayAnimation(state: false, instant: true);
        base.OnHidingBegin(onComplete);
    }

    /// <summary>Each search has its own loader, so that a late answer cannot overtake a newer one.</summary>
    private void ShowTemplates()
    {
        _filterText.Text = _charactersCount?.ToString() ?? "";
        _templatesGrid.Initialize(new TemplatesLoader(_ravura, _personalTemplates, _searchBar.Text, _charactersCount));
    }

    private async void ExpandButtons()
    {
        // Remembered so that the check after the delay can tell whether the page still shows this
        // visit.
        var args = OpenPageArgs;
        await Task.Delay(EXPANSION_DELAY_MS);
        if (!IsShowing(args)) return;

        _createButtonWidget.PlayAnimation(state: true, instant: false);
        // Data can arrive several times while the buttons are open; removing first keeps a single
        // subscription.
        _templatesGrid.Scrolled -= CollapseButtons;
        _templatesGrid.Scrolled += CollapseButtons;
    }

    private void CollapseButtons()
    {
        // One scroll is enough; the next expansion subscribes again.
        _templatesGrid.Scrolled -= CollapseButtons;
        _createButtonWidget.PlayAnimation(state: false, instant: false);
    }

    private void OpenFilter() => _popupManager.ShowPopup(new TemplateFilterPopupConfiguration(_charactersCount, result =>
    {
        // Null is a real answer here, no filter, so a closed popup needs the value CLOSED to be
        // told apart from it.
        var count = result as int?;
        // The same count again would reload the grid for nothing.
        if (count == TemplateFilterPopupConfiguration.CLOSED || count == _charactersCount) return;

        _charactersCount = count;
        ShowTemplates();
    }));

    /// <summary>
    /// Refreshes the profile at each display, updates the upload lock, and announces the unlocked
    /// feature once for each user.
    /// </summary>
    private async void CheckVideoToFeedUnlocked()
    {
        await _localUser.DownloadProfile(refreshUserInfo: true);
        // The page may have been destroyed during the download, and its widget with it.
        if (IsDestroyed) return;

        // Done before the check of the current page, so the lock is right even if the user has
        // moved on.
        _createButtonWidget.ShowUploadLock();
        if (Manager.CurrentPage != this || Manager.IsChangingPage) return; // told at the next visit, not over another page
        // The key is made for the local user, so a second account on the device gets its own
        // announcement.
        var key = _localUser.KeyOf(Constants.Features.VIDEO_TO_FEED_UNLOCKED_POPUP_DISPLAYED);
        if (Preferences.Current.Has(key) || _localUser.LevelingProgress?.AllowVideoToFeed != true) return;

        // Recorded before the popup is queued, so a further visit does not queue it again.
        Preferences.Current.Set(key, 1);
        _popupManager.PushPopupToQueue(new AlertPopupConfiguration { PopupType = PopupType.VideoToFeedUnlocked });
    }
}

/// <summary>What a visitor has looked for in the gallery.</summary>
public sealed record TemplateGalleryState(string SearchQuery, int? CharacterCount);

/// <summary>
/// Opens the page with fresh arguments, which hold no stored search or filter.
/// </summary>
public sealed class CreatePostPageButton : ButtonBase
{
    protected override void OnClick() => Manager.MoveNext(new CreatePostPageArgs());
}
