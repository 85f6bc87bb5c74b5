/*
 * Handles errors by the list of ignored ones or merely by their log type. IgnoredExceptionHandler
 * lets the list decide what is reported and shown; the default handlers report whatever they get
 * as unhandled and show it to employees only. Their IsTarget looks at nothing but the log type, so
 * they also accept errors that a more specific handler knows, and must be asked after it.
 */
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Common.Exceptions;

/// <summary>Shows errors as they are, to those who build the program.</summary>
public abstract class PopupShownExceptionHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager)
    : ExceptionHandler(analyticsService, popupManager)
{
    protected static PopupConfiguration GetPopupConfig(ErrorContext context) => context.LogType == LogKind.Exception
        ? new ExceptionPopupConfiguration { PopupType = PopupType.Exception, Description = $"{context.Condition}\n\n{context.StackTrace}" }
        : new ExceptionPopupConfiguration { PopupType = PopupType.Fail, Description = context.Condition };
}

/// <summary>Errors that are known to do no harm, and all those before somebody has signed in.</summary>
public sealed class IgnoredExceptionHandler(
    ExceptionsAnalyticsService analyticsService, PopupManager popupManager, IgnoredExceptionsData ignoredExceptions)
    : PopupShownExceptionHandler(analyticsService, popupManager)
{
    /// <summary>
    /// Only the first check is given the user: a null user makes it true for whatever text, while
    /// the stack trace has to fit an entry of the list.
    /// </summary>
    public override bool IsTarget(ErrorContext context) =>
        ignoredExceptions.ShouldBeIgnored(context.Condition, context.User) || ignoredExceptions.ShouldBeIgnored(context.StackTrace);

    public override void Process(ErrorContext context)
    {
        string[] texts = [context.Condition, context.StackTrace];
        // One fitting text is enough, and the error is still sent once. An error that is a target
        // only because there is no user fits no entry, so it is neither sent nor shown.
        if (texts.Any(ignoredExceptions.ShouldSendToAnalytics)) SendToAnalytics(context, handled: true);
        if (texts.Any(text => ignoredExceptions.ShouldBeDisplayed(text, context.User))) DisplayPopup(GetPopupConfig(context));
    }
}

public class DefaultExceptionLogTypeHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager)
    : PopupShownExceptionHandler(analyticsService, popupManager)
{
    public override bool IsTarget(ErrorContext context) => context.LogType == LogKind.Exception;

    public override void Process(ErrorContext context)
    {
        // The pattern is false for a null user as well, so nobody sees the popup before signing
        // in.
        if (context.User is { IsEmployee: true }) DisplayPopup(GetPopupConfig(context));
        SendToAnalytics(context, handled: false);
    }
}

public sealed class DefaultErrorLogTypeHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager)
    : DefaultExceptionLogTypeHandler(analyticsService, popupManager)
{
    public override bool IsTarget(ErrorContext context) => context.LogType == LogKind.Error;
}
