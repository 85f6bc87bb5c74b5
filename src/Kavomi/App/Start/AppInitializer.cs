using Engine;
using Engine.Injection;
using Modules.CrashReporting;

namespace AppStart;

/// <summary>Starts the user interface once all services are known.</summary>
public sealed class AppInitializer : Component
{
    [Inject] private UiInitializer _uiInitializer = null!;
    [Inject] private CrashReportManager _crashReportManager = null!;

    protected override void OnStarted()
    {
        _uiInitializer.Run();
        InitializeCrashReport();
    }

    private void InitializeCrashReport()
    {
        try
        {
            _crashReportManager.Reinitialize();
        }
        catch (Exception exception)
        {
            Log.Error(exception.Message);
        }
    }
}
