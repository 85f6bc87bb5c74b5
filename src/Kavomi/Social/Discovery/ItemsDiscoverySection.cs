using Ravura.Results;
using UIManaging.Common;

namespace UIManaging.Pages.Discovery;

/// <summary>The first few of something, and a button that leads to the rest. What shows stays until newer items have come.</summary>
public abstract class ItemsDiscoverySection<TItem, TModel> : Component where TItem : BaseContextDataView<TModel>
{
    [Expected] private Button _moreButton = null!;
    [Expected] private Transform _itemsParent = null!;
    [Expected] private SceneObject _itemTemplate = null!;

    /// <summary>Shown until the first items have come.</summary>
    [Expected] private SceneObject _placeholder = null!;

    private TItem[] _items = [];
    private bool _hasFailed;

    [Optional] public int ItemsCount { get; private set; } = 3;

    /// <summary>There is something to see; a section without anything takes no room.</summary>
    public bool IsFilled { get; private set; }

    /// <summary>Answers whether the items have come.</summary>
    public async Task<bool> Load()
    {
        if (!_hasFailed) SceneObject.SetActive(true);
        var models = await Download();
        if (IsDestroyed) return false;

        _hasFailed = models is null;
        if (models is not null) Fill(models);
        SceneObject.SetActive(IsFilled);
        return !_hasFailed;
    }

    /// <summary>Null when the server gave no answer.</summary>
    protected abstract Task<TModel[]?> Download();

    protected abstract void OnMoreButtonClicked();

    protected virtual void OnItemShown(TItem item) { }

    protected override void OnCreated()
    {
        _moreButton.OnClick += OnMoreButtonClicked;
        _items = [.. Enumerable.Range(0, ItemsCount).Select(_ => _itemTemplate.Copy(_itemsParent).GetComponent<TItem>()!)];
        foreach (var item in _items) item.SceneObject.SetActive(false);
    }

    protected static TModel[]? Read(ArrayResult<TModel> result, string warning)
    {
        if (result.IsError) Log.Warning(warning + result.ErrorMessage);
        return result.IsSuccess ? result.Models : null;
    }

    private void Fill(TModel[] models)
    {
        IsFilled = true;
        _placeholder.SetActive(false);
        foreach (var (index, item) in _items.Index())
        {
            item.SceneObject.SetActive(index < models.Length);
            if (index >= models.Length) continue;

            item.Initialize(models[index]);
            OnItemShown(item);
        }
    }
}
