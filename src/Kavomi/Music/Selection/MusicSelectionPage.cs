/*
 * Runs the music page from opening to closing: it takes over the input, shows the gallery and
 * passes the chosen song to the editor through the page model. OnDisplayStart sets up what
 * OnHidingBegin undoes. Close, reached by the close button, a skip request or an applied song,
 * only starts the closing animation, and Hide follows when that has finished. IsOpened in the page
 * model thus stays true while the page slides away.
 */
using Modules.InputHandling;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>The sheet of sounds. It stands in an editor's scene and is shown over it, without the page manager.</summary>
public sealed class MusicSelectionPage : GenericPage<MusicSelectionPageArgs>
{
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private AnimationSequencer _animation = null!;
    [Expected] private MusicGalleryView _musicGalleryView = null!;
    [Expected] private MusicSearchHandler _musicSearchHandler = null!;
    [Expected] private MusicSelectionStateController _stateController = null!;
    [Expected] private Button _closeButton = null!;
    [Expected] private SkipMusicSelectionButton _skipButton = null!;

    [Inject] private SongSelectionController _songSelectionController = null!;
    [Inject] private MusicSelectionPageModel _pageModel = null!;
    [Inject] private IInputManager _inputManager = null!;
    [Inject] private PageManager _pageManager = null!;

    /// <summary>
    /// Whether input was enabled before the page opened; given back when it hides.
    /// </summary>
    private bool _parentPageInputEnabled;

    public override PageId Id => PageId.MusicSelection;

    protected override void OnInit(PageManager pageManager)
    {
        _stateController.Initialize();
        _musicGalleryView.Initialize();
        _closeButton.OnClick += Close;
        _pageModel.SkipRequested += Close;
    }

    protected override void OnDisplayStart(MusicSelectionPageArgs args)
    {
        // Shown without the page manager's help, the page has to initialize itself on its first
        // display.
        if (!IsInitialized) Init(_pageManager);

        base.OnDisplayStart(args);
        _songSelectionController.IsSelectionForEventRecording = args.SelectionPurpose == SelectionPurpose.ForRecordingNewEvent;
        _skipButton.SceneObject.SetActive(_pageModel.SkipAllowed);
        _canvasGroup.Interactable = true;
        _animation.PlayForwards();

        // It may be asked for again while it still slides away.
        if (!_pageModel.IsOpened)
        {
            // Reading the input state a second time would store the true set on the next line and
            // lose the editor's own value. A second subscription would handle each applied song
            // twice.
            _parentPageInputEnabled = _inputManager.Enabled;
            _inputManager.Enable(true);
            _songSelectionController.SongApplied += OnSongApplied;
            _musicGalleryView.Show();
        }

        _pageModel.OnPageOpened();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        base.OnHidingBegin(onComplete);
        _inputManager.Enable(_parentPageInputEnabled);
        _songSelectionController.SongApplied -= OnSongApplied;
        _musicGalleryView.Hide();
        // The search handler may never have been initialized during this visit.
        if (_musicSearchHandler.IsInitialized) _musicSearchHandler.CleanUp();
        _pageModel.OnPageClosed();
    }

    protected override void OnCleanUp()
    {
        // Repeated here for a page that is cleaned up without having been hidden; removing an
        // absent handler does nothing.
        _songSelectionController.SongApplied -= OnSongApplied;
        _pageModel.SkipRequested -= Close;
        _animation.Kill();
    }

    private void OnSongApplied(IPlayableMusic? song, int activationCue)
    {
        if (song is null) return;

        // The editor receives the song before it hears that the page is closing.
        _pageModel.OnSongApplied(song, activationCue);
        Close();
    }

    private void Close()
    {
        // Interactable doubles as the mark of a closing under way, so a second click or a skip
        // during the animation is ignored.
        if (!IsDisplayed || !_canvasGroup.Interactable) return;

        _pageModel.OnPageCloseRequested();
        _canvasGroup.Interactable = false;
        _animation.PlayBackwards(completeFirst: false, () => Hide());
    }
}

/// <summary>
/// Reaches the page only through the shared model, whose SkipRequested event the page answers with
/// Close.
/// </summary>
public sealed class SkipMusicSelectionButton : BaseButton
{
    [Inject] private MusicSelectionPageModel _pageModel = null!;

    protected override void OnClickHandler() => _pageModel.OnSkipRequested();
}
