using Ravura;
using Ravura.Results;

namespace Extensions;

public static class RavuraCacheExtension
{
    private static readonly CacheType[] CLEARED = [CacheType.TranscodingFiles, CacheType.AssetFiles];

    /// <summary>Makes room, but keeps the login and the pictures that have a name of their own.</summary>
    public static Task<Result> ClearCacheWithoutKeyFileStorage(this IRavuraCache cache) =>
        cache.ClearCacheAsync(deleteUserLoginData: false, targetEnvironment: null, CLEARED);

    /// <summary>How much room that makes.</summary>
    public static Task<long> GetClearableSizeKb(this IRavuraCache cache) => cache.GetCacheSizeKb(CLEARED);
}
