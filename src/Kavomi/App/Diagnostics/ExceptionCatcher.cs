/*
 * Passes errors and exceptions from the log to a chain of handlers while the component is enabled.
 * OnLogged lets through only entries of the main thread and wraps each in an ErrorContext with the
 * current profile; Handle picks the first handler whose IsTarget agrees, raises ExceptionCaught if
 * that handler wants it, and then lets it process the error. _isHandling keeps errors that arise
 * on the way from starting a second round.
 */
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Common.Exceptions;

/// <summary>Hears every error of the log and gives it to the first handler that knows what to do about it.</summary>
public sealed class ExceptionCatcher : Component, IExceptionCatcher
{
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private IgnoredExceptionsData _ignoredExceptions = null!;
    [Inject] private ExceptionsAnalyticsService _analyticsService = null!;
    [Inject] private IRavura _ravura = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    private ExceptionHandler[] _handlers = [];
    private bool _isHandling;

    public event Action? ExceptionCaught;

    /// <summary>
    /// Raises the event directly, without a log entry or a handler.
    /// </summary>
    public void TryCatchBlockTriggered() => ExceptionCaught?.Invoke();

    /// <summary>
    /// The order decides: special cases stand before IgnoredExceptionHandler, and the two defaults
    /// come last, so that they get only what the others leave. The event is passed as a function
    /// because delegates are immutable: its value taken here would lack later subscribers.
    /// </summary>
    protected override void OnCreated() => _handlers =
    [
        new BadGatewayErrorHandler(_analyticsService, _popupManager, () => ExceptionCaught),
        new LowDiskSpaceExceptionHandler(_analyticsService, _popupManager),
        new NoDiskSpaceExceptionHandler(_analyticsService, _popupManager, _ravura),
        new InformativeExceptionHandler(_analyticsService, _popupManager),
        new TimeOutExceptionHandler(_analyticsService, _popupManager),
        new ForbiddenErrorHandler(_analyticsService, _popupManager, _snackBarHelper),
        new ARSessionErrorsHandler(_analyticsService, _popupManager),
        new MissingFfmpegHandler(_analyticsService, _popupManager),
        new FileEncryptionErrorHandler(_analyticsService, _popupManager, _ravura),
        new IgnoredExceptionHandler(_analyticsService, _popupManager, _ignoredExceptions),
        new DefaultErrorLogTypeHandler(_analyticsService, _popupManager),
        new DefaultExceptionLogTypeHandler(_analyticsService, _popupManager),
    ];

    protected override void OnEnabled() => World.Current.Logged += OnLogged;

    protected override void OnDisabled() => World.Current.Logged -= OnLogged;

    /// <summary>What fails while an error is handled is only written down; handling it, too, might never end.</summary>
    private void OnLogged(LogEntry entry)
    {
        if (_isHandling || !entry.IsFromMainThread || entry.Kind is not (LogKind.Error or LogKind.Exception)) return;

        _isHandling = true;
        try
        {
            Handle(new ErrorContext(entry.Text, entry.StackTrace, _ravura.Profile, entry.Kind));
        }
        catch (Exception exception)
        {
            // Still under _isHandling, so the entry this writes is not handled again.
            Log.Exception(exception);
        }
        finally
        {
            _isHandling = false;
        }
    }

    private void Handle(ErrorContext context)
    {
        // The two defaults at the end are counted on to take the errors and exceptions that are
        // left, so a match is expected.
        var handler = Array.Find(_handlers, handler => handler.IsTarget(context))!;
        if (handler.TriggerCaughtEvent) ExceptionCaught?.Invoke();
        handler.Process(context);
    }
}
