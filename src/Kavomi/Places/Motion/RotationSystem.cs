using System.Numerics;
using Modules.LevelManaging.Assets;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>
/// Swings between two angles, as the head of a stage lamp does, or spins. In an effect, playback can hold it and move it to any time.
/// </summary>
[Downloadable]
public sealed class RotationSystem : Component, IVfxComponent
{
    [Optional] private RotateAxis _axis;
    [Optional] private bool _positiveDirection = true;
    [Optional] private bool _local;
    [Optional] private bool _simpleRotation;
    [Optional] private Vector3 _startRotVector;
    [Optional] private float _speedSimpleRotation = 30;
    [Optional] private float _smoothTime = 1;

    /// <summary>Degrees beyond each end at which the swing aims, so that it turns before it has slowed to a stop.</summary>
    [Optional] private float _smoothlyStop = 1;

    [Optional] private float _minAngle = -180;
    [Optional] private float _maxAngle = 180;

    private Vector3 _curRotVector;
    private float _vel, _minTargetAngle, _maxTargetAngle;
    private bool _isPlaying;

    private enum RotateAxis
    {
        X = 0,
        Y = 1,
        Z = 2,
    }

    public void Simulate(float time)
    {
        var goal = _positiveDirection ? _maxTargetAngle : _minTargetAngle;
        _curRotVector[(int)_axis] = _smoothTime > 0 ? time % _smoothTime * MathF.Abs(goal / _smoothTime) : goal;
        Transform.LocalEulerAngles = _curRotVector;
    }

    public void Play() => _isPlaying = true;

    public void Resume() => _isPlaying = true;

    public void Pause() => _isPlaying = false;

    public void Stop() => _isPlaying = false;

    protected override void OnCreated() => (_curRotVector, _isPlaying) = (_startRotVector, true);

    protected override void OnUpdate()
    {
        if (!_isPlaying) return;

        if (_simpleRotation) Spin();
        else Swing();
    }

    private void Spin()
    {
        var turn = Vector3.Zero;
        turn[(int)_axis] = _speedSimpleRotation * Physics.FixedDeltaTime;
        Transform.Turn(turn, _local);
    }

    private void Swing()
    {
        (_minTargetAngle, _maxTargetAngle) = (_minAngle - _smoothlyStop, _maxAngle + _smoothlyStop);
        var goal = _positiveDirection ? _maxTargetAngle : _minTargetAngle;
        var angle = Smoothing.SmoothDamp(_curRotVector[(int)_axis], goal, ref _vel, _smoothTime, Time.DeltaTime);
        _curRotVector[(int)_axis] = angle;
        if (_local) Transform.LocalEulerAngles = _curRotVector;
        else Transform.EulerAngles = _curRotVector;

        var hasArrived = _positiveDirection ? angle >= _maxAngle : angle <= _minAngle;
        if (hasArrived) _positiveDirection = !_positiveDirection;
    }
}
