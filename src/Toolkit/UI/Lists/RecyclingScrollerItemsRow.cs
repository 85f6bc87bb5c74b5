namespace UIManaging.Common;

/// <summary>A cell that shows several items.</summary>
public interface IRecyclingScrollerRowItem<in T>
{
    void Setup(T[] itemsModels);
}

/// <summary>A row of a few items, each a plain child view.</summary>
public abstract class RecyclingScrollerItemsRow<V, M> : Component, IRecyclingScrollerRowItem<M> where V : BaseContextDataView<M>
{
    [Expected] private ViewSpawner _viewSpawner = null!;

    public V[] Views { get; private set; } = [];

    public void Setup(M[] itemsModels)
    {
        var shown = BeforeSetup(itemsModels);
        Views = [.. _viewSpawner.Spawn<M, V>(shown)];
        AfterSetup(shown);
    }

    /// <summary>Answers the models that are really shown.</summary>
    protected virtual M[] BeforeSetup(M[] itemsModels) => itemsModels;

    protected virtual void AfterSetup(M[] itemsModels) { }
}
