namespace Modules.LevelManaging.Editing.CameraManaging;

/// <summary>Lets the user circle and zoom with his fingers.</summary>
public interface ICameraInputController
{
    event Action<float>? OrbitRadiusUpdated;

    event Action? OrbitRadiusFinishedUpdating;

    event Action? CameraModificationStarted;

    event Action? CameraModificationCompleted;

    /// <summary>Switches the gestures on and off together with the camera system.</summary>
    bool AutoActivateOnCameraSystemActivation { get; set; }

    void Activate(bool isOn);
}
