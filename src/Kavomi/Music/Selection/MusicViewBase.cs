/*
 * Gives the views of the music page a common header, set-up and way back. OnInitialize activates
 * the object, lets the subclass fill itself and then builds the header from Title. Showing and
 * hiding just switch the object on and off, while Close cleans up as well.
 */
using UIManaging.Common;
using UIManaging.Common.Args.Buttons;
using UIManaging.Common.PageHeader;
using UIManaging.Localization;

namespace UIManaging.Pages.MusicSelection;

public class MusicViewModel;

/// <summary>A view with a header that lies over the gallery.</summary>
public abstract class MusicViewBase<T> : UIElementWithPlaceholder<T> where T : MusicViewModel
{
    [Expected] private PageHeaderView _pageHeaderView = null!;

    [Inject] protected MusicSelectionStateController StateController { get; private set; } = null!;
    [Inject] protected MusicGalleryLocalization Localization { get; private set; } = null!;

    protected abstract string Title { get; }

    public void Close()
    {
        HideContent();
        CleanUp();
    }

    protected abstract void OnInitialized(T model);

    /// <summary>
    /// Leaves the whole category, and does nothing in Music, which has no MoveBack. A view opened
    /// above a category needs its own override to close just itself.
    /// </summary>
    protected virtual void MoveBack() => StateController.ChangeToPreviousState();

    protected sealed override InitializationResult OnInitialize(T model, CancellationToken token)
    {
        // Lists need to know their size when they are filled.
        SceneObject.SetActive(true);
        OnInitialized(model);
        _pageHeaderView.Init(new PageHeaderArgs(Title, new ButtonArgs("", MoveBack)));
        return InitializationResult.Done;
    }

    protected override void OnShowContent() => SceneObject.SetActive(true);

    protected override void OnHideContent() => SceneObject.SetActive(false);

    /// <summary>
    /// OnInitialize may already have activated the object, so a cancelled set-up has to switch it
    /// off again.
    /// </summary>
    protected override void OnInitializationCancelled() => SceneObject.SetActive(false);

    protected override void OnCleanUp() { }
}
