using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A wooden crate that blows up and stays in pieces.</summary>
[Downloadable]
public sealed class Crate_Explode : Explosion
{
    private const string CLIP = "CrateExplodeAnim";

    /// <summary>The other half of the texture is charred wood.</summary>
    private static readonly Vector2 CHARRED = new(0.5f, 0);

    [Optional] private SceneObject? _crate;
    [Optional] private SceneObject? _crateExplode;

    /// <summary>The pieces, "WoodPiece_01" to "WoodPiece_40".</summary>
    [Optional] private SceneObject[] _woodPieces = [];

    public Crate_Explode() => FadeStart = 30;

    protected override void Explode()
    {
        Exchange(_crate, _crateExplode, CLIP);
        foreach (var material in _woodPieces.GetOwnMaterials()) material.SetTextureArea(Vector2.One, CHARRED);
    }
}
