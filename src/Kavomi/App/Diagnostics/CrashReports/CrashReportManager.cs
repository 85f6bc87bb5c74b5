/*
 * Prepares the crash service and filters what it sends. Reinitialize loads the options, adds the
 * filter and the analytics integration, and only then calls Start, which reads both. From then on
 * reports pass through OnBeforeSend, which completes them or drops them by returning null;
 * UpdateUserProfileScope tells the service who is signed in.
 */
using Common.Exceptions;
using Modules.Amplitude;
using Ravura.Authorization;

namespace Modules.CrashReporting;

/// <summary>Decides which crashes are reported, and says whom they met.</summary>
public sealed class CrashReportManager(
    AmplitudeManager amplitudeManager, IgnoredExceptionsData ignoredExceptions, IEnvironmentInfo ravura, ICrashReportService service)
{
    private static readonly TimeSpan EXCEPTION_WAIT_PERIOD = TimeSpan.FromSeconds(5);
    private static readonly QMEnvironment[] ENVIRONMENTS = [QMEnvironment.Production, QMEnvironment.Stage];

    private readonly Dictionary<string, DateTime> _cachedExceptions = [];
    private CrashReportOptions? _options;

    public void Reinitialize()
    {
        _options = service.LoadOptions();
        if (_options is null) Engine.Log.Error($"[{nameof(CrashReportManager)}] initialization has aborted: there are no options.");
        // Missing options were logged above; options that are switched off end it silently.
        if (_options is not { IsOn: true }) return;

        Engine.Log.Info($"[{nameof(CrashReportManager)}] starts with its own options.");
        _options.BeforeSend = OnBeforeSend;
        _options.Integrations.Add(new AmplitudeEventsIntegration(amplitudeManager));
        service.Start(_options);
    }

    public void UpdateUserProfileScope(UserProfile profile, bool isModeratorOrEmployee)
    {
        Engine.Log.Info(string.Format(
            "[{0}] User profile scope has updated: {1}, isEmployee: {2}", nameof(CrashReportManager), profile.Id, isModeratorOrEmployee));
        service.ConfigureScope(scope =>
        {
            scope.UserId = profile.Id.ToString();
            scope.UserData["GroupId"] = profile.GroupId.ToString();
        });
        if (_options is null) Engine.Log.Warning($"[{nameof(CrashReportManager)}] Failed to override native user scope");
    }

    /// <summary>Crashes can come on any thread.</summary>
    private CrashReport? OnBeforeSend(CrashReport report)
    {
        if (!ENVIRONMENTS.Contains(ravura.Environment)) return null;

        report.Environment = ravura.Environment.ToString();
        report.DeviceName = null;
        string[] texts = [report.Message, report.ExceptionMessage, report.StackTrace];
        // One match among the three texts is enough to drop the report.
        if (texts.Any(text => ignoredExceptions.GetData(text) is { SendToAnalytics: false })) return null;

        // The repeat check comes last, so that a report dropped above does not start the waiting
        // period for its stack trace.
        return IsRepeated(report.StackTrace) ? null : report;
    }

    private bool IsRepeated(string stackTrace)
    {
        // Reports without a trace would all share one key and hide each other.
        if (stackTrace.Length == 0) return false;

        lock (_cachedExceptions)
        {
            var now = DateTime.Now;
            if (_cachedExceptions.TryGetValue(stackTrace, out var reported) && now - reported < EXCEPTION_WAIT_PERIOD) return true;

            // The time is set only when a report passes: with crashes at 0, 3 and 6 seconds, the
            // second is dropped and the third goes out, since 6 - 0 is not below 5.
            _cachedExceptions[stackTrace] = now;
            return false;
        }
    }
}
