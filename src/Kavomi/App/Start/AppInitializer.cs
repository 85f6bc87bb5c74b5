using Engine;
using Engine.Injection;

namespace AppStart;

/// <summary>Starts the user interface once all services are known.</summary>
public sealed class AppInitializer : Component
{
    [Inject] private UiInitializer _uiInitializer = null!;

    protected override void OnStarted() => _uiInitializer.Run();
}
