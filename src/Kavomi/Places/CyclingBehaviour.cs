namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>
/// A behaviour that lives in routines. These end with their object's deactivation, so it begins anew when its place is shown again.
/// </summary>
public abstract class CyclingBehaviour : Component
{
    private bool _hasStarted;

    protected sealed override void OnStarted()
    {
        _hasStarted = true;
        Begin();
    }

    protected sealed override void OnEnabled()
    {
        if (_hasStarted) Begin();
    }

    protected abstract void Begin();
}
