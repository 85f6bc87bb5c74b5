using Ravura;
using Ravura.Results;

namespace Extensions;

public static class RavuraCacheExtension
{
    /// <summary>Makes room, but keeps the login and the pictures that have a name of their own.</summary>
    public static Task<Result> ClearCacheWithoutKeyFileStorage(this IRavuraCache cache) =>
        cache.ClearCacheAsync(deleteUserLoginData: false, targetEnvironment: null, CacheType.TranscodingFiles, CacheType.AssetFiles);
}
