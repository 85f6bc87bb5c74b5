using Extensions;
using Models;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Takes a snapshot of one kind of asset in an event, and compares events with it. An instance serves one owner.</summary>
public interface IAssetStateComparer
{
    /// <summary>The result of the last <see cref="Check"/>.</summary>
    bool AssetStateChanged { get; }

    DbModelType Type { get; }

    void SaveState(Event targetEvent);

    void Check(Event targetEvent);
}

public interface ICameraAnimationStateComparer : IAssetStateComparer
{
    bool IsCameraPathAffectedByChanges { get; }
}

public abstract class BaseAssetStateComparer(DbModelType type) : IAssetStateComparer
{
    public bool AssetStateChanged { get; private set; }

    public DbModelType Type => type;

    public abstract void SaveState(Event targetEvent);

    public void Check(Event targetEvent) => AssetStateChanged = CheckInternal(targetEvent);

    protected abstract bool CheckInternal(Event targetEvent);
}

internal static class AssetStateComparerExtensions
{
    public static IAssetStateComparer For(this IAssetStateComparer[] comparers, DbModelType type) =>
        Array.Find(comparers, comparer => comparer.Type == type)
        ?? throw new InvalidOperationException($"Missing implementation for asset type {type}");
}
