using Navigation.Args;

namespace Navigation.Core;

/// <summary>A page that is opened with arguments of its own kind.</summary>
public abstract class GenericPage<TArgs> : Page where TArgs : PageArgs
{
    private Action? _onOpened;
    private Action? _onOpeningCanceled;

    protected TArgs OpenPageArgs { get; private set; } = null!;

    protected virtual TArgs BackToPageArgs => OpenPageArgs;

    /// <summary>The page that arguments for this one name.</summary>
    protected virtual PageId ArgsTarget => Id;

    public override bool CheckArgs(PageArgs? pageArgs) => pageArgs is TArgs args && args.TargetPage == ArgsTarget;

    /// <summary>How far the page is scrolled. Its arguments know it when the user comes back.</summary>
    protected virtual float Place => 0;

    /// <summary>A way out depends on nothing that can fail: without its latest state the page comes back as it was opened.</summary>
    public sealed override PageArgs GetBackToPageArgs()
    {
        try
        {
            var args = BackToPageArgs;
            args.Place = Place;
            return args;
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            return OpenPageArgs;
        }
    }

    protected override void OnInit(PageManager pageManager) { }

    protected override void OnDisplayStart(PageArgs? pageArgs, Action onDisplayed, Action onLoadingCanceled)
    {
        (OpenPageArgs, _onOpened, _onOpeningCanceled) = ((TArgs)pageArgs!, onDisplayed, onLoadingCanceled);
        SceneObject.SetActive(true);
        OnDisplayStart(OpenPageArgs);
    }

    /// <summary>Fills the page. One that loads first reports itself opened, or cancelled, when it knows.</summary>
    protected virtual void OnDisplayStart(TArgs args) => OnPageOpened();

    protected override void OnHidingBegin(Action? onComplete)
    {
        SceneObject.SetActive(false);
        onComplete?.Invoke();
    }

    /// <summary>
    /// Whether the page is still open for what was asked under these arguments. An answer that only fills the page is dropped when not.
    /// </summary>
    protected bool IsShowing(TArgs args) => !IsDestroyed && IsDisplayed && OpenPageArgs == args;

    /// <summary>For a page that must wait for something before it is filled. When that breaks off, the user is led back.</summary>
    protected async void Await(Task filling)
    {
        var args = OpenPageArgs;
        try
        {
            await filling;
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            if (IsShowing(args)) Manager.GiveUp(this);
        }
    }

    protected void OnPageOpened() => _onOpened?.Invoke();

    protected void OnPageOpeningCanceled() => _onOpeningCanceled?.Invoke();
}
