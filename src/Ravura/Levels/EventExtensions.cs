/*
 * Holds the checks that the rest of this class relies on, and gathers the assets of an event that
 * still have to be bought. ThrowExceptionIfEventIsNull guards the entry points, and Required turns
 * a missing controller into an exception that names its type. GetStoreAssets visits effect, body
 * animations, camera filter and set location in that order, and AddToList decides for each asset.
 */
using System.Diagnostics.CodeAnalysis;
using Models;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.Common;

namespace Extensions;

/// <summary>
/// Reads and changes what an event shows. The controller of a kind is the first of its collection, and an asset and its id are
/// always set together.
/// </summary>
public static partial class EventExtensions
{
    /// <summary>
    /// NotNull tells the compiler that the event is not null once this returns, so callers need no
    /// further check.
    /// </summary>
    public static void ThrowExceptionIfEventIsNull([NotNull] this Event? ev) => ArgumentNullException.ThrowIfNull(ev);

    /// <summary>
    /// Keeps the event's existing list and swaps its contents; calling it without files empties the
    /// list.
    /// </summary>
    public static void SetFiles(this Event ev, params FileInfo[] files)
    {
        ev.ThrowExceptionIfEventIsNull();
        ev.Files ??= [];
        ev.Files.Clear();
        ev.Files.AddRange(files);
    }

    /// <summary>
    /// Two events without a template do not count as using the same one.
    /// </summary>
    public static bool IsUsingTheSameTemplate(this Event target, Event? compare)
    {
        ThrowExceptionIfEventIsNull(target);
        return compare is not null && target.TemplateId is not null && target.TemplateId == compare.TemplateId;
    }

    /// <summary>The assets of the event that have a price and that the user does not own yet.</summary>
    public static List<IPurchasable> GetStoreAssets(this Event ev, PurchasedAssetsData purchasedAssets)
    {
        ev.ThrowExceptionIfEventIsNull();
        var assets = new List<IPurchasable>();
        // Owned ids are fetched per type, as an id is compared only with assets of its own kind.
        AddVfxToList(ev, assets, purchasedAssets.GetPurchasedAssetsByType(DbModelType.Vfx));
        AddBodyAnimationsToList(ev, assets, purchasedAssets.GetPurchasedAssetsByType(DbModelType.BodyAnimation));
        AddCameraFilterToList(ev, assets, purchasedAssets.GetPurchasedAssetsByType(DbModelType.CameraFilter));
        AddSetLocationToList(ev, assets, purchasedAssets.GetPurchasedAssetsByType(DbModelType.SetLocation));
        return assets;
    }

    private static T Required<T>(T? controller) where T : class =>
        controller ?? throw new InvalidOperationException($"The event has no {typeof(T).Name}");

    private static void AddVfxToList(Event ev, List<IPurchasable> assets, long[] owned) => AddToList(ev.GetVfx(), assets, owned);

    private static void AddBodyAnimationsToList(Event ev, List<IPurchasable> assets, long[] owned)
    {
        // Adds one entry per controller, so an unowned animation played by two characters is
        // listed twice.
        foreach (var controller in ev.GetCharacterBodyAnimationControllers()) AddToList(controller.BodyAnimation, assets, owned);
    }

    private static void AddCameraFilterToList(Event ev, List<IPurchasable> assets, long[] owned) =>
        AddToList(ev.GetCameraFilter(), assets, owned);

    /// <summary>
    /// The set location is mandatory here: GetSetLocation throws without its controller, while a
    /// missing effect or camera filter is simply passed over.
    /// </summary>
    private static void AddSetLocationToList(Event ev, List<IPurchasable> assets, long[] owned) =>
        AddToList(ev.GetSetLocation(), assets, owned);

    private static void AddToList<T>(T? asset, List<IPurchasable> assets, long[] owned) where T : class, IEntity, IPurchasable
    {
        // A null asset also fails the first test, so callers may pass what a getter returned. An
        // asset without an offer is never added, whether owned or not.
        if (asset?.AssetOffer is not null && !owned.Contains(asset.Id)) assets.Add(asset);
    }
}
