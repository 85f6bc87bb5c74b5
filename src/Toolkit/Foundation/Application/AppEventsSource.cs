namespace Common.ApplicationCore;

/// <summary>The program's own events, for services that are no components.</summary>
public interface IAppEventsSource
{
    event Action ApplicationQuit;

    event Action<bool> ApplicationFocused;

    /// <summary>Raised in every frame, for developer tools that draw themselves.</summary>
    event Action GUI;
}

public class AppEventsSource : Component, IAppEventsSource
{
    public event Action? ApplicationQuit;

    public event Action<bool>? ApplicationFocused;

    public event Action? GUI;

    protected override void OnLateUpdate() => GUI?.Invoke();

    protected override void OnApplicationFocus(bool hasFocus) => ApplicationFocused?.Invoke(hasFocus);

    protected override void OnApplicationQuit() => ApplicationQuit?.Invoke();
}
