/*
 * Ties a model to a view through a presenter that its owner drives: Initialize stores the pair
 * before OnInitialized reads it, and CleanUp lets the subclass undo its work.
 */
namespace UIManaging.Common;

public interface IGenericPresenter<in TModel, in TView>
{
    bool IsInitialized { get; }

    void Initialize(TModel model, TView view);

    void CleanUp();
}

/// <summary>Runs the logic between one model and one view, without being part of the scene.</summary>
public abstract class GenericPresenter<TModel, TView> : IGenericPresenter<TModel, TView>
{
    public bool IsInitialized { get; private set; }

    protected TModel Model { get; private set; } = default!;

    protected TView View { get; private set; } = default!;

    public void Initialize(TModel model, TView view)
    {
        (Model, View) = (model, view);
        OnInitialized();
        IsInitialized = true;
    }

    public void CleanUp()
    {
        // IsInitialized is not checked here or in Initialize, so the owner must pair the calls.
        // Model and View keep their values afterwards.
        BeforeCleanUp();
        IsInitialized = false;
    }

    protected abstract void OnInitialized();

    protected abstract void BeforeCleanUp();
}
