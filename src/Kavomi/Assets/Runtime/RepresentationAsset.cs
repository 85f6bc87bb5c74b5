using Extensions;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Assets;

public abstract class RepresentationAsset<T> : IAsset<T> where T : class, IEntity
{
    public virtual event Action<long>? Destroyed;

    public virtual long Id => RepresentedModel.Id;

    public virtual IEntity Entity => RepresentedModel;

    public virtual bool IsActive { get; private set; }

    public virtual T RepresentedModel { get; private set; } = null!;

    public abstract DbModelType AssetType { get; }

    public void SetActive(bool value)
    {
        IsActive = value;
        SetModelActive(value);
    }

    public virtual void CleanUp() { }

    public virtual void PrepareForUnloading() => Destroyed?.Invoke(Id);

    /// <summary>Two are equal when they show the same record.</summary>
    public override bool Equals(object? obj) => obj is IAsset other && other.Id == Id && other.AssetType == AssetType;

    public override int GetHashCode() => HashCode.Combine(Id, AssetType);

    protected void BasicInit(T target) => RepresentedModel = target;

    /// <summary>Kinds without an object in the scene have nothing to show or hide.</summary>
    protected virtual void SetModelActive(bool value) { }
}
