/*
 * Deals with a disk that runs full and with cache files that cannot be decrypted. Each handler
 * reports the error and shows a popup that offers a way out: opening the data folder, quitting, or
 * clearing the cache first. Clearing goes through CacheRepair.ClearAndQuit, which closes the
 * program only after success. Only the handler for encryption errors keeps state, the time until
 * which it opens no further popup.
 */
using Engine.Device;
using Extensions;
using Ravura.Encryption;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Common.Exceptions;

/// <summary>Even a clean-up of the cache has not made enough room.</summary>
public sealed class LowDiskSpaceExceptionHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager)
    : ExceptionHandler(analyticsService, popupManager)
{
    public override bool IsTarget(ErrorContext context) => context.Condition.Contains(ErrorConstants.LOW_DISK_SPACE_ERROR_MESSAGE);

    public override void Process(ErrorContext context)
    {
        DisplayPopup(new AlertPopupConfiguration
        {
            PopupType = PopupType.AlertWithTitlePopup,
            Title = Terms.Current.Get("ERROR_DISK_LOW_TITLE"),
            Description = Terms.Current.Get("ERROR_DISK_LOW"),
            ConfirmButtonText = Terms.Current.Get("ERROR_OPEN_SETTINGS"),
            OnConfirm = () => Browser.Current.OpenFolder(World.Current.Settings.DataFolder),
        });
        SendToAnalytics(context, handled: true);
    }
}

public sealed class NoDiskSpaceExceptionHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager, IRavuraCache cache)
    : ExceptionHandler(analyticsService, popupManager)
{
    private static readonly string[] ERROR_KEYWORDS = ["Disk full", "No space left on device", "not enough space on the disk"];

    /// <summary>
    /// Any one phrase anywhere in the condition is enough, in exactly this spelling: "IOException:
    /// No space left on device" matches through the second.
    /// </summary>
    public override bool IsTarget(ErrorContext context) => ERROR_KEYWORDS.Any(context.Condition.Contains);

    public override void Process(ErrorContext context)
    {
        // The first variant starts the clearing and discards the task, so the click returns at
        // once and the program closes later, when the cache has been cleared. The second closes it
        // directly and leaves the cache as it is.
        DisplayPopup(new ActionSheetPopupConfiguration
        {
            PopupType = PopupType.ActionSheet,
            Description = Terms.Current.Get("ERROR_DISK_FULL"),
            Variants =
            [
                new(Terms.Current.Get("ERROR_CLEAR_AND_RESTART"), () => _ = cache.ClearAndQuit()),
                new(Terms.Current.Get("ERROR_QUIT"), World.Current.Close),
            ],
        });
        SendToAnalytics(context, handled: true);
    }
}

/// <summary>A file of the cache cannot be decrypted. However many there are, the user is asked once in a while.</summary>
public sealed class FileEncryptionErrorHandler(ExceptionsAnalyticsService analyticsService, PopupManager popupManager, IRavuraCache cache)
    : ExceptionHandler(analyticsService, popupManager)
{
    private const string STACKTRACE_PREFIX = "Rethrow as FileEncryptionException";
    private const double POPUP_DISPLAY_PERIOD = 5.0;

    private static readonly string TARGET_PREFIX = FileEncryptionException.ERROR_PREFIX;

    /// <summary>
    /// Starts at zero, so the first error is not held back.
    /// </summary>
    private double _nextPopupTime;

    public override bool TriggerCaughtEvent => true;

    /// <summary>
    /// A logged error is judged by its condition alone. For an exception the stack trace may decide
    /// too, since a rethrown encryption error can carry another condition and show its origin only
    /// in the trace's first line. Other log types are no target, whatever their text.
    /// </summary>
    public override bool IsTarget(ErrorContext context) => context.LogType switch
    {
        LogKind.Error => context.Condition.StartsWith(TARGET_PREFIX),
        LogKind.Exception =>
            context.Condition.StartsWith(nameof(FileEncryptionException)) || context.StackTrace.StartsWith(STACKTRACE_PREFIX),
        _ => false,
    };

    public override void Process(ErrorContext context)
    {
        // Reported before the time is checked, so an error whose popup is held back still goes to
        // analytics.
        SendToAnalytics(context, handled: false);
        // With a popup at 12.0 the next may come at 17.0: an error at 15.0 returns here and does
        // not move that time, one at 17.0 opens a popup again.
        if (Time.Now < _nextPopupTime) return;

        _nextPopupTime = Time.Now + POPUP_DISPLAY_PERIOD;
        DisplayPopup(new AlertPopupConfiguration
        {
            PopupType = PopupType.FilesInconsistency,
            Title = Terms.Current.Get("ERROR_FILES_TITLE"),
            Description = Terms.Current.Get("ERROR_FILES"),
            ConfirmButtonText = Terms.Current.Get("ERROR_CLEAR_AND_QUIT"),
            OnConfirm = () => _ = cache.ClearAndQuit(),
        });
    }
}

internal static class CacheRepair
{
    /// <summary>The program stays open when the cache cannot be cleared.</summary>
    public static async Task ClearAndQuit(this IRavuraCache cache)
    {
        // Failure comes back in the result, so it has to be looked at before closing; the program
        // must not quit as if the cache were gone.
        var result = await cache.ClearCacheWithoutKeyFileStorage();
        if (result.IsSuccess) World.Current.Close();
        else Log.Error($"The cache could not be cleared: {result.ErrorMessage}");
    }
}
