/*
 * Runs views through two nested cycles: set-up and release by Initialize and CleanUp, and within
 * that showing and hiding by Show and Hide. Subclasses fill in the hooks, which run before the
 * matching flag changes, so a hook still sees the old IsInitialized or IsDisplayed. Misuse checks
 * the order of set-up and release for both view classes and for the contextless panel. The view
 * without a model is looser about Show and Hide than the one with a model.
 */
namespace UIManaging.Common;

/// <summary>Shows a model until it is cleaned up, and can be shown and hidden meanwhile.</summary>
public abstract class BaseContextView<TModel> : Component, IContextInitializable<TModel>, IDisplayable
{
    public TModel? ContextData { get; private set; }

    public bool IsInitialized { get; private set; }

    public bool IsDisplayed { get; private set; }

    public void Initialize(TModel model)
    {
        if (!Misuse.AllowsSetUp(this, IsInitialized)) return;

        // Stored before the hooks, since both OnActivated and OnInitialized may read it.
        ContextData = model;
        OnActivated();
        OnInitialized();
        IsInitialized = true;
    }

    public void CleanUp()
    {
        if (!Misuse.AllowsCleanUp(this, IsInitialized)) return;

        // Deactivation comes first, mirroring set-up, where activation precedes OnInitialized; the
        // model is cleared only after both hooks have used it.
        OnDeactivated();
        BeforeCleanUp();
        IsInitialized = false;
        ContextData = default;
    }

    public void Show()
    {
        // A repeated Show is ignored, so OnShow runs once until Hide has lowered IsDisplayed.
        if (!IsInitialized || IsDisplayed) return;

        SceneObject.SetActive(true);
        OnShow();
        IsDisplayed = true;
    }

    public void Hide()
    {
        if (!IsInitialized || !IsDisplayed) return;

        SceneObject.SetActive(false);
        OnHide();
        IsDisplayed = false;
    }

    /// <summary>Whether an answer that was asked for this model still has a place here.</summary>
    protected bool IsShowing(TModel model) => !IsDestroyed && EqualityComparer<TModel>.Default.Equals(ContextData, model);

    protected abstract void OnInitialized();

    protected virtual void BeforeCleanUp() { }

    protected virtual void OnShow() { }

    protected virtual void OnHide() { }

    protected virtual void OnActivated() { }

    protected virtual void OnDeactivated() { }

    protected override void OnDestroyed()
    {
        // The test keeps the destruction of a view that was never set up from being logged as
        // misuse by CleanUp.
        if (IsInitialized) CleanUp();
    }
}

/// <summary>The same without a model.</summary>
public abstract class BaseContextlessView : Component, IInitializable, IDisplayable
{
    public bool IsInitialized { get; private set; }

    public bool IsDisplayed { get; private set; }

    public void Initialize()
    {
        if (!Misuse.AllowsSetUp(this, IsInitialized)) return;

        OnActivated();
        OnInitialized();
        IsInitialized = true;
    }

    public void CleanUp()
    {
        if (!Misuse.AllowsCleanUp(this, IsInitialized)) return;

        OnDeactivated();
        BeforeCleanUp();
        IsInitialized = false;
    }

    public virtual void Show()
    {
        // There is no test of IsDisplayed here: each call on an initialized view runs OnShow
        // again.
        if (!IsInitialized) return;

        SceneObject.SetActive(true);
        OnShow();
        IsDisplayed = true;
    }

    public virtual void Hide()
    {
        // Works before set-up too, so an owner can switch off a view that has no content yet;
        // OnHide is left out in that case.
        SceneObject.SetActive(false);
        if (!IsInitialized) return;

        OnHide();
        IsDisplayed = false;
    }

    protected abstract void OnInitialized();

    protected virtual void BeforeCleanUp() { }

    protected virtual void OnShow() { }

    protected virtual void OnHide() { }

    protected virtual void OnActivated() { }

    protected virtual void OnDeactivated() { }

    protected override void OnDestroyed()
    {
        if (IsInitialized) CleanUp();
    }
}

/// <summary>Writes down when an owner sets a view up twice or releases it unused; the call is then ignored.</summary>
internal static class Misuse
{
    public static bool AllowsSetUp(Component view, bool isInitialized)
    {
        if (isInitialized) Log.Error($"[{view.GetType().Name}] Object is already initialized. Clean-up it before the re-initialization.");
        // Nothing is thrown: the caller has to return on false, which leaves its state as it was.
        return !isInitialized;
    }

    public static bool AllowsCleanUp(Component view, bool isInitialized)
    {
        if (!isInitialized) Log.Error($"[{view.GetType().Name}] Object is not initialized. Object should be initialized before clean-up.");
        return isInitialized;
    }
}
