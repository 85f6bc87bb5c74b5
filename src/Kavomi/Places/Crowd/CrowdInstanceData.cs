using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Where the members of a crowd stand, how they are turned and how large they are.</summary>
public sealed class CrowdInstanceData
{
    /// <summary>Rows of the texture for each block of members.</summary>
    private const int ROW_LENGTH = 2;

    [Optional] public SpriteAnimationData? SpriteAnimationData { get; private set; }

    [Optional] public Vector3[] Positions { get; private set; } = [];

    [Optional] public Quaternion[] Quaternions { get; private set; } = [];

    [Optional] public float[] Scales { get; private set; } = [];

    /// <summary>Null when there is nobody.</summary>
    public FloatTexture? BakeInstancesDataToTexture()
    {
        var count = Math.Min(Positions.Length, Quaternions.Length);
        if (count == 0) return null;

        var (width, blocks) = BakedRows.Measure(count);
        var pixels = new Vector4[width * blocks * ROW_LENGTH];
        for (var i = 0; i < count; i++)
        {
            var (block, column) = Math.DivRem(i, width);
            var place = block * ROW_LENGTH * width + column;
            pixels[place] = new Vector4(Positions[i], i < Scales.Length ? Scales[i] : 1);
            pixels[place + width] = new Vector4(Quaternions[i].X, Quaternions[i].Y, Quaternions[i].Z, Quaternions[i].W);
        }

        return new FloatTexture(width, blocks * ROW_LENGTH, pixels) { Name = SpriteAnimationData?.Name + "InstanceDataTexture" };
    }
}
