/*
 * Either plays a clip at the start or turns the object about its y axis in each frame, as _exModes
 * says.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Turns a part, by a clip or by itself.</summary>
[Downloadable]
public sealed class CCRotateDirect : Component
{
    [Optional] private ExMode _exModes;
    /// <summary>
    /// Chooses the clip only; in script mode the sign of _speed decides which way the part turns.
    /// </summary>
    [Optional] private bool _isInverse;
    [Optional] private string _default = "";
    [Optional] private string _inverse = "";

    /// <summary>Degrees a second.</summary>
    [Optional] private float _speed = 10;

    private enum ExMode
    {
        animation = 0,
        script = 1,
    }

    protected override void OnStarted()
    {
        if (_exModes == ExMode.animation) GetComponent<SceneAnimation>()?.Play(_isInverse ? _inverse : _default);
    }

    protected override void OnUpdate()
    {
        if (_exModes == ExMode.script) Transform.Rotate(new Vector3(0, _speed * Time.DeltaTime, 0));
    }
}
