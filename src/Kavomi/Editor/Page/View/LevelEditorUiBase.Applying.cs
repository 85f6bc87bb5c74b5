using Extensions;
using Modules.Amplitude;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.LevelEditor;

public abstract partial class LevelEditorUiBase
{
    protected void OnCameraAnimationSelected(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: CameraAnimationTemplate template }) return;

        OnChangeCameraAnimation(template, () =>
        {
            LevelManager.StopCameraAnimation();
            LevelManager.PlayTeaserClip(template.Id);
        });
    }

    protected void OnCameraAnimationSelectedSilent(AssetSelectionItemModel item)
    {
        if (item is { IsSelected: true, RepresentedObject: CameraAnimationTemplate template }) OnChangeCameraAnimation(template, null);
    }

    protected void OnChangeCameraAnimation(CameraAnimationTemplate template, Action? onComplete)
    {
        var timer = new LoadTimer();
        LevelManager.Change(template, onCompleted: _ =>
        {
            if (LevelManager.TargetEvent.GetCameraController() is { } controller) controller.CameraAnimationTemplateId = template.Id;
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
            variants.AssetSelectionHandler.UnselectAllSelectedItems();
            variants.SetSelectedItems();
            variants.ShowNoItems();
            variants.SetCurrentCameraFilterId(0);
            return;
        }

        variants.SetCurrentCameraFilterId(item.ItemId);
        if (variants.SelectedItem?.ParentAssetId != item.ItemId
            && item.RepresentedObject is CameraFilterInfo { CameraFilterVariants: [var first, ..] })
            variants.SetSelectedItems([first.Id]);
        AmplitudeAssetEventLogger.LogSelectedCameraFilterAmplitudeEvent(item.ItemId);
    }

    protected void OnCameraFilterVariantSelected(AssetSelectionItemModel item)
    {
        var (variant, variants, filters) =
            ((AssetSelectionCameraFilterVariantModel)item, CameraFilterVariantAssetSelector!, CameraFilterAssetSelector!);
        variants.LockItems();
        if (!variant.IsSelected)
        {
            LevelManager.RemoveCameraFilter(variants.UnlockItems);
            return;
        }

        LevelManager.ChangeCameraFilter(variant.CameraFilter, variant.ItemId, _ => variants.UnlockItems());
        AmplitudeAssetEventLogger.LogSelectedCameraFilterVariantAmplitudeEvent(variant.ItemId);
        if (filters.SelectedItem?.ItemId == variant.ParentAssetId) return;

        filters.AssetSelectionHandler.ChangeItemSelection(
            filters.Models.FirstOrDefault(filter => filter.ItemId == variant.ParentAssetId), true);
    }

    protected async void OnOutfitSelected(AssetSelectionItemModel item)
    {
        var outfits = OutfitAssetSelector!;
        PageModel.OnOutfitChangingBegun();
        outfits.LockItems();
        try
        {
            await ChangeOutfit(item);
        }
        finally
        {
            item.ApplyModel();
            outfits.UnlockItems();
            PageModel.OnOutfitChangingEnded();
            if (!IsDestroyed) RefreshSelectedOutfit(LevelManager.TargetEvent, silent: true);
        }
    }

    /// <summary>Fills the outfit selector: favourites first, then what was worn lately. False when the lists could not be had.</summary>
    protected async Task<bool> LoadOutfits(OutfitAssetSelector selector, long genderId)
    {
        const int MOST_OUTFITS = 500;

        var manual = await OutfitsManager.GetOutfitShortInfoList(MOST_OUTFITS, skip: 0, SaveOutfitMethod.Manual, genderId);
        var automatic = await OutfitsManager.GetOutfitShortInfoList(MOST_OUTFITS, skip: 0, SaveOutfitMethod.Automatic, genderId);
        if (manual is null || automatic is null) return false;

        var items = manual.Concat(automatic).Select((outfit, index) => new AssetSelectionOutfitModel(index, THUMBNAIL_RESOLUTION, outfit));
        selector.AddItems(items, initial: true);
        return true;
    }

    private async Task ChangeOutfit(AssetSelectionItemModel item)
    {
        if (!item.IsSelected)
        {
            await LevelManager.RemoveOutfit();
            return;
        }

        var outfit = await OutfitsManager.GetFullOutfit((OutfitShortInfo)item.RepresentedObject);
        if (IsDestroyed) return;

        if (outfit is null) SnackBarHelper.ShowFailSnackBar(_itemTexts.ItemFailed);
        else await LevelManager.ChangeOutfit(outfit);
    }
}
