using Engine.Avatars;
using Extensions;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;

namespace Modules.KavomiUMA;

/// <summary>Puts clothes on avatars and takes them off.</summary>
public sealed partial class AvatarHelper
{
    private const int HIGHLIGHT_DURATION = 1000;
    private const string SKIN = "Skin";

    /// <summary>Shows with the avatar's next build. False when the item cannot be had; the slot stays as it was then.</summary>
    public Task<bool> SetSlot(Avatar avatar, AccessoryItem item, CancellationToken token = default) => Counted(async () =>
    {
        var wardrobe = item.Wardrobe!;
        await PrepareUmaBundleForWardrobe(wardrobe.Id, token);
        await DownloadBundle(wardrobe.UmaBundle, token);
        await LoadIntoMemory([wardrobe.Name], token);
        var available = AvatarLibrary.Current.RecipesFor(item.Slot).ToArray();
        if (available.Length == 0) Log.Warning($"Wardrobe {item.AssetName} not have associated slot # {item.Slot}");
        else if (Array.Find(available, recipe => recipe.Name == item.AssetName) is not { } found)
            Log.Warning($"Wardrobe {item.AssetName} not have associated recipe");
        else
        {
            avatar.SetSlot(found);
            RememberBundles(item);
            return true;
        }

        return false;
    });

    /// <summary>Puts an item on in place of others.</summary>
    /// <exception cref="InvalidOperationException">It cannot be had; the avatar is as it was.</exception>
    public Task ApplySlot(
        Avatar avatar, AccessoryItem itemToApply, IReadOnlyCollection<AccessoryItem> itemsToRemove,
            IEnumerable<AccessoryItem> initialItems, CancellationToken token = default) => Counted(async () =>
    {
        if (itemsToRemove.Count > 0) await RequireUnderwear(avatar);
        if (!await SetSlot(avatar, itemToApply, token)) throw new InvalidOperationException($"{itemToApply.AssetName} cannot be worn.");

        Remove(avatar, itemsToRemove);
        avatar.Build();
        var worn = initialItems.Except(itemsToRemove).Where(item => item.Slot != itemToApply.Slot).Append(itemToApply);
        UpdateUnderwearStates(avatar, worn.Select(item => item.Wardrobe));
        await WaitWhileAvatarCreated(avatar, token);
    });

    /// <param name="avatar">The one that takes something off.</param>
    /// <param name="slot">From where.</param>
    /// <param name="wardrobes">What stays on.</param>
    /// <param name="itemsToRemove">What goes too.</param>
    /// <exception cref="IOException">There would be nothing below it; the avatar is as it was.</exception>
    public Task ClearSlot(
        Avatar avatar, string slot, IReadOnlyCollection<WardrobeFullInfo> wardrobes,
        IReadOnlyCollection<AccessoryItem>? itemsToRemove = null) => Counted(async () =>
    {
        await RequireUnderwear(avatar);
        avatar.ClearSlot(slot);
        Remove(avatar, itemsToRemove ?? []);
        avatar.Build();
        UpdateUnderwearStates(avatar, wardrobes);
        await WaitWhileAvatarCreated(avatar);
    });

    /// <summary>Shows an item on the avatar for a moment; what it covered comes back.</summary>
    public async void ShowHighlightingWardrobe(AccessoryItem wardrobe, Avatar avatar) => await Counted(async () =>
    {
        var former = avatar.Wardrobe.GetValueOrDefault(wardrobe.Slot);
        if (!await SetSlot(avatar, wardrobe)) return;

        var active = _activeBundlesInSlots.LastOrDefault(pair => pair.Key == wardrobe.Slot);
        avatar.Build();
        await Task.Delay(HIGHLIGHT_DURATION);
        if (avatar == null) return;

        if (avatar.Wardrobe.GetValueOrDefault(wardrobe.Slot)?.Name == wardrobe.AssetName)
        {
            if (former is null) avatar.ClearSlot(wardrobe.Slot);
            else avatar.SetSlot(former);
            avatar.Build();
            await WaitWhileAvatarCreated(avatar);
        }

        WhenUnused(() =>
        {
            var index = _activeBundlesInSlots.IndexOf(active);
            if (index >= 0) UnloadActive(index);
        });
    });

    /// <summary>Replaces all that is worn. Shows with the avatar's next build.</summary>
    public Task SetWardrobeList(Avatar avatar, IReadOnlyCollection<WardrobeFullInfo> wardrobes) => Counted(async () =>
    {
        // A colour variant needs the bundle with its mesh, which the index may have forgotten since it was worn.
        ProcessWardrobesFullInfo(wardrobes);
        await LoadBundleList([.. wardrobes.Select(wardrobe => wardrobe.UmaBundle), .. GlobalBundlesOf(avatar)], CancellationToken.None);
        avatar.ClearSlots();
        foreach (var wardrobe in wardrobes)
        {
            if (clothesCabinet.GetWardrobeItem(wardrobe.Id) is AccessoryItem item) await SetSlot(avatar, item);
        }
    });

    /// <param name="avatar">The one that puts it on.</param>
    /// <param name="outfit">May have nothing that fits some parts of the body.</param>
    /// <param name="genderId">Whose body it is.</param>
    /// <param name="worn">What the avatar wears now, and keeps on there.</param>
    /// <param name="token">Ends it.</param>
    /// <exception cref="IOException">Not all of it could be downloaded; the avatar is as it was.</exception>
    public Task ApplyOutfit(
        Avatar avatar, OutfitFullInfo outfit, long genderId, IReadOnlyCollection<WardrobeFullInfo> worn,
        CancellationToken token = default) => Counted(async () =>
    {
        var stopWatch = stopWatchProvider.GetStopWatch();
        stopWatch.Restart();
        var wardrobes = SelectWardrobesToApply(outfit, genderId, worn);
        UmaBundleFullInfo[] bundles = [.. wardrobes.Select(wardrobe => wardrobe.UmaBundle), .. GenderGlobalBundles(genderId)];
        ProcessWardrobesFullInfo(wardrobes);
        if (!await LoadBundleList(bundles, token) && !token.IsCancellationRequested)
            throw new IOException($"Outfit {outfit.Id} could not be downloaded.");

        if (!token.IsCancellationRequested && avatar != null)
        {
            SetOutfitColors(avatar, outfit);
            await SetOutfitWardrobeList(avatar, wardrobes, token);
            avatar.Build();
            UpdateUnderwearStatesDelayed(avatar, wardrobes, token);
            amplitudeAssetEventLogger.LogSelectedOutfitAmplitudeEvent(outfit.Id, stopWatch.ElapsedMilliseconds.ToSecondsClamped());
            UnloadNotUsedByAvatarBundles();
        }

        stopWatch.Stop();
        stopWatchProvider.Dispose(stopWatch);
    });

    /// <summary>Goes back to the recipe and clothes from before an outfit.</summary>
    /// <exception cref="InvalidDataException">They cannot be had.</exception>
    public Task UnapplyOutfit(Avatar avatar, IReadOnlyCollection<WardrobeFullInfo> items, string recipe, long genderId,
        CancellationToken token = default) => Counted(async () =>
    {
        ProcessWardrobesFullInfo(items);
        await LoadBundleList([.. items.Select(item => item.UmaBundle)], token);
        if (token.IsCancellationRequested) return;

        if (!await LoadAvatar(avatar, recipe, genderId, items, null, token) && !token.IsCancellationRequested)
            throw new InvalidDataException("The clothes from before the outfit could not be put on.");
    });

    public List<WardrobeFullInfo> SelectWardrobesForGender(
        OutfitFullInfo outfit, long genderId, IReadOnlyCollection<WardrobeFullInfo>? worn = null) =>
        [.. outfit.GetWardrobesForGender(genderId, worn)];

    /// <summary>
    /// What <see cref="ApplyOutfit"/> puts on: non-binary characters wear an outfit's female pieces. One that no woman can wear, such as
    /// their own look with a beard, has only theirs.
    /// </summary>
    public List<WardrobeFullInfo> SelectWardrobesToApply(
        OutfitFullInfo outfit, long genderId, IReadOnlyCollection<WardrobeFullInfo>? worn = null)
    {
        var isForWomen = outfit.GenderWardrobes?.ContainsKey(characterManagerConfig.FemaleId) == true;
        return SelectWardrobesForGender(
            outfit, genderId == characterManagerConfig.NonBinaryId && isForWomen ? characterManagerConfig.FemaleId : genderId, worn);
    }

    private void Remove(Avatar avatar, IReadOnlyCollection<AccessoryItem> items)
    {
        foreach (var item in items)
        {
            avatar.ClearSlot(item.Slot);
            UnloadSlotBundle(item.Slot);
        }
    }

    /// <summary>It may have failed to load with the editor.</summary>
    private async Task RequireUnderwear(Avatar avatar)
    {
        if (!await LoadBundleList(GlobalBundlesOf(avatar), CancellationToken.None))
            throw new IOException("The underwear could not be downloaded.");
    }

    /// <summary>What all bodies of its gender share, such as underwear.</summary>
    private UmaBundleFullInfo[] GlobalBundlesOf(Avatar avatar) =>
        metadataProvider.MetadataStartPack!.GetGenderByUmaRaceName(avatar.ActiveRace) is { } gender
            ? [.. GenderGlobalBundles(gender.Id)] : [];

    private async Task SetOutfitWardrobeList(Avatar avatar, IEnumerable<WardrobeFullInfo> wardrobes, CancellationToken token)
    {
        avatar.ClearSlots();
        _activeBundlesInSlots.Clear();
        foreach (var wardrobe in wardrobes)
        {
            ProcessWardrobeFullInfo(wardrobe);
            if (clothesCabinet.GetWardrobeItem(wardrobe.Id) is AccessoryItem item) await SetSlot(avatar, item, token);
        }
    }

    /// <summary>An outfit never changes the skin.</summary>
    private void SetOutfitColors(Avatar avatar, OutfitFullInfo outfit)
    {
        foreach (var name in avatar.SharedColors.Keys.Where(name => name.EndsWith(Avatar.DYE, StringComparison.Ordinal)))
            avatar.SetColor(name, default);

        foreach (var color in outfit.UmaSharedColors ?? [])
        {
            if (clothesCabinet.GetUmaSharedColor(color.UmaSharedColorId) is { Name: not SKIN } shared)
                avatar.SetColor(shared.Name, default(Color32).ConvertFromIntColor(color.Color));
        }
    }

    private async Task<WardrobeFullInfo[]> PrepareWardrobesByName(long genderId, IEnumerable<string> names)
    {
        var result = await ravura.GetWardrobeList(genderId, [.. names]);
        return result.IsSuccess ? result.Models : throw new IOException($"The clothes could not be found: {result.ErrorMessage}");
    }
}
