/*
 * Takes bundles from the service to memory: wardrobe info is fetched and cached, its bundles are
 * indexed with their dependencies, DownloadBundles fetches them, and LoadIntoMemory hands their
 * names to AvatarLibrary. OpenBundle looks names up in _umaBundles, so a bundle has to pass
 * ProcessUmaBundleFullInfo before it can be opened. _activeBundlesInSlots tells what applied items
 * still need and so what an unload may drop. Unloads go through WhenUnused, which holds them back
 * while a UseBundles handle is open.
 */
using Engine.Avatars;
using Engine.Device;
using Extensions;
using Models;
using Modules.AssetsManaging.UncompressedBundles;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;

namespace Modules.KavomiUMA;

/// <summary>Brings the bundles of avatars onto this device and into memory, and lets go of them.</summary>
public sealed partial class AvatarHelper
{
    /// <summary>
    /// What each applied item needs, by its slot and in the order of application; an empty slot stands for what was loaded ahead.
    /// </summary>
    private readonly List<KeyValuePair<string, List<string>>> _activeBundlesInSlots = [];

    private readonly Dictionary<long, UmaBundleFullInfo> _umaBundles = [];
    private readonly Dictionary<long, WardrobeFullInfo> _wardrobeFullInfoCache = [];
    /// <summary>
    /// Unloads asked for while bundles were in use; they run in the order of the requests.
    /// </summary>
    private readonly List<Action> _postponedUnloads = [];
    /// <summary>
    /// Set as soon as loading starts, so that UnloadAllUmaBundles can skip its work when nothing
    /// was loaded since its last run.
    /// </summary>
    private bool _bundlesInRam;
    private int _bundleUsers;

    private List<UmaBundleFullInfo> AllGlobalBundles { get; set; } = [];

    /// <summary>So that the characters can be built at once.</summary>
    public async Task PrepareBundlesForCharacterList(IReadOnlyCollection<CharacterAndOutfit> characters, CancellationToken token = default)
    {
        Init();
        // Distinct adds the shared bundles of a gender once, however many of the characters have
        // it.
        var bundles = characters.Select(pair => pair.Character.GenderId).Distinct().SelectMany(GenderGlobalBundles).ToList();
        foreach (var (character, outfit) in characters)
        {
            // An outfit takes the place of the character's own wardrobes, which are not prepared
            // then.
            if (outfit is not null)
            {
                var worn = outfit.GetWardrobesFor(character);
                ProcessWardrobesFullInfo(worn);
                bundles.AddRange(worn.Select(wardrobe => wardrobe.UmaBundle));
                continue;
            }

            foreach (var wardrobe in character.Wardrobes ?? [])
            {
                ProcessWardrobeFullInfo(wardrobe);
                var bundle = wardrobe.UmaBundle;
                if (bundles.Contains(bundle)) continue;

                bundles.Add(bundle);
                // Recorded although no item is applied yet, so that UnloadNotUsedByAvatarBundles
                // keeps the bundle and its dependencies.
                _activeBundlesInSlots.Add(new("", bundle.GetBundleWithDependencies()));
            }
        }

        await DownloadBundles(bundles, token);
        await LoadIntoMemory(bundles.Select(bundle => bundle.Name), token);
    }

    public async Task UnCompressBundlesForFasterAccess(CharacterAndOutfit characterAndOutfit)
    {
        foreach (var bundle in await GetUmaBundleForCharacter(characterAndOutfit))
            await uncompressedBundlesManager.DecompressBundle(bundle);
    }

    public async Task<IReadOnlyCollection<UmaBundleFullInfo>> GetUmaBundleForCharacter(CharacterAndOutfit characterAndOutfit)
    {
        // An outfit already carries its wardrobes, so nothing is fetched and a shared bundle may
        // appear twice. The character's own wardrobes are looked up by id and their bundles listed
        // once; one that can't be had throws InvalidOperationException.
        if (characterAndOutfit.Outfit is { } outfit)
            return [.. outfit.GetWardrobesFor(characterAndOutfit.Character).Select(wardrobe => wardrobe.UmaBundle)];

        var bundles = new List<UmaBundleFullInfo>();
        foreach (var wardrobe in characterAndOutfit.Character.Wardrobes ?? [])
        {
            var bundle = (await RequireWardrobe(wardrobe.Id, CancellationToken.None)).UmaBundle;
            if (!bundles.Contains(bundle)) bundles.Add(bundle);
        }

        return bundles;
    }

    /// <summary>
    /// Only fetches the info and enters it in the index; the bundle itself is neither downloaded
    /// nor loaded, which SetSlot does afterwards.
    /// </summary>
    public async Task<UmaBundleFullInfo> PrepareUmaBundleForWardrobe(long wardrobeId, CancellationToken token = default)
    {
        var wardrobe = await RequireWardrobe(wardrobeId, token);
        ProcessWardrobeFullInfo(wardrobe);
        return wardrobe.UmaBundle;
    }

    /// <summary>
    /// Characters are built from the same bundles, side by side. So none leaves the memory until the last one who uses them is done.
    /// </summary>
    public IDisposable UseBundles()
    {
        _bundleUsers++;
        return new BundleUse(() =>
        {
            // With two users, the first to finish lowers the count to 1 and nothing happens; the
            // second lowers it to 0 and the postponed unloads run.
            if (--_bundleUsers > 0) return;

            // Copied and emptied before the actions run, so that changes to the list can't disturb
            // the loop and no action runs twice.
            var unloads = _postponedUnloads.ToArray();
            _postponedUnloads.Clear();
            foreach (var unload in unloads) unload();
        });
    }

    public void UnloadAllUmaBundles() => WhenUnused(() =>
    {
        // Checked when the unload runs, not when it was asked for, so what was loaded in between
        // counts.
        if (!_bundlesInRam) return;

        Init();
        _bundlesInRam = false;
        AvatarLibrary.Current.UnloadAllExcept([]);
        RemoveAllActiveSlotBundlesFromIndex();
    });

    public void UnloadNonGlobalAssetBundles() => WhenUnused(() =>
    {
        Init();
        AvatarLibrary.Current.UnloadAllExcept([.. AllGlobalBundles.Select(bundle => bundle.Name)]);
        RemoveAllActiveSlotBundlesFromIndex();
    });

    /// <summary>Keeps what every avatar needs and what was applied last.</summary>
    public void UnloadNotUsedByAvatarBundles() => WhenUnused(() =>
    {
        // Worked out when the unload runs, so items applied during the wait are kept. With A, B
        // and C loaded, A global and B needed by an active item, only C goes.
        string[] keep = [.. AllGlobalBundles.Select(bundle => bundle.Name), .. _activeBundlesInSlots.SelectMany(active => active.Value)];
        foreach (var name in AvatarLibrary.Current.LoadedBundles.Except(keep)) UnloadBundle(name);
    });

    /// <summary>Lets go of what the slot's first item needed, unless another one needs it too.</summary>
    public void UnloadSlotBundle(string slot, IReadOnlyCollection<string>? bundlesToKeep = null) => WhenUnused(() =>
    {
        // SetSlot appends the new item's entry, so after a change of clothes the first entry of
        // the slot is the oldest one.
        var index = _activeBundlesInSlots.FindIndex(active => active.Key == slot);
        if (index >= 0) UnloadActive(index, bundlesToKeep);
    });

    private void WhenUnused(Action unload)
    {
        if (_bundleUsers == 0) unload();
        else _postponedUnloads.Add(unload);
    }

    private void UnloadActive(int index, IReadOnlyCollection<string>? bundlesToKeep = null)
    {
        var names = _activeBundlesInSlots[index].Value;
        if (names.Count == 0) return;

        // Has to go before the search below, or each name would be found in its own entry and
        // nothing unloaded. If the removed entry needs a and b, and a remaining one b and c, only
        // a is unloaded.
        _activeBundlesInSlots.RemoveAt(index);
        foreach (var name in names)
        {
            if (!_activeBundlesInSlots.Exists(active => active.Value.Contains(name)) && bundlesToKeep?.Contains(name) != true)
                UnloadBundle(name);
        }
    }

    private void UnloadBundle(string name)
    {
        AvatarLibrary.Current.Unload(name);
        umaBundleHelper.RemoveBundleFromIndex(name);
    }

    private void RemoveAllActiveSlotBundlesFromIndex()
    {
        foreach (var name in _activeBundlesInSlots.SelectMany(active => active.Value)) umaBundleHelper.RemoveBundleFromIndex(name);
        _activeBundlesInSlots.Clear();
    }

    /// <summary>
    /// The item must have its wardrobe. Earlier entries of the same slot stay until they are
    /// unloaded or the list is cleared.
    /// </summary>
    private void RememberBundles(AccessoryItem item) =>
        _activeBundlesInSlots.Add(new(item.Slot, item.Wardrobe!.UmaBundle.GetBundleWithDependencies()));

    /// <summary>True when all of them, and all that they need, are on this device.</summary>
    private async Task<bool> DownloadBundles(IReadOnlyCollection<UmaBundleFullInfo> bundles, CancellationToken token) =>
        !(await Task.WhenAll(bundles.Select(bundle => DownloadBundle(bundle, token)))).Contains(false);

    private async Task<bool> DownloadBundle(UmaBundleFullInfo bundle, CancellationToken token)
    {
        var result = await ravura.FetchMainAssetAsync(bundle, token);
        // Only a lost connection is waited out, and only while WaitsForLine holds; any other
        // failure ends the loop at once.
        while (WaitsForLine && result.IsLineDown && !token.IsCancellationRequested)
        {
            await Task.Delay(LINE_PAUSE).WaitWithoutThrowing(token);
            result = await ravura.FetchMainAssetAsync(bundle, token);
        }

        // Dependencies are fetched after the bundle itself, each with its own in turn. One failure
        // anywhere below makes the result false; a bundle without dependencies counts as complete.
        return result.IsSuccess && !token.IsCancellationRequested && await DownloadBundles(bundle.DependentUmaBundles ?? [], token);
    }

    /// <summary>Loads what it can get; true when that is all.</summary>
    private async Task<bool> LoadBundleList(IReadOnlyCollection<UmaBundleFullInfo> bundles, CancellationToken token)
    {
        var areAllHere = await DownloadBundles(bundles, token);
        // Bundles that did arrive are loaded even when others failed; the caller decides from the
        // result whether that is enough.
        if (!token.IsCancellationRequested) await LoadIntoMemory(bundles.Select(bundle => bundle.Name), token);
        return areAllHere;
    }

    /// <summary>Only then are clothes there to be worn.</summary>
    private async Task LoadIntoMemory(IEnumerable<string> names, CancellationToken token)
    {
        _bundlesInRam = true;
        AvatarLibrary.Current.Load(names);
        await AvatarLibrary.Current.Loading.WaitWithoutThrowing(token);
        // Comes after the wait because SetSlot asks for the recipes right afterwards.
        AvatarLibrary.Current.Refresh();
    }

    private async Task<WardrobeFullInfo> RequireWardrobe(long id, CancellationToken token) =>
        await GetWardrobeFullInfo(id, token) ?? throw new InvalidOperationException($"Wardrobe {id} is not available.");

    private async Task<WardrobeFullInfo?> GetWardrobeFullInfo(long id, CancellationToken token)
    {
        if (_wardrobeFullInfoCache.TryGetValue(id, out var known)) return known;

        var result = await ravura.GetWardrobe(id, token);
        // Only successes are cached, so a wardrobe that failed is requested again next time.
        if (result.IsSuccess) return _wardrobeFullInfoCache[id] = result.Model;

        Log.Warning($"!!!!! Something wrong with {id}");
        return null;
    }

    private void ProcessWardrobesFullInfo(IEnumerable<WardrobeFullInfo>? wardrobes)
    {
        foreach (var wardrobe in wardrobes ?? []) ProcessWardrobeFullInfo(wardrobe);
    }

    private void ProcessWardrobeFullInfo(WardrobeFullInfo wardrobe)
    {
        ProcessUmaBundleFullInfo(wardrobe.UmaBundle);
        clothesCabinet.AddUmaBundleToWardrobe(wardrobe, wardrobe.Id);
    }

    private void ProcessUmaBundleFullInfo(UmaBundleFullInfo bundle)
    {
        umaBundleHelper.AddBundleToIndex(bundle);
        _umaBundles[bundle.Id] = bundle;
        // Dependencies are entered the same way, so OpenBundle can find them by name too. They
        // must not lead back to the bundle, or this would not end.
        foreach (var dependency in bundle.DependentUmaBundles ?? []) ProcessUmaBundleFullInfo(dependency);
    }

    /// <summary>
    /// A bundle without a list of genders belongs to none.
    /// </summary>
    private IEnumerable<UmaBundleFullInfo> GenderGlobalBundles(long genderId) =>
        AllGlobalBundles.Where(bundle => bundle.GenderIds?.Contains(genderId) == true);

    /// <summary>
    /// Starts all of them together, while UnCompressBundlesForFasterAccess takes one after the
    /// other.
    /// </summary>
    private Task StartToDecompressBundleForFasterAccess(IEnumerable<UmaBundleFullInfo> bundles) =>
        Task.WhenAll(bundles.Select(bundle => uncompressedBundlesManager.DecompressBundle(bundle)));

    /// <summary>The copy may be older than what was downloaded since, or gone.</summary>
    private static bool IsCurrent(UmaBundleFullInfo bundle, string unpacked) =>
        File.Exists(unpacked) && bundle.Files.Exists(file =>
            file.Version is not null && Path.GetFileName(unpacked).StartsWith(file.Version, StringComparison.Ordinal));

    /// <summary>The cache may have been emptied since the bundle was downloaded. Then it comes anew.</summary>
    private async Task<AssetBundle?> OpenBundle(string name)
    {
        // A name that was never indexed gives null without a request, since there is no bundle
        // info to fetch by.
        if (_umaBundles.Values.FirstOrDefault(bundle => bundle.Name == name) is not { } bundle) return null;

        var loader = new BundleFileLoader(ravura);
        if (await loader.Load(GetBundlePath(bundle)) is { } file) return file;

        var fetched = await ravura.FetchMainAssetAsync(bundle);
        if (fetched.IsRequestCanceled) throw new OperationCanceledException(); // the user has given up what the bundle was for

        // The path is worked out again, because the unpacked copy may have come or gone during the
        // download.
        return fetched.IsSuccess ? await loader.Load(GetBundlePath(bundle)) : null;
    }

    /// <summary>The unpacked copy, or the file as it was downloaded.</summary>
    private string GetBundlePath(UmaBundleFullInfo bundle)
    {
        // A copy of another version, or a record whose file is gone, falls through to the
        // downloaded file.
        if (uncompressedBundlesManager.GetUnpackedBundlePath(bundle) is { } unpacked && IsCurrent(bundle, unpacked)) return unpacked;

        // Has to match the place where the service keeps its downloads. Bundle 42 is the file
        // AssetBundle in the platform's folder under UmaBundle/42, with the extension added when
        // encryption is on.
        var folder = $"{World.Current.Settings.DataFolder}/Cache/{ravura.Environment}/UmaBundle";
        var path = $"{folder}/{bundle.Id}/{DeviceInfo.Current.Platform}/AssetBundle";
        return ravura.EncryptionEnabled ? path + ravura.TargetExtension : path;
    }

    private sealed class BundleUse(Action end) : IDisposable
    {
        private Action? _end = end;

        public void Dispose()
        {
            _end?.Invoke();
            // Makes a second Dispose do nothing. Otherwise one user would be counted off twice and
            // bundles could go while another still needs them.
            _end = null;
        }
    }
}
