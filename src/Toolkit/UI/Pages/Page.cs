using Navigation.Args;

namespace Navigation.Core;

/// <summary>A screen of the program. The page manager makes it ready, shows and hides it.</summary>
public abstract class Page : Component
{
    private bool _isWired;

    public abstract PageId Id { get; }

    public PageManager Manager { get; private set; } = null!;

    public bool IsInitialized { get; private set; }

    public bool IsDisplayed { get; private set; }

    /// <summary>While it does, <see cref="UnsavedWork"/> keeps off what would cover the page or lead away from it.</summary>
    public virtual bool HoldsUnsavedWork => false;

    /// <summary>Whether unsaved work is there again when the user comes back, so that he may go elsewhere without a question.</summary>
    public virtual bool KeepsWorkForReturn => false;

    /// <summary>While it does, only advice about what the user is just doing may lie over the page.</summary>
    public virtual bool KeepsScreenFree => false;

    /// <summary>Called again when the page is wanted before its scene was unloaded; its buttons are wired already then.</summary>
    public void Init(PageManager pageManager)
    {
        Manager = pageManager;
        IsInitialized = true;
        if (_isWired) return;

        _isWired = true;
        OnInit(pageManager);
    }

    /// <summary>Shows the page if it takes these arguments, and calls one of the two back, once.</summary>
    public void Display(PageArgs? pageArgs, Action onDisplayed, Action onLoadingCanceled)
    {
        if (!CheckArgs(pageArgs)) return;

        IsDisplayed = true;
        OnDisplayStart(pageArgs, onDisplayed, onLoadingCanceled);
    }

    /// <summary>Whatever breaks off meanwhile, the page goes.</summary>
    public void Hide(Action? onHidden = null)
    {
        IsDisplayed = false;
        try
        {
            OnHidingBegin(onHidden);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            SceneObject.SetActive(false);
        }
    }

    public void CleanUp()
    {
        OnCleanUp();
        IsInitialized = false;
    }

    public abstract bool CheckArgs(PageArgs? pageArgs);

    /// <summary>What to reopen the page with when the user comes back to it.</summary>
    public abstract PageArgs? GetBackToPageArgs();

    protected abstract void OnInit(PageManager pageManager);

    protected abstract void OnDisplayStart(PageArgs? pageArgs, Action onDisplayed, Action onLoadingCanceled);

    protected abstract void OnHidingBegin(Action? onComplete);

    protected virtual void OnCleanUp() { }

    protected override void OnDestroyed()
    {
        if (IsInitialized) CleanUp();
    }
}
