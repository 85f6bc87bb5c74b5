/*
 * Puts characters, effects and captions on the spawn positions of a set location's scene and takes
 * them away again. SetLocationAsset asks the provider for the control that fits an asset's type
 * and calls Attach, ResetPosition or Detach on it. The base Attach moves the object into the
 * scene, gives it its parent and then calls the virtual ResetPosition, so a subclass can change
 * the placing without repeating the move. Detach sends the object to the persistent scene.
 */
using System.Numerics;
using Extensions;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Assets.AssetDependencies.AssetSceneMovers;

/// <summary>Puts assets of one kind on the places of a set location.</summary>
public abstract class AssetAttachingControl(Scene scene, ISceneObjectHelper sceneObjectHelper)
{
    public abstract DbModelType Type { get; }

    public virtual void Attach(ISceneObject asset, CharacterSpawnPositionInfo spawnPosition, Transform targetParent)
    {
        // The move has to come before the parenting, since SceneObjectHelper clears the parent
        // when it moves an object.
        sceneObjectHelper.MoveAssetToScene(asset, scene);
        asset.SceneObject.SetParent(targetParent);
        ResetPosition(asset, spawnPosition);
    }

    /// <summary>
    /// Position and rotation are local, so zero and identity mean exactly on the parent's place.
    /// </summary>
    public virtual void ResetPosition(ISceneObject asset, CharacterSpawnPositionInfo spawnPosition) =>
        (asset.SceneObject.Transform.LocalPosition, asset.SceneObject.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);

    /// <summary>
    /// Once in the persistent scene, the asset is not lost when the set location's scene is
    /// unloaded.
    /// </summary>
    public virtual void Detach(ISceneObject asset) => sceneObjectHelper.MoveAssetToPersistantScene(asset);
}

/// <summary>Places can ask for characters of some genders to stand elsewhere, or to be smaller.</summary>
public sealed class CharacterAttachingControl(Scene scene, ISceneObjectHelper sceneObjectHelper)
    : AssetAttachingControl(scene, sceneObjectHelper)
{
    public override DbModelType Type => DbModelType.Character;

    public override void Attach(ISceneObject asset, CharacterSpawnPositionInfo spawnPosition, Transform targetParent)
    {
        // The base call already runs the ResetPosition below, offset included, so only the scale
        // is left to set.
        base.Attach(asset, spawnPosition, targetParent);
        var character = (ICharacterAsset)asset;
        // Without an adjustment the scale is set to 1, which also undoes the scale of a former
        // place. ResetPosition leaves the scale alone.
        character.SetScale(FindAdjustment(character, spawnPosition)?.Scale ?? 1);
    }

    public override void ResetPosition(ISceneObject asset, CharacterSpawnPositionInfo spawnPosition)
    {
        // The base sets the position to zero first, so repeated resets do not add up: with an
        // AdjustY of 0.2 the character ends at 0.2 each time.
        base.ResetPosition(asset, spawnPosition);
        if (FindAdjustment((ICharacterAsset)asset, spawnPosition) is { } adjustment)
            asset.SceneObject.Transform.LocalPosition += new Vector3(adjustment.AdjustX, adjustment.AdjustY, adjustment.AdjustZ);
    }

    /// <summary>
    /// The first adjustment that lists the character's gender wins. Null when the place has no
    /// adjustments or none fits.
    /// </summary>
    private static SpawnPositionAdjustment? FindAdjustment(ICharacterAsset character, CharacterSpawnPositionInfo spawnPosition) =>
        spawnPosition.Adjustments?.Find(adjustment => adjustment.GenderIds.Contains(character.GenderId));
}

public sealed class DefaultAssetAttachingControl(Scene scene, ISceneObjectHelper sceneObjectHelper, DbModelType type)
    : AssetAttachingControl(scene, sceneObjectHelper)
{
    public override DbModelType Type => type;
}

/// <summary>A caption covers the picture wherever the characters stand, so it hangs on a rectangle of the screen's size.</summary>
public sealed class CaptionAttachingControl(Scene scene, ISceneObjectHelper sceneObjectHelper)
    : AssetAttachingControl(scene, sceneObjectHelper)
{
    /// <summary>
    /// Made once with the control and shared by the captions of this scene.
    /// </summary>
    private readonly RectTransform _picture = CreatePicture(scene);

    public override DbModelType Type => DbModelType.Caption;

    /// <summary>
    /// The spawn position's own transform is ignored; the caption is parented to the shared
    /// rectangle instead.
    /// </summary>
    public override void Attach(ISceneObject asset, CharacterSpawnPositionInfo spawnPosition, Transform targetParent) =>
        base.Attach(asset, spawnPosition, _picture);

    /// <summary>
    /// Replaces the base's zeroing: a caption fills its parent rather than standing at a point of
    /// it. The asset's object must have a Rect.
    /// </summary>
    public override void ResetPosition(ISceneObject asset, CharacterSpawnPositionInfo spawnPosition) => asset.SceneObject.Rect!.Stretch();

    public override void Detach(ISceneObject asset)
    {
        // SetLocationAsset hands the caption its camera on attaching; it is taken back here, so
        // that the caption does not hold on to a camera of the scene it has left.
        base.Detach(asset);
        ((ICaptionAsset)asset).SetCamera(null);
    }

    private static RectTransform CreatePicture(Scene scene)
    {
        var picture = SceneObject.CreateRect("Captions");
        picture.MoveTo(scene);
        picture.Rect!.Stretch();
        return picture.Rect;
    }
}

/// <summary>The controls of one set location's scene. Only characters, effects and captions have one.</summary>
public sealed class AssetAttachingControlProvider(Scene scene, ISceneObjectHelper sceneObjectHelper)
{
    private readonly AssetAttachingControl[] _assetAttachingControls =
    [
        new CharacterAttachingControl(scene, sceneObjectHelper),
        new DefaultAssetAttachingControl(scene, sceneObjectHelper, DbModelType.Vfx),
        new CaptionAttachingControl(scene, sceneObjectHelper),
    ];

    /// <summary>
    /// Throws InvalidOperationException for a type that has no control.
    /// </summary>
    public AssetAttachingControl GetControl(DbModelType type) => _assetAttachingControls.First(control => control.Type == type);
}
