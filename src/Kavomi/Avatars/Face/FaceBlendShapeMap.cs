/*
 * Maps mesh shape names to BlendShape members and back. A name is looked up in the instance's
 * cache first; TryRegister works out an unknown one from the member names and stores it if it
 * fits. GetBlendShapeByName builds on that test and throws for names that are no face shape, so
 * callers ask IsFaceBlendShape first.
 */
namespace Modules.FaceAndVoice.Face.Core;

/// <summary>Translates between face expressions and the blend-shape names of an avatar's mesh.</summary>
public sealed class FaceBlendShapeMap
{
    public const string BLEND_SHAPE_PREFIX = "blendShape1.";

    private static readonly Dictionary<string, BlendShape> MEMBERS = Enum.GetValues<BlendShape>().ToDictionary(shape => shape.ToString());

    private readonly Dictionary<string, BlendShape> _blendShapeNameToBlendShapeEnum = [];

    public int GetBlendShapeId(BlendShape blendShape) => (int)blendShape;

    public BlendShape GetBlendShapeById(int id) => (BlendShape)id;

    public string GetBlendShapeName(int blendShapeId) => GetBlendShapeName((BlendShape)blendShapeId);

    public string GetBlendShapeName(BlendShape blendShape)
    {
        var member = blendShape.ToString();
        // A member JawOpen would give blendShape1.jawOpen.
        return BLEND_SHAPE_PREFIX + char.ToLowerInvariant(member[0]) + member[1..];
    }

    public bool IsFaceBlendShape(string? blendShapeName) =>
        blendShapeName is not null && (_blendShapeNameToBlendShapeEnum.ContainsKey(blendShapeName) || TryRegister(blendShapeName));

    public BlendShape GetBlendShapeByName(string blendShapeName) => IsFaceBlendShape(blendShapeName)
        ? _blendShapeNameToBlendShapeEnum[blendShapeName]
        : throw new InvalidOperationException("Trying to get face blend shape enum from non face blend shape");

    private bool TryRegister(string blendShapeName)
    {
        var bare = blendShapeName.Replace(BLEND_SHAPE_PREFIX, "");
        // The first letter is raised to match the member, so blendShape1.jawOpen and plain jawOpen
        // would both find a member JawOpen. Names that fail are not stored and are tried again
        // each time.
        if (bare.Length == 0 || !MEMBERS.TryGetValue(char.ToUpperInvariant(bare[0]) + bare[1..], out var shape)) return false;

        _blendShapeNameToBlendShapeEnum[blendShapeName] = shape;
        return true;
    }
}
