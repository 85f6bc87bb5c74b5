/*
 * Fills in price and season level when the cell is initialised, and restyles title and tile
 * whenever the selection is shown. Both overrides call the base class first and then add their
 * part. The derived class for body animations changes only when a tap is accepted.
 */
using System.Numerics;
using Engine.Tweens;
using Extensions;
using Modules.Amplitude;
using Ravura.Models.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>A cell with title, price and season level, whose thumbnail draws back inside a ring when it is selected.</summary>
public class AssetSelectionAnimatedItemView : AssetSelectionItemView
{
    private const double ANIMATION_DURATION = 0.2;
    private const float SELECTED_SCALE = 0.88f;

    [Inject] private AmplitudeManager _amplitudeManager = null!;

    private bool IsForSale =>
        ItemType is DbModelType.SetLocation or DbModelType.BodyAnimation or DbModelType.CameraFilter or DbModelType.Vfx;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        var showsPrice = IsForSale && _amplitudeManager.IsShoppingCartFeatureEnabled();
        // Null for an object without a level requirement, which hides the badge and leaves its
        // text empty.
        var level = (Item.RepresentedObject as IMinLevelRequirable)?.SeasonLevel;
        Cell.Price!.SceneObject.SetActive(showsPrice);
        // The cast relies on each type listed in IsForSale being IPurchasable; adding one that is
        // not would throw here.
        if (showsPrice) Cell.Price.SetCost(((IPurchasable)Item.RepresentedObject).AssetOffer, Item.IsPurchased);
        Cell.LevelBadge!.SetActive(showsPrice && level.HasValue);
        Cell.LevelText!.Text = $"{level}";
    }

    protected override void ShowSelection(bool isAnimated)
    {
        base.ShowSelection(isAnimated);
        Cell.Title.Color = Look.Current.GetColor(Item.IsSelected ? "cloud" : "mist");
        Cell.Title.Weight = Item.IsSelected ? 800 : 600;
        // A tween still running from the last change would otherwise go on pulling the tile to its
        // old scale, even after the scale is set directly.
        MotionRunner.KillAllOf(Cell.Tile);
        var scale = Item.IsSelected ? SELECTED_SCALE : 1;
        if (isAnimated) Cell.Tile.ScaleTo(scale, ANIMATION_DURATION).With(Ease.OutCubic).InRealTime().Play();
        else Cell.Tile.LocalScale = new Vector3(scale);
    }
}

/// <summary>A move cannot be chosen while the character is being dressed.</summary>
public sealed class AssetSelectionBodyAnimationItemView : AssetSelectionAnimatedItemView
{
    protected override bool CanBeTapped => !LevelManager.IsChangingOutfit;
}
