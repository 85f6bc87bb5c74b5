/*
 * Computes one alpha per update from the clock and gives it to all listed graphics and groups.
 */
namespace UIManaging.Common;

/// <summary>Lets things pulse between two transparencies.</summary>
public sealed class ImageBreathingAlpha : Component
{
    [Optional] private float _minAlpha = 0.5f;
    [Optional] private float _maxAlpha = 1;
    [Optional] private float _speed = 0.5f;
    [Optional] private Graphic[] _images = [];
    [Optional] private CanvasGroup[] _canvasGroups = [];

    protected override void OnUpdate()
    {
        var range = _maxAlpha - _minAlpha;
        // A triangle wave: with the defaults it is 0.5 at 0 s, 1 at 1 s and 0.5 again at 2 s. A
        // range of zero would make the remainder NaN, hence the fallback.
        var alpha = range > 0 ? _maxAlpha - (float)Math.Abs(Time.Now * _speed % (2 * range) - range) : _minAlpha;
        foreach (var image in _images) image.Color = image.Color with { A = alpha };
        foreach (var group in _canvasGroups) group.Alpha = alpha;
    }
}
