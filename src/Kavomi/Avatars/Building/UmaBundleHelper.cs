/*
 * Keeps the avatar library's index in step with the backend's bundles. InitializeIndexer empties
 * the index, after which bundles are added as descriptions of their assets and dependencies, one
 * entry for each name.
 */
using Engine.Avatars;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Assets;

namespace Modules.KavomiUMA;

/// <summary>Tells the avatar library which bundles there are, from what the backend says of them.</summary>
public sealed class UmaBundleHelper(IMetadataProvider fetcher)
{
    /// <summary>
    /// Entries by bundle name, so that a bundle removed from the index can return without being
    /// described again.
    /// </summary>
    private readonly Dictionary<string, AvatarBundleEntry> _indexItemCache = [];

    /// <summary>Another server may have other bundles under the same names.</summary>
    public void InitializeIndexer()
    {
        AvatarLibrary.Current.UnloadAllExcept([]);
        AvatarLibrary.Current.Index.Clear();
    }

    public List<UmaBundleFullInfo> GetGlobalBundles() => fetcher.MetadataStartPack!.GlobalUmaBundles;

    public void AddBundlesToIndex(IEnumerable<UmaBundleFullInfo> bundles)
    {
        foreach (var bundle in bundles) AddBundleToIndex(bundle);
    }

    public void AddBundleToIndex(UmaBundleFullInfo bundle)
    {
        // A bundle that is already listed is left as it is, so adding twice does no harm.
        if (AvatarLibrary.Current.Index.Exists(entry => entry.Name == bundle.Name)) return;
        if (!_indexItemCache.TryGetValue(bundle.Name, out var entry)) _indexItemCache.Add(bundle.Name, entry = Describe(bundle));
        AvatarLibrary.Current.Index.Add(entry);
    }

    public void RemoveBundleFromIndex(string bundleName)
    {
        var index = AvatarLibrary.Current.Index;
        if (index.Find(entry => entry.Name == bundleName) is { } entry) index.Remove(entry);
    }

    private AvatarBundleEntry Describe(UmaBundleFullInfo bundle)
    {
        var entry = new AvatarBundleEntry { Name = bundle.Name, Dependencies = [.. bundle.DependentUmaBundles?.Select(other => other.Name) ?? []] };
        foreach (var asset in bundle.UmaAssets ?? [])
        {
            // An asset without files is skipped; of several files the first one counts.
            if (asset.UmaAssetFiles is not [var file, ..]) continue;

            // 0 stands for a file without types; a type that is not known gets an empty name.
            var typeId = file.EngineAssetTypesIds is [var first, ..] ? first : 0;
            var type = fetcher.MetadataStartPack!.EngineAssetTypes.Find(known => known.Id == typeId)?.Name ?? "";
            var slot = asset.SlotId is null ? "" : asset.SlotName ?? "";
            // Keeps the lower 32 bits without an overflow error: 4294967295 becomes -1.
            entry.Items.Add(new AvatarAssetItem(file.Name, asset.Name, unchecked((int)asset.Hash), type, slot));
        }

        return entry;
    }
}
