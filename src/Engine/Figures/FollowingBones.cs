using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>The bones of a figure that no clip moves: they follow a joint, so that skin bends and skirts go along with it.</summary>
internal sealed class FollowingBones
{
    /// <summary>
    /// How far a skirt follows a leg that hardly moves, and from which angle on wholly; between which angles it comes to lie on it.
    /// </summary>
    private const float HANGING = 0.6f, FOLLOWING = 55, RISING = 12, LYING = 70;

    private (Transform Bend, Transform Joint)[] _bends = [];
    private (Transform Lap, Transform Joint)[] _laps = [];
    private (SkinnedMeshRenderer Cloth, int[] Shapes)[] _skirts = [];

    /// <summary>To be called before <see cref="FindSkirts"/>.</summary>
    public void FindBones(Transform[] bones) => (_bends, _laps) = (FindFollowers(bones, Figure.BEND), FindFollowers(bones, Figure.LAP));

    /// <summary>Finds what hangs on the legs, after garments or the body's build have changed.</summary>
    public void FindSkirts(IEnumerable<Garment> worn, string build)
    {
        foreach (var (cloth, shapes) in _skirts)
        {
            foreach (var shape in shapes) cloth.SetBlendShapeWeight(shape, 0);
        }

        _skirts =
        [
            .. worn.Select(garment => garment.GetComponent<SkinnedMeshRenderer>()!)
                .Select(cloth => (Cloth: cloth, Shapes: FindLapShapes(cloth, build)))
                .Where(skirt => skirt.Shapes.Any(shape => shape >= 0))
        ];
    }

    public void Follow()
    {
        foreach (var (bend, joint) in _bends) bend.LocalRotation = Quaternion.Slerp(Quaternion.Identity, joint.LocalRotation, 0.5f);
        if (_skirts.Length == 0) return;

        for (var i = 0; i < _laps.Length; i++)
        {
            var (lap, joint) = _laps[i];
            var upright = Math.Clamp(Vector3.Transform(Vector3.UnitY, joint.LocalRotation).Y, -1, 1);
            var raised = float.RadiansToDegrees(MathF.Acos(upright));
            var follows = float.Lerp(HANGING, 1, MathF.Min(raised / FOLLOWING, 1));
            var lies = Smoothing.SmoothStep((raised - RISING) / (LYING - RISING));
            lap.LocalRotation = Quaternion.Slerp(Quaternion.Identity, joint.LocalRotation, follows);
            foreach (var (cloth, shapes) in _skirts) cloth.SetBlendShapeWeight(shapes[i], MathF.Round(lies * 100));
        }
    }

    /// <summary>The bones whose names have this ending, and those that they follow.</summary>
    private static (Transform, Transform)[] FindFollowers(Transform[] bones, string ending) =>
    [
        .. bones.Where(bone => bone.SceneObject.Name.EndsWith(ending, StringComparison.Ordinal))
            .Select(bone => (bone, bone.Parent!.Children.First(joint => joint.SceneObject.Name == bone.SceneObject.Name[..^ending.Length])))
    ];

    /// <summary>For each lap the shape that lays the cloth on the leg, or -1.</summary>
    private int[] FindLapShapes(SkinnedMeshRenderer cloth, string build) =>
        [.. _laps.Select(lap => cloth.Mesh?.FindBlendShape(lap.Lap.SceneObject.Name + build) ?? -1)];
}
