/*
 * Attaches an effect to a character's bone and keeps it there. VfxBinder reads the effect's
 * record, picks the adjustment for the character's gender and passes it to a VfxPositionAdjuster
 * on the effect's object. The adjuster then follows the bone in its late update and looks the bone
 * up again when the character reports an update. It also remembers the effect's own scale and part
 * position, so that Setup can be repeated for another character.
 */
using System.Numerics;
using Extensions;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Assets;

/// <summary>Ties an effect to the bone of a character that its record names.</summary>
public sealed class VfxBinder(IMetadataProvider metadataProvider)
{
    private const long LARGE_HEADED_RACE_ID = 2;

    public void Setup(IVfxAsset vfxAsset, ICharacterAsset characterAsset)
    {
        var model = vfxAsset.RepresentedModel;
        if (string.IsNullOrEmpty(model.AnchorPoint)) return;

        var effect = vfxAsset.SceneObject.Transform;
        // The first adjustment that lists the gender wins. Without one, the effect sits on the
        // bone with no offset or extra turn, in its own scale.
        var adjustment = model.Adjustments?.Find(adjustment => adjustment.GenderIds?.Contains(characterAsset.GenderId) == true);
        var adjuster = vfxAsset.SceneObject.AddOrGetComponent<VfxPositionAdjuster>();
        adjuster.TrackRotation = model.FollowRotation;
        adjuster.PositionSpace = adjustment?.Space;
        adjuster.AdjustPosition = adjustment?.AdjustPosition is { } offset ? new Vector3(offset.X, offset.Y, offset.Z) : null;
        adjuster.AdjustRotation = adjustment?.AdjustRotation is { } turn ? new Vector3(turn.X, turn.Y, turn.Z) : null;
        // Comes after the values above, because it moves the effect at once and uses them.
        adjuster.SetTargetCharacter(characterAsset, model.AnchorPoint);
        // Stored at the first binding only. An effect made at scale 1 and set to 0.5 for one
        // character thus returns to 1 for the next who has no scale of their own, instead of
        // staying at 0.5.
        var ownScale = adjuster.OwnScale ??= effect.LocalScale;
        effect.LocalScale = adjustment?.Scale is { } scale ? new Vector3(scale) : ownScale;

        var hasOnePart = effect.ChildCount == 1 || effect.Children.Count(child => child.SceneObject.IsActive) == 1;
        if (model.AnchorPoint != "head" || !hasOnePart) return;

        var part = effect.GetChild(0);
        var ownPosition = adjuster.OwnPartPosition ??= part.LocalPosition;
        var race = metadataProvider.MetadataStartPack?.GetRaceByGenderId(characterAsset.GenderId);
        part.LocalPosition = race?.Id == LARGE_HEADED_RACE_ID ? Vector3.Zero : ownPosition;
    }
}

/// <summary>Keeps an effect on a character's bone, also when the character gets another body.</summary>
public sealed class VfxPositionAdjuster : Component
{
    private ICharacterAsset? _characterAsset;
    private string _anchorPoint = "";
    private Transform? _targetTransform;

    /// <summary>What the effect was made with, for the next character, who may need no other. Null until it is first bound.</summary>
    public Vector3? OwnScale { get; set; }

    public Vector3? OwnPartPosition { get; set; }

    public bool TrackRotation { get; set; } = true;

    public Vector3? AdjustPosition { get; set; }

    public Space? PositionSpace { get; set; }

    /// <summary>Degrees, in the bone's own frame.</summary>
    public Vector3? AdjustRotation { get; set; }

    public void SetTargetCharacter(ICharacterAsset characterAsset, string anchorPoint)
    {
        // Leaves the previous character first; otherwise its updates would still trigger a search
        // here.
        _characterAsset?.Updated -= FindTarget;
        (_characterAsset, _anchorPoint) = (characterAsset, anchorPoint);
        characterAsset.Updated += FindTarget;
        FindTarget();
    }

    protected override void OnLateUpdate() => UpdatePosition();

    protected override void OnDestroyed() => _characterAsset?.Updated -= FindTarget;

    private void FindTarget()
    {
        var character = _characterAsset!;
        // A name that is not listed, like "head" itself, leads to the head bone.
        var anchor = _anchorPoint switch
        {
            "right_hand" => character.RightHandBoneSceneObject,
            "left_hand" => character.LeftHandBoneSceneObject,
            "spine" => character.SpineBoneSceneObject,
            "mouth" => character.MouthBoneSceneObject,
            "root" => character.View?.SceneObject,
            _ => character.HeadBoneSceneObject,
        };
        _targetTransform = anchor?.Transform;
        UpdatePosition();
    }

    private void UpdatePosition()
    {
        // With no bone to follow, the effect stays where it is.
        if (_targetTransform == null) return;

        var offset = AdjustPosition ?? Vector3.Zero;
        // An offset of (0, 1, 0) lifts the effect one unit straight up in world space. In any
        // other case, null included, it goes along the bone's own Y axis and scales with the bone.
        Transform.Position = PositionSpace == Space.World ? _targetTransform.Position + offset : _targetTransform.TransformPoint(offset);
        if (TrackRotation) Transform.Rotation = _targetTransform.Rotation * Rotations.FromEuler(AdjustRotation ?? Vector3.Zero);
    }
}
