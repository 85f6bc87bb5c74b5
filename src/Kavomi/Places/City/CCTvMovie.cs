/*
 * Gives one material a glow colour at the start, then swaps its emission picture by the clock, so
 * the frame shown depends on Time.Now and not on how many updates ran.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A screen that shows one picture after the other.</summary>
[Downloadable]
public sealed class CCTvMovie : Component
{
    [Optional] private Color _maxBright = Color.BLACK;

    /// <summary>Pictures a second.</summary>
    [Optional] private float _speed;

    [Optional] private int _matId;
    [Optional] private Texture[] _frames = [];

    private Material? _material;
    private int _shown = -1;

    protected override void OnStarted()
    {
        _material = GetComponent<Renderer>()?.Materials.ElementAtOrDefault(_matId);
        var bright = PlaceRandom.Between(1, 1.5f);
        // Black stands for a random colour, with each channel between 1.2 and 2.3.
        _material?.SetColor("_EmissionColor", _maxBright != Color.BLACK ? _maxBright : new Color(Channel(), Channel(), Channel()));

        float Channel() => bright + PlaceRandom.Between(0.2f, 0.8f);
    }

    protected override void OnUpdate()
    {
        if (_material is null || _frames.Length == 0) return;

        // With 4 frames and speed 2, time 5.3 gives 10, and 10 % 4 is frame 2. Abs keeps the index
        // from going negative when _speed is.
        var frame = (int)Math.Abs((long)Math.Floor(Time.Now * _speed) % _frames.Length);
        if (frame == _shown) return;

        _shown = frame;
        _material.SetTexture("_EmissionMap", _frames[frame]);
    }
}
