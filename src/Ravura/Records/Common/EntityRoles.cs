#nullable disable
namespace Ravura.Models.Common;

/// <summary>Anything with a numeric id.</summary>
public interface IEntity
{
    long Id { get; set; }
}

/// <summary>Has a display name.</summary>
public interface INamed
{
    string Name { get; set; }
}

/// <summary>Owned by a group, which is how the backend calls a user.</summary>
public interface IGroupAccessible
{
    long GroupId { get; set; }
}

/// <summary>Knows when it was made and last changed.</summary>
public interface ITimeChangesTrackable
{
    DateTime CreatedTime { get; set; }
    DateTime ModifiedTime { get; set; }
}

/// <summary>An asset as the asset manager keeps it.</summary>
public interface IAsset : IEntity, IGroupAccessible, ITimeChangesTrackable;

/// <summary>Passes through readiness stages in the asset manager.</summary>
public interface IStageable
{
    long ReadinessId { get; set; }
}

/// <summary>An asset-manager asset with a readiness stage.</summary>
public interface IStageableAsset : IAsset, IStageable;

/// <summary>Has files.</summary>
public interface IFilesAttached
{
    List<FileInfo> Files { get; set; }
}

/// <summary>An entity with files: what downloads, uploads and the cache work on.</summary>
public interface IFilesAttachedEntity : IEntity, IFilesAttached;

/// <summary>Its files include thumbnails, one for each resolution.</summary>
public interface IThumbnailOwner : IFilesAttachedEntity;

/// <summary>Has a main file; the version of its first file is the version of its content.</summary>
public interface IMainFileContainable : IFilesAttachedEntity;

/// <summary>An event of a level with its thumbnails.</summary>
public interface IEventInfo : IThumbnailOwner;

/// <summary>A template that events are made from.</summary>
public interface IEventTemplate : IThumbnailOwner;

/// <summary>A category of assets.</summary>
public interface ICategory : IEntity, INamed;

/// <summary>A category of the catalogue.</summary>
public interface IAssetCategory : ICategory
{
    /// <summary>Holds assets that are new to the user.</summary>
    bool HasNew { get; }
}

/// <summary>An asset that belongs to a category.</summary>
public interface ICategoryMember
{
    long CategoryId { get; }
    ICategory Category { get; }
}

/// <summary>Names its category by id.</summary>
public interface ICategorizable
{
    long CategoryId { get; }
}

/// <summary>Names its sub-categories by id.</summary>
public interface ISubCategorizable
{
    List<long> SubCategories { get; }
}

/// <summary>Can be new to the user, who then sees the "new" badge.</summary>
public interface INewTrackable : IEntity
{
    bool IsNew { get; }
}

/// <summary>Has a price in in-app currency; without an offer it is free.</summary>
public interface IPurchasable
{
    AssetOfferInfo AssetOffer { get; }
}

/// <summary>Can demand a season level of the user.</summary>
public interface IMinLevelRequirable
{
    long? SeasonLevel { get; }
}

/// <summary>Has a position among its siblings, by which saved and local children are paired.</summary>
public interface IOrderable
{
    int OrderNumber { get; }
}

/// <summary>Music that can be played, whatever its source.</summary>
public interface IPlayableMusic : IFilesAttachedEntity
{
    /// <summary>In milliseconds.</summary>
    int Duration { get; set; }
}

/// <summary>Lives inside a set-location bundle.</summary>
public interface ISetLocationBundleChild
{
    long SetLocationBundleId { get; set; }
}

/// <summary>Knows the size of its main content.</summary>
public interface ISizeStorable
{
    long SizeKb { get; set; }
}

/// <summary>Has a position in a sorted list of the catalogue.</summary>
public interface ISortOrderable
{
    int SortOrder { get; set; }
}

/// <summary>Can be part of the start pack.</summary>
public interface IStartPackIncludable
{
    bool IsStartPackMember { get; set; }
}

/// <summary>Has tags.</summary>
public interface ITaggable
{
    List<long> Tags { get; set; }
}

/// <summary>Is found inside a scene bundle by a stable id.</summary>
public interface IEngineGuid
{
    Guid EngineGuid { get; set; }
}
