using Ravura.Models.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>One entry of an asset selector: the record that it stands for, what its cell shows, and whether it is selected.</summary>
public abstract class AssetSelectionItemModel(
    long itemId, long categoryId, string categoryName, string? displayName, IThumbnailOwner? thumbnailOwner, Resolution resolution,
    IEntity representedObject)
{
    /// <summary>The user asks to toggle the entry; the selection handler decides.</summary>
    public event Action<AssetSelectionItemModel>? OnIsSelectedChangedByUserEvent;

    public event Action<AssetSelectionItemModel>? OnIsSelectedChangedEvent;

    /// <summary>Raised for every <see cref="SetIsSelected"/>, silent or not, changed or not.</summary>
    public event Action<AssetSelectionItemModel>? OnIsSelectedChangedSilentEvent;

    /// <summary>The selection has been carried out on the level.</summary>
    public event Action<AssetSelectionItemModel>? OnModelApplied;

    public IThumbnailOwner? ThumbnailOwner { get; private set; } = thumbnailOwner;
    public Resolution Resolution { get; private set; } = resolution;
    public bool IsSelected { get; private set; }
    public bool IsPurchased { get; set; }
    public bool HideOnInitialize { get; set; }
    public long ItemId { get; private set; } = itemId;
    public long CategoryId { get; private set; } = categoryId;

    /// <summary>The set location of a spawn position, the filter of a variant; else -1.</summary>
    public long ParentAssetId { get; protected set; } = -1;

    public string CategoryName { get; private set; } = categoryName.Localized();
    public string DisplayName { get; private set; } = displayName ?? "";
    public IEntity RepresentedObject { get; private set; } = representedObject;
    public bool IsLocked { get; private set; }
    public bool IsNew { get; protected set; }
    public bool IsDefault { get; set; }

    /// <summary>The position in each list that holds the entry, by the list's key.</summary>
    public Dictionary<string, int> ItemIndices { get; } = [];

    /// <summary>Stands in for an entry whose page is not loaded yet.</summary>
    public bool IsProxy { get; set; }

    /// <summary>-1 when the list does not hold the entry.</summary>
    public int IndexIn(string listKey) => ItemIndices.GetValueOrDefault(listKey, -1);

    public void TrySetIsSelectedByUser()
    {
        if (!IsLocked) OnIsSelectedChangedByUserEvent?.Invoke(this);
    }

    public virtual void SetIsSelected(bool value, bool silent)
    {
        var isChanged = IsSelected != value;
        IsSelected = value;
        OnIsSelectedChangedSilentEvent?.Invoke(this);
        if (!silent && isChanged) OnIsSelectedChangedEvent?.Invoke(this);
        if (silent || IsAppliedAtOnce(value)) ApplyModel();
    }

    public void ApplyModel() => OnModelApplied?.Invoke(this);

    public void Lock() => IsLocked = true;

    public void Unlock() => IsLocked = false;

    /// <summary>Takes over the real entry's content; selection, lock and listeners stay.</summary>
    public virtual void UpdateProxy(AssetSelectionItemModel realModel)
    {
        if (!IsProxy)
        {
            Log.Error("This asset selection item isn't proxy, yet you're trying to replace it");
            return;
        }

        ThumbnailOwner = realModel.ThumbnailOwner;
        IsPurchased = realModel.IsPurchased;
        HideOnInitialize = realModel.HideOnInitialize;
        Resolution = realModel.Resolution;
        ItemId = realModel.ItemId;
        CategoryId = realModel.CategoryId;
        ParentAssetId = realModel.ParentAssetId;
        CategoryName = realModel.CategoryName;
        DisplayName = realModel.DisplayName;
        RepresentedObject = realModel.RepresentedObject;
        IsNew = realModel.IsNew;
        IsDefault = realModel.IsDefault;
        TakeIndicesOf(realModel);
        IsProxy = false;
    }

    internal void TakeIndicesOf(AssetSelectionItemModel other)
    {
        foreach (var (key, index) in other.ItemIndices) ItemIndices[key] = index;
    }

    /// <summary>False for kinds whose editor calls <see cref="ApplyModel"/> once the asset is in the scene.</summary>
    protected virtual bool IsAppliedAtOnce(bool isSelected) => true;
}

/// <summary>An entry whose asset can be new to the user.</summary>
public abstract class AssetTimeTrackedModel<T> : AssetSelectionItemModel where T : IThumbnailOwner, INewTrackable
{
    protected AssetTimeTrackedModel(
        long itemId, long categoryId, string categoryName, string? displayName, T? model, Resolution resolution, IEntity entity)
        : base(itemId, categoryId, categoryName, displayName, model, resolution, entity) => IsNew = model?.IsNew ?? false;
}
