/*
 * Builds a texture the size of the erasing picture once, on creation, puts it on the target image,
 * and destroys it along with the component.
 */
namespace UIManaging.Common;

/// <summary>Makes a dark cover with a hole in the shape of a picture. Touches go through the hole.</summary>
public sealed class CutoutSpriteGenerator : Component
{
    private const float HIT_THRESHOLD = 0.5f;

    [Expected] private Image _targetImage = null!;
    [Expected] private Sprite _graphicForErase = null!;
    [Optional] private Vector2Int _erasePosition;
    [Optional] private byte _alpha = byte.MaxValue;

    private Texture? _newTexture;

    protected override void OnCreated()
    {
        var shape = _graphicForErase.Texture;
        // Four bytes a pixel, alpha last. Only alpha is written below; the colour bytes stay zero,
        // which is black.
        var pixels = new byte[shape.Width * shape.Height * 4];
        for (var index = 0; index < shape.Width * shape.Height; index++)
        {
            var (x, y) = (index % shape.Width - _erasePosition.X, index / shape.Width - _erasePosition.Y);
            // The cast turns negative numbers into huge ones, so one comparison checks both ends:
            // with an offset of 10, column 4 gives x = -6, which becomes 4294967290 and stays
            // covered.
            var isErased = (uint)x < shape.Width && (uint)y < shape.Height && shape.GetPixel(x, y).A != 0;
            pixels[index * 4 + 3] = isErased ? byte.MinValue : _alpha;
        }

        _newTexture = new Texture(shape.Width, shape.Height);
        _newTexture.SetPixels(pixels);
        _targetImage.Sprite = new Sprite(_newTexture, border: _graphicForErase.Border);
        _targetImage.AlphaHitThreshold = HIT_THRESHOLD;
    }

    protected override void OnDestroyed() => _newTexture?.Destroy();
}
