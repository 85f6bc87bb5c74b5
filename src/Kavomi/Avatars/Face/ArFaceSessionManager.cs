/*
 * Keeps the AR session, camera and face managers switched together behind one flag, and tells
 * subscribers when it changes.
 */
namespace Modules.FaceAndVoice.Face.Facade;

/// <summary>Switches face tracking on and off.</summary>
public interface IArSessionManager
{
    bool IsActive { get; }

    /// <summary>Raised after each real switch, with the new state.</summary>
    event Action<bool> StateSwitched;

    void SetARActive(bool isActive);
}

public sealed class ArFaceSessionManager : IArSessionManager
{
    private readonly ARSession _arSession;
    private readonly ARCameraManager _arCameraManager;
    private readonly ARFaceManager _arFaceManager;

    public ArFaceSessionManager(ARSession arSession, ARCameraManager cameraManager, ARFaceManager faceManager)
    {
        (_arSession, _arCameraManager, _arFaceManager) = (arSession, cameraManager, faceManager);
        arSession.AttemptUpdate = true;
        // Session and camera must agree from the start; the face manager may differ, in which case
        // IsActive is false.
        if (arSession.Enabled != cameraManager.Enabled)
            throw new InvalidOperationException("arSession and cameraManager must have the same Component.enabled state on startup");
    }

    public event Action<bool>? StateSwitched;

    public bool IsActive => _arSession.Enabled && _arCameraManager.Enabled && _arFaceManager.Enabled;

    public void SetARActive(bool isActive)
    {
        if (isActive == IsActive) return;

        _arSession.Enabled = isActive;
        _arCameraManager.Enabled = isActive;
        _arFaceManager.Enabled = isActive;
        // Faces that are already tracked are separate from the manager's own switch, so they are
        // turned on or off along with it.
        _arFaceManager.SetTrackablesActive(isActive);
        // Raised last, so that handlers already see the new state in all three parts.
        StateSwitched?.Invoke(isActive);
    }
}
