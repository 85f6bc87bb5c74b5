/*
 * Prepares one crowd for instanced drawing. The constructor bakes the frames and the members into
 * two textures and sets them, with counts and speeds, on a copy of the crowd's material;
 * DrawMeshes then draws the members in one call. If anything needed is missing, _materials stays
 * empty and drawing and tinting do nothing.
 */
using System.Numerics;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>One crowd as the graphics device knows it: a material with all members and frames in two textures.</summary>
public sealed class CrowdRenderingMaterialData
{
    private const int LAYER = 0;

    /// <summary>So wide that a crowd is never left out.</summary>
    private static readonly Bounds EVERYWHERE = new(new Vector3(-250_000), new Vector3(250_000));

    private readonly int _instancesCount;
    private readonly Material[] _materials = [];
    private readonly FloatTexture? _spriteDataTexture, _instanceDataTexture;

    public CrowdRenderingMaterialData(Material? shader, CrowdInstanceData crowd)
    {
        // Leaves the crowd undrawn, without a log entry.
        if (shader is null || crowd.SpriteAnimationData is not { Texture: { } sheet } animation) return;

        _instancesCount = crowd.Positions.Length;
        (_spriteDataTexture, _instanceDataTexture) = (animation.GetSpriteDataToTexture(), crowd.BakeInstancesDataToTexture());
        // Baking gives null for empty lists. If only one texture was made, it stays in its field
        // for Release to destroy.
        if (_spriteDataTexture is null || _instanceDataTexture is null)
        {
            Log.Error("Invalid texture baking for " + sheet.Name);
            return;
        }

        var material = new Material(shader) { MainTexture = sheet, IsTwoSided = true, CastsShadow = false };
        // The width at which BakedRows folds: member 1500 lies in block 1, column 476, so in
        // texture rows 2 and 3.
        material.SetFloat("_MaxTextureSize", BakedRows.MAX_TEXTURE_SIZE);
        material.SetFloat("_InstancesCount", _instancesCount);
        material.SetTexture("_SpriteDataTexture", _spriteDataTexture);
        material.SetTexture("_InstanceDataTexture", _instanceDataTexture);
        material.SetFloat("arraySize", animation.SpriteSizeArray.Length);
        material.SetFloat("pixelPerUnitsNormalizedX", animation.PixelsPerUnitNormalized.X);
        material.SetFloat("pixelPerUnitsNormalizedY", animation.PixelsPerUnitNormalized.Y);
        material.SetFloat("minSpeed", animation.MinFramesPerSecond);
        material.SetFloat("maxSpeed", animation.MaxFramesPerSecond);
        _materials = [material];
        // Must follow the assignment of _materials, since SetColor does nothing while it is empty.
        SetColor(Color.WHITE);
    }

    private bool IsValid => _materials.Length > 0;

    public void DrawMeshes(Mesh mesh)
    {
        if (IsValid) Camera.DrawMeshInstanced(mesh, _materials, _instancesCount, EVERYWHERE, LAYER);
    }

    public void SetColor(Color color)
    {
        if (IsValid) _materials[0].SetColor("tintColor", color);
    }

    public void Release()
    {
        // Only what the constructor made is destroyed; the template material and the sheet are
        // left alone.
        foreach (var material in _materials) material.DestroyNow();
        _spriteDataTexture?.DestroyNow();
        _instanceDataTexture?.DestroyNow();
    }
}
