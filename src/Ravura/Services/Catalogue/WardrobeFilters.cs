/*
 * Holds the filters that are sent with requests for wardrobe lists, one for the whole wardrobe and
 * one for the user's own items. IWardrobeFilter lets code handle both alike. Both are value types,
 * so passing one as the interface boxes a copy, and what is set through it does not reach the
 * caller's variable.
 */
using Ravura.Models.ClientServer.Assets;

namespace Ravura.ClientServer.Assets;

/// <summary>What the filters of all wardrobe lists have in common.</summary>
public interface IWardrobeFilter
{
    int TakePrevious { get; set; }
    int TakeNext { get; set; }
    long? Target { get; set; }
    long? WardrobeSubCategoryId { get; set; }
    long? WardrobeCategoryId { get; set; }
    long GenderId { get; set; }
}

/// <summary>Which items of the whole wardrobe are asked for. Equal filters give the same list, so they serve as keys.</summary>
public struct WardrobeFilter : IWardrobeFilter, IEquatable<WardrobeFilter>
{
    public long? WardrobeSubCategoryId { get; set; }
    public long? WardrobeCategoryId { get; set; }
    public long GenderId { get; set; }
    public long? TaskId { get; set; }
    /// <summary>
    /// The contents count for equality, so changing this array while the filter serves as a key
    /// changes what the key equals.
    /// </summary>
    public long[]? TagIds { get; set; }
    public AssetSorting Sorting { get; set; }
    public AssetPriceFilter PriceFilter { get; set; }
    public long? Target { get; set; }
    public int TakePrevious { get; set; }
    /// <summary>
    /// Stays 0 unless set, since this struct gives it no initial value.
    /// </summary>
    public int TakeNext { get; set; }
    public long? ThemeCollectionId { get; set; }
    public string? EngineVersion { get; set; }

    /// <summary>
    /// Compares the plain values as tuples and the tags item by item, since arrays would otherwise
    /// be equal only as the same object. Order counts, so [1, 2] differs from [2, 1], and null
    /// differs from an empty array. A new property must be added to both tuples, or filters that
    /// differ in it would share a key.
    /// </summary>
    public readonly bool Equals(WardrobeFilter other) =>
        (WardrobeSubCategoryId, WardrobeCategoryId, GenderId, TaskId, Sorting, PriceFilter,
                Target, TakePrevious, TakeNext, ThemeCollectionId, EngineVersion)
            .Equals((other.WardrobeSubCategoryId, other.WardrobeCategoryId, other.GenderId, other.TaskId, other.Sorting, other.PriceFilter,
                other.Target, other.TakePrevious, other.TakeNext, other.ThemeCollectionId, other.EngineVersion))
        && (TagIds is null ? other.TagIds is null : other.TagIds is not null && TagIds.SequenceEqual(other.TagIds));

    public override readonly bool Equals(object? obj) => obj is WardrobeFilter other && Equals(other);

    /// <summary>
    /// Leaves out TaskId, TagIds, ThemeCollectionId and EngineVersion. That is allowed, since equal
    /// filters still get equal hashes; filters that differ only in those collide and are told apart
    /// by Equals. TagIds must not go in directly, as an array hashes by reference. Combine takes at
    /// most eight values, and all eight are used.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(
        WardrobeSubCategoryId, WardrobeCategoryId, GenderId, Sorting, PriceFilter, Target, TakePrevious, TakeNext);
}

/// <summary>Which of the user's own items are asked for.</summary>
public record struct MyWardrobeFilterModel : IWardrobeFilter
{
    /// <summary>
    /// Equality here is generated by the record, value by value. That suffices while no property is
    /// an array, which it would compare by reference.
    /// </summary>
    public long? WardrobeCategoryTypeId { get; set; }
    public long? WardrobeSubCategoryId { get; set; }
    public long? WardrobeCategoryId { get; set; }
    public long GenderId { get; set; }
    public long? Target { get; set; }
    public int TakePrevious { get; set; }
    public int TakeNext { get; set; }
    public long? ThemeCollectionId { get; set; }
}
