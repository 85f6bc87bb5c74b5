using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Common.Exceptions;

/// <summary>Errors whose own text is written for the user.</summary>
public sealed class InformativeExceptionHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager)
    : ExceptionHandler(analyticsService, popupManager)
{
    private static readonly string[] INFORMATIVE_EXCEPTION = ["Something went wrong with the character you are using.\n Please try a different one"];

    public override bool IsTarget(ErrorContext context) => INFORMATIVE_EXCEPTION.Any(context.Condition.Contains);

    public override void Process(ErrorContext context)
    {
        DisplayPopup(new AlertPopupConfiguration
        {
            PopupType = PopupType.AlertPopup,
            Description = INFORMATIVE_EXCEPTION.First(context.Condition.Contains),
            ConfirmButtonText = "Ok",
        });
        SendToAnalytics(context, handled: true);
    }
}

/// <summary>The camera that follows the face has stopped working.</summary>
public sealed class ARSessionErrorsHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager)
    : ExceptionHandler(analyticsService, popupManager)
{
    private static readonly string[] AR_SESSION_ERRORS = ["The session has failed with error code 102:"];

    public override bool IsTarget(ErrorContext context) => AR_SESSION_ERRORS.Any(context.Condition.StartsWith);

    public override void Process(ErrorContext context)
    {
        SendToAnalytics(context, handled: true);
        DisplayPopup(new AlertPopupConfiguration
        {
            PopupType = PopupType.AlertWithTitlePopup,
            Title = "Error",
            Description = "Oops, looks like something is wrong with the camera, please restart your phone",
            ConfirmButtonText = "Ok",
        });
    }
}
