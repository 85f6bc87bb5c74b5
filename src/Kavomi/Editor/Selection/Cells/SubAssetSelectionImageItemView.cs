using Engine.Tweens;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>A variant of a filter or a spawn position, at the side of the scene. The selected one grows.</summary>
public class SubAssetSelectionImageItemView : AssetSelectionItemView
{
    private const double SCALE_DURATION = 0.2;
    private const float SELECTED_SCALE = 1.2f;

    protected override void ShowSelection(bool isAnimated)
    {
        base.ShowSelection(isAnimated);
        MotionRunner.KillAllOf(Cell.Tile);
        var motion = new Sequence()
            .Append(Cell.Tile.ScaleTo(Item.IsSelected ? SELECTED_SCALE : 1, SCALE_DURATION))
            .Join(Cell.Marker!.FadeTo(Item.IsSelected ? 1 : 0, SCALE_DURATION))
            .For(Cell.Tile).InRealTime().Play();
        if (!isAnimated) motion.Complete();
    }
}

/// <summary>A spawn position, with a sign for whether one stands, walks or sits there.</summary>
public sealed class SetLocationSubAssetSelectionImageItemView : SubAssetSelectionImageItemView
{
    [Expected] private Image _movementTypeImage = null!;

    [Inject] private IMovementTypeThumbnailsProvider _movementTypeThumbnailsProvider = null!;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        var position = (CharacterSpawnPositionInfo)Item.RepresentedObject;
        _movementTypeImage.Sprite = position.MovementTypeId is { } id ? _movementTypeThumbnailsProvider.GetThumbnail(id) : null;
        _movementTypeImage.SceneObject.SetActive(_movementTypeImage.Sprite != null);
    }
}
