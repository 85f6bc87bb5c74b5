namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>One way of driving the camera. Only one is enabled at a time.</summary>
internal interface ICameraController
{
    event Action? AppliedStateToSceneObject;

    AnimationType TargetAnimationType { get; }

    bool IsActive { get; }

    void Enable(bool isOn);

    void Set(CameraAnimationProperty property, float value);

    void SetAnchor(Transform? anchor);

    void ForceUpdate();
}
