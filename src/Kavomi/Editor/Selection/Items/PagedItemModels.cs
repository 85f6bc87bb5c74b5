/*
 * Wraps body animations, effects, camera filters, set locations and characters as entries of an
 * asset selector. The classes hand id, category, name, resolution and the asset itself to
 * AssetTimeTrackedModel and add only what differs for their kind. A character can also enter as a
 * proxy, without thumbnail source and category; it gets its access from the loaded entry when
 * UpdateProxy is called.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.LevelEditor.Selection;

public sealed class AssetSelectionBodyAnimationModel(Resolution resolution, BodyAnimationInfo animation, string categoryName)
    : AssetTimeTrackedModel<BodyAnimationInfo>(
        animation.Id, animation.BodyAnimationCategoryId, categoryName, animation.Name.Localized(), animation, resolution, animation);

public sealed class AssetSelectionVfxModel(Resolution resolution, VfxInfo vfx, string categoryName)
    : AssetTimeTrackedModel<VfxInfo>(vfx.Id, vfx.VfxCategoryId, categoryName, vfx.Name.Localized(), vfx, resolution, vfx);

public sealed class AssetSelectionCameraFilterModel(Resolution resolution, CameraFilterInfo filter, string categoryName)
    : AssetTimeTrackedModel<CameraFilterInfo>(
        filter.Id, filter.CameraFilterCategoryId, categoryName, filter.Name.Localized(), filter, resolution, filter);

public sealed class AssetSelectionSetLocationModel(Resolution resolution, SetLocationFullInfo location, string categoryName)
    : AssetTimeTrackedModel<SetLocationFullInfo>(
        location.Id, location.CategoryId, categoryName, location.Name.Localized(), location, resolution, location)
{
    /// <summary>
    /// Picking an unselected location is applied at once; for a selected one this gives false.
    /// </summary>
    protected override bool IsAppliedAtOnce(bool isSelected) => !isSelected;
}

public sealed class AssetSelectionCharacterModel : AssetTimeTrackedModel<CharacterInfo>
{
    /// <summary>
    /// Without checkAccess the entry is accessible whatever the character's Access says; with it,
    /// only ForFriends will do.
    /// </summary>
    public AssetSelectionCharacterModel(Resolution resolution, CharacterInfo character, long categoryId, bool checkAccess)
        : base(character.Id, categoryId, "", character.Name, character, resolution, character) =>
        HasAccess = !checkAccess || character.Access == CharacterAccess.ForFriends;

    /// <summary>A proxy for a character that stands in the event already.</summary>
    public AssetSelectionCharacterModel(CharacterFullInfo character)
        : base(character.Id, 0, "", character.Name, null, Resolution._32x32, character) => IsProxy = true;

    /// <summary>
    /// Stays false on a proxy until UpdateProxy copies it or a caller sets it.
    /// </summary>
    public bool HasAccess { get; set; }

    public override void UpdateProxy(AssetSelectionItemModel realModel)
    {
        // Copied before the base call, so that code run from there already finds the new access.
        if (IsProxy && realModel is AssetSelectionCharacterModel character) HasAccess = character.HasAccess;
        base.UpdateProxy(realModel);
    }
}
