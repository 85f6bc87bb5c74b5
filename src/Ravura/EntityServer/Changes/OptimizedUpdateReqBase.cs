namespace Ravura.AssetManagerServer;

/// <summary>An update that sends only what has changed in an entity.</summary>
public abstract class OptimizedUpdateReqBase<T>
{
    /// <summary>The entity as the server knows it.</summary>
    internal abstract T OriginModel { get; }

    /// <summary>The entity as it is to be.</summary>
    internal abstract T TargetModel { get; }

    public abstract bool HasDataToUpdate { get; }

    /// <summary>What the server is sent; there once it was built.</summary>
    internal object? QueryObject { get; private set; }

    internal void BuildQueryObject(bool includeFilesData) => QueryObject = BuildQueryObjectInternal(includeFilesData);

    protected abstract object BuildQueryObjectInternal(bool includeFilesData);
}
