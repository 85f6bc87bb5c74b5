/*
 * Turns analytics events into breadcrumbs of the crash service: Register subscribes to both events
 * of AmplitudeManager, and Add filters and converts what they bring. A Register call adds its own
 * pair of handlers, so it takes a single call per service to get one breadcrumb per event.
 */
using Modules.Amplitude;

namespace Modules.CrashReporting;

/// <summary>Lets a report tell what the user did before, from what analytics heard of it.</summary>
public sealed class AmplitudeEventsIntegration : ICrashReportIntegration
{
    private const string CATEGORY = "amplitude.event";

    /// <summary>Errors are in the report already.</summary>
    private static readonly string[] IGNORED_EVENTS = ["error_message"];

    private readonly AmplitudeManager _amplitudeManager;

    public AmplitudeEventsIntegration(AmplitudeManager amplitudeManager)
    {
        ArgumentNullException.ThrowIfNull(amplitudeManager);
        _amplitudeManager = amplitudeManager;
    }

    public void Register(ICrashReportService service)
    {
        _amplitudeManager.EventLogged += name => Add(service, name, null);
        _amplitudeManager.EventWithPropertiesLogged += (name, properties) => Add(service, name, properties);
    }

    private static void Add(ICrashReportService service, string eventName, IReadOnlyDictionary<string, object>? properties)
    {
        if (IGNORED_EVENTS.Contains(eventName)) return;

        var data = new Dictionary<string, string>();
        foreach (var (name, value) in properties ?? new Dictionary<string, object>())
        {
            // Values that are null or have an empty text are left out; if none remains, the
            // breadcrumb carries null instead of an empty dictionary.
            if (value?.ToString() is { Length: > 0 } text) data[name] = text;
        }

        service.AddBreadcrumb(new Breadcrumb("Amplitude event logged: " + eventName, CATEGORY, data.Count > 0 ? data : null));
    }
}
