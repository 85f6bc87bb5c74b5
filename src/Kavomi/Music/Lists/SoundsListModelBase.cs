using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Sounds that the server hands out by take and skip. What the list shows is kept apart from the records as they came.</summary>
public abstract class SoundsListModelBase<TModel, TItemModel> : GenericPaginationLoader<TModel>, IPagedItems<TItemModel>
    where TModel : IEntity
{
    public List<TItemModel> ItemModels { get; } = [];

    IReadOnlyList<TItemModel> IPagedItems<TItemModel>.Items => ItemModels;

    /// <summary>Each later page begins with the last record of the one before.</summary>
    protected int Skip => Math.Max(Models.Count - 1, 0);

    void IPagedItems<TItemModel>.DownloadFirstPage() => DownloadNextPage();

    public override void Reset()
    {
        ItemModels.Clear();
        base.Reset();
    }

    protected abstract TItemModel ToItemModel(TModel record);

    protected virtual bool IsShown(TModel record) => true;

    protected override void OnNextPageLoaded(TModel[] page)
    {
        TItemModel[] items = [.. page.Where(IsShown).Select(ToItemModel)];
        ItemModels.AddRange(items);

        // Without new rows nothing would make the list ask again.
        if (items.Length == 0) DownloadNextPage();
    }

    /// <summary>Null when the request has failed or was cancelled.</summary>
    protected T[]? Read<T>(ArrayResult<T> result, string what) =>
        result.ModelsOrNull($"[{GetType().Name}] Failed to get {what} # ") ?? (result.IsSuccess ? [] : null);
}
