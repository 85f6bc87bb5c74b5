/*
 * Turns the application's focus and quit notifications into analytics events. Initialize attaches
 * the handlers, which emit an event object through the signal bus; AmplitudeEventSignalListener
 * passes it on to AmplitudeManager.
 */
using Common.ApplicationCore;
using Engine.Device;

namespace Modules.Amplitude;

/// <summary>Reports that the program was left, looked at again, or ended.</summary>
public sealed class AppEventsAmplitudeEventSignalEmitter(SignalBus signalBus, IAppEventsSource appEvents)
    : BaseAmplitudeEventSignalEmitter(signalBus)
{
    /// <summary>
    /// Calling this twice without Dispose in between would attach the handlers twice and report
    /// everything double.
    /// </summary>
    public override void Initialize()
    {
        appEvents.ApplicationFocused += OnFocused;
        appEvents.ApplicationQuit += OnQuit;
    }

    public override void Dispose()
    {
        appEvents.ApplicationFocused -= OnFocused;
        appEvents.ApplicationQuit -= OnQuit;
    }

    private void OnFocused(bool hasFocus) => Emit(new AppFocusedAmplitudeEvent(hasFocus));

    private void OnQuit() => Emit(new AppQuitAmplitudeEvent());
}

public sealed class AppFocusedAmplitudeEvent : BaseAmplitudeEvent
{
    public AppFocusedAmplitudeEvent(bool hasFocus)
    {
        // Sent as the text "True" or "False", not as a bool.
        Properties["Focus"] = hasFocus.ToString();
        // Read when the event is created, so it tells the connection at the change of focus.
        Properties["Connection Type"] = DeviceInfo.Current.Reachability switch
        {
            Reachability.None => "None",
            Reachability.Mobile => "Mobile",
            Reachability.Lan => "LAN",
            _ => "Unknown",
        };
    }

    public override string Name => "app_focused";
}

/// <summary>
/// Has no properties, so the listener logs it by name alone.
/// </summary>
public sealed class AppQuitAmplitudeEvent : BaseAmplitudeEvent
{
    public override string Name => "application_quit";
}
