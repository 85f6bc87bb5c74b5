/*
 * Turns three known failures into alert popups, with texts looked up by key, and reports each
 * failure to analytics as handled. The handlers for characters and for the camera show their alert
 * each time Process runs. The one for ffmpeg remembers that it has spoken and afterwards only
 * reports.
 */
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Common.Exceptions;

/// <summary>A character is broken in a way that the user can do something about.</summary>
public sealed class InformativeExceptionHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager)
    : ExceptionHandler(analyticsService, popupManager)
{
    private const string BROKEN_CHARACTER = Constants.ErrorMessage.BROKEN_CHARACTER;

    public override bool IsTarget(ErrorContext context) => context.Condition.Contains(BROKEN_CHARACTER);

    public override void Process(ErrorContext context)
    {
        DisplayPopup(new AlertPopupConfiguration
        {
            PopupType = PopupType.AlertPopup,
            Description = Terms.Current.Get("ERROR_BROKEN_CHARACTER"),
            ConfirmButtonText = Terms.Current.Get("ERROR_OK"),
        });
        SendToAnalytics(context, handled: true);
    }
}

/// <summary>The camera that follows the face has stopped working.</summary>
public sealed class ARSessionErrorsHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager)
    : ExceptionHandler(analyticsService, popupManager)
{
    private static readonly string[] AR_SESSION_ERRORS = ["The session has failed with error code 102:"];

    /// <summary>
    /// The text has to stand at the very start of the condition; the same words further on, say
    /// after an exception's name, do not count.
    /// </summary>
    public override bool IsTarget(ErrorContext context) => AR_SESSION_ERRORS.Any(context.Condition.StartsWith);

    public override void Process(ErrorContext context)
    {
        SendToAnalytics(context, handled: true);
        DisplayPopup(new AlertPopupConfiguration
        {
            PopupType = PopupType.AlertWithTitlePopup,
            Title = Terms.Current.Get("ERROR_TITLE"),
            Description = Terms.Current.Get("ERROR_CAMERA"),
            ConfirmButtonText = Terms.Current.Get("ERROR_OK"),
        });
    }
}

/// <summary>Without ffmpeg no video can be watched or made. Each of them fails; the user hears of it once.</summary>
public sealed class MissingFfmpegHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager)
    : ExceptionHandler(analyticsService, popupManager)
{
    /// <summary>
    /// Set with the first popup and never reset, so it holds for as long as this handler object
    /// lives.
    /// </summary>
    private bool _isTold;

    /// <summary>
    /// The search text is the member's own name, "ProgramMissing", so the condition has to carry
    /// that name as it is written. Renaming the member changes what is searched for.
    /// </summary>
    public override bool IsTarget(ErrorContext context) => context.Condition.Contains(nameof(MediaError.ProgramMissing));

    public override void Process(ErrorContext context)
    {
        // Reporting comes before the check of the flag, so that later failures are still passed on
        // to analytics when the user has already been told.
        SendToAnalytics(context, handled: true);
        if (_isTold) return;

        _isTold = true;
        DisplayPopup(new AlertPopupConfiguration
        {
            PopupType = PopupType.AlertPopup,
            Description = Terms.Current.Get("ERROR_FFMPEG_MISSING"),
            ConfirmButtonText = Terms.Current.Get("ERROR_OK"),
        });
    }
}
