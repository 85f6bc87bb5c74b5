/*
 * Hands each question about a change to the comparer for that kind of asset. StoreSettings has to
 * come first: it gives every comparer its baseline and keeps the event that HasAssetChanged checks
 * later.
 */
using Extensions;
using Models;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Notes the settings of an event, and later tells which kinds of asset have been changed in it.</summary>
public sealed class EventSettingsStateChecker(IAssetStateComparer[] assetStateComparers)
{
    /// <summary>
    /// The event itself and not a copy, so a check sees the edits made to it since.
    /// </summary>
    private Event? _targetEvent;

    public void StoreSettings(Event targetEvent)
    {
        _targetEvent = targetEvent;
        foreach (var comparer in assetStateComparers) comparer.SaveState(targetEvent);
    }

    public bool HasAssetChanged(DbModelType type)
    {
        var comparer = GetAssetStateComparer(type);
        comparer.Check(_targetEvent ?? throw new InvalidOperationException("No event has been stored to check for settings changes"));
        return comparer.AssetStateChanged;
    }

    public bool HasAnyAssetsChanged(DbModelType[] assetTypes) =>
        assetTypes.Length > 0 ? assetTypes.Any(HasAssetChanged) : throw new InvalidOperationException("No types were provided");

    /// <summary>
    /// Checks for itself, because HasAnyAssetsChanged stops at the first changed type and may not
    /// have reached this comparer. The one registered for the template must implement
    /// ICameraAnimationStateComparer.
    /// </summary>
    public bool HasAnyChangeWhichAffectCameraAnimationPath(Event targetEvent)
    {
        var comparer = (ICameraAnimationStateComparer)GetAssetStateComparer(DbModelType.CameraAnimationTemplate);
        comparer.Check(targetEvent);
        return comparer.IsCameraPathAffectedByChanges;
    }

    public IAssetStateComparer GetAssetStateComparer(DbModelType type) => assetStateComparers.For(type);
}
