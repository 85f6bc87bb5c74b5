namespace Modules.FaceAndVoice.Face.Facade;

/// <summary>Switches face tracking on and off.</summary>
public interface IArSessionManager
{
    /// <summary>Raised after each real switch, with the new state.</summary>
    event Action<bool> StateSwitched;

    bool IsActive { get; }

    void SetARActive(bool isActive);
}

public sealed class ArFaceSessionManager(ARFaceManager faceManager) : IArSessionManager
{
    public event Action<bool>? StateSwitched;

    public bool IsActive => faceManager.Enabled;

    public void SetARActive(bool isActive)
    {
        if (isActive == IsActive) return;

        faceManager.Enabled = isActive;
        StateSwitched?.Invoke(isActive);
    }
}
