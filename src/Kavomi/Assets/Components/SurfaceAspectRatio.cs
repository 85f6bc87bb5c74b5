/*
 * Fits the quads of a set location to what their player shows, by listening to its TextureShown
 * and VideoShown events. One component gives its quad the exact ratio of the picture, the other
 * switches between two scales that it works out once on creation.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Gives a surface that stands on its base the shape of the photo or video on it.</summary>
[Downloadable]
public sealed class QuadAspectRatioSwitcher : Component
{
    private const float LANDSCAPE_HEIGHT = 9;
    private const float PORTRAIT_HEIGHT = 16;

    [Expected] private UserPhotoVideoPlayer _player = null!;
    [Expected] private Transform _quad = null!;

    protected override void OnCreated()
    {
        _player.TextureShown += Reshape;
        _player.VideoShown += Reshape;
    }

    private void Reshape(Vector2 size)
    {
        // A 1600 by 900 picture gets height 9 and width 16, a 900 by 1600 one height 16 and width
        // 9. A square counts as portrait and becomes 16 by 16.
        var ratio = size.X / size.Y;
        var height = ratio > 1 ? LANDSCAPE_HEIGHT : PORTRAIT_HEIGHT;
        _quad.LocalScale = new Vector3(ratio * height, height, 1);
        _quad.LocalPosition = _quad.LocalPosition with { Y = height / 2 };
    }
}

/// <summary>Turns a landscape wall upright for a photo that is not landscape.</summary>
[Downloadable]
public sealed class VideoWallAspectRatioAdapter : Component
{
    private const float LANDSCAPE_RATIO = 16f / 9;

    [Expected] private UserPhotoVideoPlayer _player = null!;
    [Expected] private Transform _quad = null!;
    [Optional] private bool _lockVerticalScaling;

    protected override void OnCreated()
    {
        var original = _quad.LocalScale;
        // A wall of 16 by 9 becomes 9 by 16, or 9 by 9 with its height locked.
        var upright = new Vector3(original.X / LANDSCAPE_RATIO, _lockVerticalScaling ? original.Y : original.Y * LANDSCAPE_RATIO, 1);
        _player.TextureShown += size => _quad.LocalScale = size.X > size.Y ? original : upright;
        _player.VideoShown += _ => _quad.LocalScale = original;
    }
}
