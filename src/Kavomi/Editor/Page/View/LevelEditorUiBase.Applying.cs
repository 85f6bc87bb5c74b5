/*
 * Carries a choice made in an asset selector over to the target event through the level manager.
 * Most handlers first check that the item is selected and of the expected type, then start a
 * change whose callback updates the selectors, the camera and the usage log. Some choices depend
 * on each other: a spawn point may first need its location, a camera filter works through a
 * variant, and an effect may bring its own body animation. In those cases one handler selects an
 * item in the other selector, and that selector's handler completes the change.
 */
using Extensions;
using Modules.Amplitude;
using Modules.CameraSystem.CameraSystemCore;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.LevelEditor;

// Applies to the target event what is chosen in a selector.
public abstract partial class LevelEditorUiBase
{
    /// <summary>
    /// Private to this class, so a derived page that needs the camera system injects a field of its
    /// own.
    /// </summary>
    [Inject] private ICameraSystem _cameraSystem = null!;

    /// <summary>Whether the cast may get other moves, which suit the place or spot that was chosen.</summary>
    protected virtual bool AllowChangingAnimations => true;

    protected void OnBodyAnimationSelected(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: BodyAnimationInfo animation }) return;

        // The tied effect has to be looked up before the change, because afterwards the event no
        // longer holds the move that ties them.
        var (timer, tiedVfx) = (new LoadTimer(), FindVfxTiedToMove());
        LevelManager.ChangeBodyAnimation(animation, () =>
        {
            RecenterLiveCamera();
            AmplitudeAssetEventLogger.LogSelectedBodyAnimationAmplitudeEvent(item.ItemId, timer.Seconds);
            // Not silent, since the effect has to leave the event along with its move and not just
            // lose its mark in the selector.
            tiedVfx?.SetIsSelected(false, silent: false);
        });
    }

    protected void OnSpawnPointSelected(AssetSelectionItemModel item)
    {
        if (!item.IsSelected) return;

        AmplitudeAssetEventLogger.LogSelectedSpawnPositionAmplitudeEvent(item.ItemId);
        var locations = SetLocationAssetSelector!;
        // A spot in another location only selects that location here. With location 3 selected and
        // spot 12 of location 5 chosen, location 5 becomes selected, and OnSetLocationSelected
        // passes spot 12 on with the change.
        if (locations.SelectedItem?.ItemId != item.ParentAssetId)
        {
            locations.AssetSelectionHandler.ChangeItemSelection(
                locations.Models.FirstOrDefault(place => place.ItemId == item.ParentAssetId), true);
            return;
        }

        var setLocation = LevelManager.GetRequiredTargetEvent().GetSetLocation();
        // The selector may already show a location that is still loading while the event holds the
        // old one. The spot is applied only if the event's own location contains it.
        if (setLocation.Id == item.ParentAssetId && setLocation.GetSpawnPositions().Find(spot => spot.Id == item.ItemId) is { } position)
            LevelManager.ChangeCharacterSpawnPosition(position, AllowChangingAnimations);
    }

    protected void OnVoiceFilterSelected(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: VoiceFilterFullInfo filter }) return;

        LevelManager.Change(filter);
        PageModel.OnVoiceFilterClicked(filter);
        AmplitudeAssetEventLogger.LogSelectedVoiceFilterAmplitudeEvent(filter.Id);
    }

    protected void OnVfxSelected(AssetSelectionItemModel item)
    {
        // A deselected item, or one that is not an effect, clears the effects from the event.
        if (item is not { IsSelected: true, RepresentedObject: VfxInfo vfx })
        {
            LevelManager.RemoveAllVfx();
            return;
        }

        VFXAssetSelector!.LockItems();
        if (vfx.BodyAnimationAndVfx is null)
        {
            ChangeVfx(vfx);
            return;
        }

        // An effect with its own move waits until that move is in the event, so the two belong
        // together when the effect starts.
        LevelManager.ChangeBodyAnimation(vfx.BodyAnimationAndVfx.BodyAnimation, () =>
        {
            RecenterLiveCamera();
            // The item can lose its selection while the move loads, and then the effect must not
            // be added any more.
            if (item.IsSelected) ChangeVfx(vfx);
        });
    }

    protected void OnSetLocationSelected(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: SetLocationFullInfo setLocation }) return;

        // Looked up before the change, as the new location may replace the move that the effect
        // follows.
        var (timer, tiedVfx) = (new LoadTimer(), FindVfxTiedToMove());
        var spawnPoint = SpawnPositionAssetSelector!.SelectedItem;
        // A snack bar left from an earlier choice goes first. The new one has no time limit and is
        // hidden by OnSetLocationApplied.
        HideAssetLoadingSnackBar();
        SnackBarHelper.ShowAssetLoadingSnackBar(float.PositiveInfinity);
        // The selected spot goes along only if it lies in this location: spot 12 of location 5 is
        // passed for location 5, but for location 6 the argument is null. The effect is deselected
        // only if the change also replaced the body animation.
        LevelManager.ChangeSetLocation(
            setLocation,
            (_, otherChanges) =>
            {
                OnSetLocationApplied(item, timer);
                if (otherChanges.Contains(DbModelType.BodyAnimation)) tiedVfx?.SetIsSelected(false, silent: false);
            },
            spawnPositionId: spawnPoint?.ParentAssetId == setLocation.Id ? spawnPoint.ItemId : null,
            AllowChangingAnimations);
    }

    protected void OnCameraAnimationSelected(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: CameraAnimationTemplate template }) return;

        // The teaser plays only after the template is in place, and the running camera animation
        // is stopped first.
        OnChangeCameraAnimation(template, () =>
        {
            LevelManager.StopCameraAnimation();
            LevelManager.PlayTeaserClip(template.Id);
        });
    }

    /// <summary>
    /// Applies the template like OnCameraAnimationSelected but plays no teaser.
    /// </summary>
    protected void OnCameraAnimationSelectedSilent(AssetSelectionItemModel item)
    {
        if (item is { IsSelected: true, RepresentedObject: CameraAnimationTemplate template }) OnChangeCameraAnimation(template, null);
    }

    protected void OnChangeCameraAnimation(CameraAnimationTemplate template, Action? onComplete)
    {
        var timer = new LoadTimer();
        LevelManager.Change(template, onCompleted: _ =>
        {
            // An event without a camera controller is left as it is. The id is stored before
            // onComplete, so the callback already finds the new template in the event.
            LevelManager.GetRequiredTargetEvent().GetCameraController()?.CameraAnimationTemplateId = template.Id;
            onComplete?.Invoke();
            AmplitudeAssetEventLogger.LogSelectedCameraTemplateAmplitudeEvent(template.Id, timer.Seconds);
        });
    }

    /// <summary>A filter reaches the event through one of its variants.</summary>
    protected void OnCameraFilterAssetSelected(AssetSelectionItemModel item)
    {
        var variants = CameraFilterVariantAssetSelector!;
        if (!item.IsSelected)
        {
            // Without a filter there is nothing to choose a variant from, so the variant selector
            // loses its selection and its items, and its current filter id becomes 0.
            variants.AssetSelectionHandler.UnselectAllSelectedItems();
            variants.SetSelectedItems();
            variants.ShowNoItems();
            variants.SetCurrentCameraFilterId(0);
            return;
        }

        variants.SetCurrentCameraFilterId(item.ItemId);
        // Keeps a variant that already belongs to the filter. With filter 4 and its variants 41
        // and 42, a selected 42 stays, while a variant of filter 3 gives way to 41.
        if (variants.SelectedItem?.ParentAssetId != item.ItemId
            && item.RepresentedObject is CameraFilterInfo { CameraFilterVariants: [var first, ..] })
            variants.SetSelectedItems([first.Id]);
        AmplitudeAssetEventLogger.LogSelectedCameraFilterAmplitudeEvent(item.ItemId);
    }

    protected void OnCameraFilterVariantSelected(AssetSelectionItemModel item)
    {
        var (variant, variants, filters) =
            ((AssetSelectionCameraFilterVariantModel)item, CameraFilterVariantAssetSelector!, CameraFilterAssetSelector!);
        // Stays locked until the level manager reports completion; both branches hand over the
        // unlocking as a callback.
        variants.LockItems();
        if (!variant.IsSelected)
        {
            filters.SetSelectedItems();
            LevelManager.RemoveCameraFilter(variants.UnlockItems);
            return;
        }

        LevelManager.ChangeCameraFilter(variant.CameraFilter, variant.ItemId, _ => variants.UnlockItems());
        AmplitudeAssetEventLogger.LogSelectedCameraFilterVariantAmplitudeEvent(variant.ItemId);
        // Stops the two selectors from calling each other endlessly. If the filter has to be
        // selected here, OnCameraFilterAssetSelected finds that this variant already has the right
        // parent and leaves it.
        if (filters.SelectedItem?.ItemId == variant.ParentAssetId) return;

        filters.AssetSelectionHandler.ChangeItemSelection(
            filters.Models.FirstOrDefault(filter => filter.ItemId == variant.ParentAssetId), true);
    }

    protected async void OnOutfitSelected(AssetSelectionItemModel item)
    {
        var outfits = OutfitAssetSelector!;
        PageModel.OnOutfitChangingBegun();
        outfits.LockItems();
        // The caller cannot await this handler, so the state is restored in the finally block,
        // also when the change fails or is cancelled.
        try
        {
            await ChangeOutfit(item);
        }
        finally
        {
            item.ApplyModel();
            outfits.UnlockItems();
            PageModel.OnOutfitChangingEnded();
            // The page can be destroyed during the wait. Otherwise the selection is read from the
            // event, which shows the outfit really worn even if the change did not succeed.
            if (!IsDestroyed) RefreshSelectedOutfit(LevelManager.GetRequiredTargetEvent(), silent: true);
        }
    }

    private Task ChangeOutfit(AssetSelectionItemModel item)
    {
        if (!item.IsSelected) return LevelManager.RemoveOutfit();

        var outfit = (OutfitShortInfo)item.RepresentedObject;
        // The selector holds only the short form of an outfit. The id is known at once, and the
        // full data is fetched by the function when it is asked for.
        return LevelManager.ChangeOutfit(new Chosen<OutfitFullInfo>(outfit.Id, token => OutfitsManager.GetFullOutfit(outfit, token)));
    }

    private void ChangeVfx(VfxInfo vfx) => LevelManager.Change(vfx, onCompleted: _ =>
    {
        AmplitudeAssetEventLogger.LogSelectedVfxAmplitudeEvent(vfx.Id);
        VFXAssetSelector!.UnlockItems();
    });

    private void OnSetLocationApplied(AssetSelectionItemModel item, LoadTimer timer)
    {
        HideAssetLoadingSnackBar();
        SpawnPositionAssetSelector!.SetCurrentSetLocationId(item.ItemId);
        item.ApplyModel();
        // The spot is read from the event, because the location may have been changed without a
        // wanted spot. Silent, so that it is not taken for a new choice by the user.
        SpawnPositionAssetSelector.SetSelectedItems([LevelManager.GetRequiredTargetEvent().CharacterSpawnPositionId], silent: true);
        OnSetLocationShown();
        AmplitudeAssetEventLogger.LogSelectedSetLocationAmplitudeEvent(item.ItemId, timer.Seconds);
    }

    /// <summary>An effect that follows its own move goes with it, also while it is still on its way into the event.</summary>
    private AssetSelectionItemModel? FindVfxTiedToMove()
    {
        // Two signs count: a character already plays the chosen effect's own move, or the event
        // holds an animation that came with an effect. Without either, or with no effect selected,
        // the result is null and the callers leave the effects alone.
        var (ev, chosen) = (LevelManager.GetRequiredTargetEvent(), VFXAssetSelector?.SelectedItem);
        var ownMove = (chosen?.RepresentedObject as VfxInfo)?.BodyAnimationAndVfx?.BodyAnimation;
        var isMoving = ownMove is not null && ev.GetCharacterBodyAnimationControllersWithAnimationId(ownMove.Id).Length > 0;
        return isMoving || ev.GetAnimationOfVfx() is not null ? chosen : null;
    }

    private void RecenterLiveCamera()
    {
        if (!PageModel.IsPostRecordEditorOpened) _cameraSystem.RecenterFocus();
    }
}
