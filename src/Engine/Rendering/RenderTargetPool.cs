using Engine.Windowing;

namespace Engine.Rendering;

/// <summary>Lends render targets to passes and keeps them for the next frame; what no frame asked for lately is freed.</summary>
internal sealed class RenderTargetPool(GameWindow window)
{
    private const int KEPT_RENDERINGS = 30;

    private readonly List<(RenderTarget Target, int UsedAt, bool IsLent)> _known = [];
    private int _rendering;

    public RenderTarget Lend(int width, int height, int samples = 1, bool hasDepth = false)
    {
        for (var i = 0; i < _known.Count; i++)
        {
            var (known, _, isLent) = _known[i];
            if (isLent || known.Width != width || known.Height != height || known.Samples != samples || known.HasDepth != hasDepth)
                continue;

            _known[i] = (known, _rendering, true);
            return known;
        }

        var target = new RenderTarget(window, width, height, samples, hasDepth);
        _known.Add((target, _rendering, true));
        return target;
    }

    /// <summary>Takes all targets back after a rendering.</summary>
    public void TakeBack()
    {
        _rendering++;
        for (var i = _known.Count - 1; i >= 0; i--)
        {
            var (target, usedAt, _) = _known[i];
            _known[i] = (target, usedAt, false);
            if (_rendering - usedAt <= KEPT_RENDERINGS) continue;

            target.Dispose();
            _known.RemoveAt(i);
        }
    }
}
