/*
 * Sends error events to analytics and drops one whose stack trace was already sent within
 * ERROR_WAIT_PERIOD. The time of the last sent report is kept per stack trace, so errors of
 * different types with the same trace count as one.
 */
using Modules.Amplitude;

namespace Common.Exceptions;

/// <summary>Reports errors to analytics; one that comes again at once is told only once.</summary>
public sealed class ExceptionsAnalyticsService(AmplitudeManager amplitudeManager)
{
    private const double ERROR_WAIT_PERIOD = 5.0;

    private readonly Dictionary<string, double> _reportTimes = [];

    public void SendErrorMessageAmplitudeEvent(string errorType, string stackTrace, bool handled, bool isTimeoutError)
    {
        // A dropped report leaves the stored time alone, so a steady stream of the same error
        // still gets through once per period.
        if (_reportTimes.TryGetValue(stackTrace, out var reported) && Time.UnscaledNow - reported < ERROR_WAIT_PERIOD) return;

        _reportTimes[stackTrace] = Time.UnscaledNow;
        amplitudeManager.LogEventWithEventProperties("error_message", new Dictionary<string, object>
        {
            ["Error Type"] = errorType,
            ["Error Stack Trace"] = stackTrace,
            ["Error Handled"] = handled,
            ["Slow Connection Popup"] = isTimeoutError,
        });
    }
}
