/*
 * Defines the calls that AmplitudeManager makes to an analytics service, with an implementation
 * whose methods do nothing. With that one bound, the manager's checks and its own events still
 * work as usual.
 */
using Engine.Device;

namespace Modules.Amplitude;

/// <summary>What the program asks of a service that counts how it is used.</summary>
public interface IAnalyticsService
{
    string DeviceId { get; }

    /// <summary>
    /// Tracking options are accepted only here, which is why AmplitudeManager ends the session and
    /// starts again to change them.
    /// </summary>
    void Start(string apiKey, IReadOnlyDictionary<string, bool> trackingOptions);

    void LogEvent(string name, IReadOnlyDictionary<string, object>? properties = null);

    void SetUserId(string id);

    void SetUserProperty(string name, object value);

    void EnableCoppaControl(bool enable);

    void UploadEventsNow();

    void EndSession();
}

/// <summary>No service is connected: nothing leaves the machine.</summary>
public sealed class SilentAnalyticsService : IAnalyticsService
{
    /// <summary>
    /// Comes from the device itself, so it can be read before Start.
    /// </summary>
    public string DeviceId => DeviceInfo.Current.Identifier;

    public void Start(string apiKey, IReadOnlyDictionary<string, bool> trackingOptions) { }

    public void LogEvent(string name, IReadOnlyDictionary<string, object>? properties = null) { }

    public void SetUserId(string id) { }

    public void SetUserProperty(string name, object value) { }

    public void EnableCoppaControl(bool enable) { }

    public void UploadEventsNow() { }

    public void EndSession() { }
}
