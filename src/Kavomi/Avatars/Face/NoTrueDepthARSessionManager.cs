namespace Modules.FaceAndVoice.Face.Facade;

/// <summary>For devices whose face tracking comes as a native plug-in: it is started at the first switch, and never stopped.</summary>
public sealed class NoTrueDepthARSessionManager : IArSessionManager
{
    private bool _arCoreInitialized;

    public event Action<bool>? StateSwitched;

    public bool IsActive { get; private set; }

    public void SetARActive(bool isActive)
    {
        if (isActive == IsActive) return;

        IsActive = isActive;
        if (isActive && !_arCoreInitialized)
        {
            NativeFaceVertexPlugin.viewDidLoad();
            _arCoreInitialized = true;
        }

        StateSwitched?.Invoke(isActive);
    }
}
