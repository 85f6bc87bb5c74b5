using System.Numerics;
using Engine.Input;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Walks through the place by keys, on devices that have them.</summary>
[Needs(typeof(CapsuleWalker))]
[Downloadable]
public sealed class FPCharacter : Component
{
    /// <summary>Metres a second.</summary>
    [Optional] private float _speed = 2;

    /// <summary>By how much running is faster, and the greatest speed.</summary>
    [Optional] private float _speedfast = 50;

    /// <summary>The speed of falling.</summary>
    [Optional] private float _gravity = -9.8f;

    private CapsuleWalker _charController = null!;

    protected override void OnStarted() => _charController = GetComponent<CapsuleWalker>()!;

    protected override void OnUpdate()
    {
        var input = SceneInput.Current;
        var speed = _speed * (input.IsShiftHeld ? _speedfast : 1);
        var way = new Vector3(input.GetAxis("Horizontal"), 0, input.GetAxis("Vertical")) * speed;
        if (way.Length() > _speedfast) way = Vector3.Normalize(way) * _speedfast;
        way.Y = _gravity;
        _charController.Move(Transform.TransformDirection(way * Time.DeltaTime));
    }
}
