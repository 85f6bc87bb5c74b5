/*
 * Shifts the texture of the renderer's first material on each physics step, with the twist along x
 * and the speed along y. The component listens to Physics.FixedStep while enabled and switches
 * itself off when it finds no material.
 */
using System.Numerics;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Lets the walls of a tunnel stream past.</summary>
[Downloadable]
public sealed class Wormhole : Component
{
    [Optional] private float _tunnelTextureTwist = -0.1f;
    [Optional] private float _tunnelTextureSpeed = -1;
    [Optional] private bool _scroll = true;

    private Material? _material;

    public void DoActivateTrigger() => _scroll = !_scroll;

    protected override void OnStarted()
    {
        _material = GetComponent<Renderer>()?.Materials.FirstOrDefault();
        if (_material is null) Enabled = false;
    }

    protected override void OnEnabled() => Physics.FixedStep += Step;

    protected override void OnDisabled() => Physics.FixedStep -= Step;

    private void Step()
    {
        if (!_scroll || _material is null) return;

        // Whole turns change nothing, and large numbers would make the texture jerk.
        var time = Time.Now;
        // The remainder keeps its sign: at 12.5 seconds a twist of -0.1 gives -1.25 and so -0.25.
        // As the offset comes from the clock, the texture jumps ahead when scrolling is switched
        // on again.
        var offset = new Vector2((float)(time * _tunnelTextureTwist % 1), (float)(time * _tunnelTextureSpeed % 1));
        _material.SetTextureArea(Vector2.One, offset);
    }
}
