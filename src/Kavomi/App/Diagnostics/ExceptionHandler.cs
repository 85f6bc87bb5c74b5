using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Common.Exceptions;

/// <summary>Knows one kind of error, and what the user should see of it.</summary>
public abstract class ExceptionHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager)
{
    /// <summary>Lines that say nothing about where an error came from.</summary>
    private static readonly string[] NOISE =
    [
        "(at <00000000000000000000000000000000>:0)",
        "System.Threading.ContextCallback.Invoke (System.Object state)",
        "System.Threading.ExecutionContext.RunInternal (System.Threading.ExecutionContext executionContext, System.Threading.ContextCallback callback, System.Object state, System.Boolean preserveSyncCtx)",
        "System.Threading.Tasks.AwaitTaskContinuation.RunCallback (System.Threading.ContextCallback callback, System.Object state, System.Threading.Tasks.Task& currentTask)",
    ];

    /// <summary>Whoever waits for something hears that it may have failed.</summary>
    public virtual bool TriggerCaughtEvent => false;

    public abstract bool IsTarget(ErrorContext context);

    public abstract void Process(ErrorContext context);

    protected void SendToAnalytics(ErrorContext context, bool handled, bool isTimeoutError = false) =>
        analyticsService.SendErrorMessageAmplitudeEvent(context.Condition, CleanupStackTrace(context.StackTrace), handled, isTimeoutError);

    protected void DisplayPopup(PopupConfiguration configuration) => popupManager.ShowPopup(configuration);

    /// <summary>One lost connection makes many errors; the user hears of it once.</summary>
    protected void TellOfSlowConnection()
    {
        if (!popupManager.IsPopupOpen(PopupType.SlowConnection))
            DisplayPopup(new InformationPopupConfiguration { PopupType = PopupType.SlowConnection });
    }

    private static string CleanupStackTrace(string stackTrace) => NOISE.Aggregate(stackTrace, (text, noise) => text.Replace(noise, ""));
}
