/*
 * Recognises failed requests by text in the error's condition and tells the user in a way that
 * suits each case. A bad gateway goes to the listeners that wait for it or else to the slow
 * connection popup, a time-out goes to that popup, and a forbidden asset to a snack bar. Each of
 * these errors is also reported to analytics as handled.
 */
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Common.Exceptions;

/// <summary>The server cannot answer. Whoever waits for it decides what to show; else the user hears of a slow connection.</summary>
public sealed class BadGatewayErrorHandler(
    ExceptionsAnalyticsService analyticsService, PopupManager popupManager, Func<Action?> getCaughtListeners)
    : ExceptionHandler(analyticsService, popupManager)
{
    private const string BAD_GATEWAY_ERROR = "502 Bad Gateway";

    public override bool IsTarget(ErrorContext context) => context.Condition.Contains(BAD_GATEWAY_ERROR);

    public override void Process(ErrorContext context)
    {
        SendToAnalytics(context, handled: true);
        // The listeners are fetched anew for each error, as they may have changed since the
        // handler was made. Null means that nobody waits, and only then does the popup appear.
        if (getCaughtListeners() is { } listeners) listeners();
        else TellOfSlowConnection();
    }
}

public sealed class TimeOutExceptionHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager)
    : ExceptionHandler(analyticsService, popupManager)
{
    private static readonly string[] TIME_OUT_EXCEPTIONS =
    [
        "Timed Out", "Time Out", "time out", "timeout", "SocketException", "Connection", "Could not resolve host '",
        "TlsNoCloseNotifyException", "TlsException", "TlsFatalAlert", "did not answer in time", "SSL connection",
        "Network is unreachable", "An error occurred while sending the request",
    ];

    /// <summary>
    /// The comparison heeds upper and lower case, which is why "Time Out" and "time out" are
    /// separate entries. One entry anywhere in the text is enough: "Connection refused" matches
    /// through "Connection".
    /// </summary>
    public override bool IsTarget(ErrorContext context) => TIME_OUT_EXCEPTIONS.Any(context.Condition.Contains);

    public override void Process(ErrorContext context)
    {
        TellOfSlowConnection();
        SendToAnalytics(context, handled: true, isTimeoutError: true);
    }
}

public sealed class ForbiddenErrorHandler(
    ExceptionsAnalyticsService analyticsService, PopupManager popupManager, SnackBarHelper snackBarHelper)
    : ExceptionHandler(analyticsService, popupManager)
{
    private const string FORBIDDEN_ERROR = "403 Forbidden";

    public override bool IsTarget(ErrorContext context) => context.Condition.Contains(FORBIDDEN_ERROR);

    public override void Process(ErrorContext context)
    {
        SendToAnalytics(context, handled: true);
        snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("ERROR_ASSET_UNAVAILABLE"));
    }
}
