/*
 * Gives panels a guarded cycle of set-up and release. Initialize stores the model, runs the
 * subclass's OnInitialized and then raises IsInitialized; CleanUp runs BeforeCleanUp while the
 * model is still there, then clears both. Destruction releases a panel that is still initialized.
 * The selectable variant hangs its button's click on the same two hooks, and the contextless one
 * follows the cycle without a model.
 */
namespace UIManaging.Common;

/// <summary>Shows a model until it is cleaned up; only a re-initializable one takes another before that.</summary>
public abstract class BaseContextPanel<TModel> : Component, IContextInitializable<TModel>
{
    public TModel? ContextData { get; private set; }

    public bool IsInitialized { get; private set; }

    protected virtual bool IsReinitializable => false;

    public void Initialize(TModel model)
    {
        if (IsDestroyed) return;
        if (IsReinitializable)
        {
            // For a value type this test is true even before the first model, so BeforeCleanUp can
            // run ahead of any OnInitialized.
            if (ContextData is not null) CleanUp();
        }
        else if (IsInitialized)
        {
            Log.Error($"[{GetType().Name}] Panel is already initialized. Clean-up it before the re-initialization.");
            return;
        }

        ContextData = model;
        OnInitialized();
        // Set last: while OnInitialized runs, or if it throws, the panel does not count as
        // initialized.
        IsInitialized = true;
    }

    public void CleanUp()
    {
        // A re-initializable panel passes even when nothing was set up, so its BeforeCleanUp must
        // cope with an empty ContextData.
        if (!IsReinitializable && !IsInitialized) return;

        BeforeCleanUp();
        IsInitialized = false;
        ContextData = default;
    }

    /// <summary>Whether an answer that was asked for this model still has a place here.</summary>
    protected bool IsShowing(TModel model) => !IsDestroyed && EqualityComparer<TModel>.Default.Equals(ContextData, model);

    protected abstract void OnInitialized();

    protected virtual void BeforeCleanUp() { }

    protected override void OnDestroyed()
    {
        if (IsInitialized) CleanUp();
    }
}

/// <summary>A panel that can be chosen.</summary>
public class BaseContextSelectablePanel<TModel> : BaseContextPanel<TModel>
{
    [Expected] protected Button _button = null!;

    public event Action? Selected;

    public bool Interactable { get => _button.Interactable; set => _button.Interactable = value; }

    protected override void OnInitialized() => _button.OnClick += OnSelected;

    /// <summary>
    /// An override has to call the base, or the click handler stays and the next set-up adds a
    /// second one.
    /// </summary>
    protected override void BeforeCleanUp() => _button.OnClick -= OnSelected;

    protected virtual void OnSelected() => Selected?.Invoke();
}

/// <summary>A panel without a model.</summary>
public abstract class BaseContextlessPanel : Component, IInitializable
{
    public bool IsInitialized { get; private set; }

    protected virtual bool IsReinitializable => false;

    public void Initialize()
    {
        if (IsDestroyed) return;
        // Runs on the first call too; it lowers IsInitialized, which lets the check below pass.
        if (IsReinitializable) CleanUp();
        if (!Misuse.AllowsSetUp(this, IsInitialized)) return;

        OnInitialized();
        IsInitialized = true;
    }

    public void CleanUp()
    {
        if (!IsReinitializable && !Misuse.AllowsCleanUp(this, IsInitialized)) return;

        BeforeCleanUp();
        IsInitialized = false;
    }

    protected abstract void OnInitialized();

    protected virtual void BeforeCleanUp() { }

    protected override void OnDestroyed()
    {
        if (IsInitialized) CleanUp();
    }
}
