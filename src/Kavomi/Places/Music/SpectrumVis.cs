/*
 * Pairs each bar with the spectrum value of the same index and, each frame, eases its size towards
 * that value and colours its material by it. OnStarted keeps only bars that have a material and
 * remembers the starting colour, to which Tint adds. The colour field is scratch space shared by
 * the bars, so each bar is tinted and painted before the next one's turn.
 */
using System.Numerics;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A row of bars, each as high as one frequency of the music is loud.</summary>
[Downloadable]
public sealed class SpectrumVis : Component
{
    [Optional] private SceneObject[] _cubes = [];
    [Optional] private Color _barColor = Color.WHITE;
    [Optional] private float _sizePower = 20;
    [Optional] private axisStrech _stretchAxis = axisStrech.dy;
    [Optional] private channelColour _currentChannel = channelColour.red;
    [Optional] private float _colorPower = 12;

    private Material[] _materials = [];
    private float _currentRed, _currentGreen, _currentBlue;

    public enum axisStrech
    {
        dx = 0,
        dy = 1,
        dz = 2,
        dyAndDz = 3,
        all = 4,
    }

    public enum channelColour
    {
        red = 0,
        green = 1,
        blue = 2,
        all = 3,
    }

    protected override void OnStarted()
    {
        (_currentRed, _currentGreen, _currentBlue) = (_barColor.R, _barColor.G, _barColor.B);
        // GetOwnMaterials leaves out objects without a material, which would shift the rest;
        // dropping such bars first keeps both arrays on the same index.
        _cubes = [.. _cubes.Where(cube => cube.GetComponent<Renderer>() is { SharedMaterials.Length: > 0 })];
        _materials = _cubes.GetOwnMaterials();
    }

    protected override void OnUpdate()
    {
        var spects = SpectrumKernel.Spects;
        var follow = Math.Clamp(Time.DeltaTime * _sizePower, 0, 1);
        // The shorter row decides: surplus bars stay as they are, and surplus spectrum values are
        // ignored.
        for (var i = 0; i < Math.Min(_cubes.Length, spects.Length); i++)
        {
            if (_cubes[i] == null) continue;

            Stretch(_cubes[i].Transform, spects[i] * _sizePower, follow);
            // With a starting red of 1, a value of 0.5 gives 0.5 * 12 + 1 = 7 at the default
            // power.
            Tint(spects[i] * _colorPower);
            _materials[i].Color = _barColor;
        }
    }

    private void Stretch(Transform bar, float target, float follow)
    {
        var scale = bar.LocalScale;
        // All three axes are eased, but only those chosen below are copied, so the others keep
        // their size.
        var eased = Vector3.Lerp(scale, new Vector3(target), follow);
        if (_stretchAxis is axisStrech.dx or axisStrech.all) scale.X = eased.X;
        if (_stretchAxis is axisStrech.dy or axisStrech.dyAndDz or axisStrech.all) scale.Y = eased.Y;
        if (_stretchAxis is axisStrech.dz or axisStrech.dyAndDz or axisStrech.all) scale.Z = eased.Z;
        bar.LocalScale = scale;
    }

    private void Tint(float strength)
    {
        // Adds to the remembered start value, not to the current one, so that colours do not pile
        // up from bar to bar or frame to frame.
        if (_currentChannel is channelColour.red or channelColour.all) _barColor = _barColor with { R = strength + _currentRed };
        if (_currentChannel is channelColour.green or channelColour.all) _barColor = _barColor with { G = strength + _currentGreen };
        if (_currentChannel is channelColour.blue or channelColour.all) _barColor = _barColor with { B = strength + _currentBlue };
    }
}
