/*
 * Covers the editor with a default or a dark theme while something loads. The Show and ShowDark
 * variants go through ShowTheme, which ends a running fade and timer, stores the cancel callback
 * and makes the cover opaque. The timer then offers the cancel button and later a popup about the
 * slow connection. Hide fades the cover out and runs the callbacks gathered in _onHidden.
 * ShowFailure only changes what the dark theme displays, so that theme must be showing already.
 * Back button events are switched off while the component is enabled.
 */
using System.Collections;
using Engine.Tweens;
using Modules.InputHandling;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.LevelEditor;

/// <summary>
/// Covers an editor during a long wait, and offers a way out when that lasts too long. Only a wait that needs no network has none.
/// </summary>
public sealed class EditingPageLoading : Component
{
    public const float DEFAULT_FADE_DURATION = 0.25f;
    public static string WelcomeMessage => Terms.Current.Get("EDITOR_WELCOME");

    private const float DEFAULT_TIMEOUT = 30f;
    private const float SEE_THROUGH_ALPHA = 0.75f;

    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private Button _cancelButton = null!;
    [Expected] private SceneObject _defaultTheme = null!;
    [Expected] private Label _message = null!;
    [Expected] private Image _darkTheme = null!;
    [Expected] private RandomBackground _pictures = null!;
    [Expected] private Label _darkMessage = null!;
    [Expected] private SceneObject _darkProgress = null!;
    [Expected] private SceneObject _darkSpinner = null!;
    [Expected] private SceneObject _failureSign = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    private Routine? _timeoutRoutine;
    /// <summary>
    /// The latest fade, in or out. It is killed before another starts, so that two fades never
    /// drive the same alpha.
    /// </summary>
    private Motion? _fade;
    private Action? _onCancel;
    /// <summary>
    /// Callbacks from Hide that wait until the cover is gone. They are added up, so two calls to
    /// Hide during one fade both get their answer.
    /// </summary>
    private Action? _onHidden;

    public bool TellsFailure => _failureSign.IsActive;

    public void Configure(string message) => _message.Text = message;

    public void Show(bool fadeIn, float duration, Action? onCancel) =>
        Show(DEFAULT_TIMEOUT, fadeIn, duration, onCancel);

    public void Show(float timeout, bool fadeIn, float duration, Action? onCancel)
    {
        ShowTheme(_defaultTheme, timeout, onCancel);
        if (!fadeIn) return;

        // Must follow ShowTheme, which sets the alpha to 1; the fade would otherwise have nothing
        // to do.
        _canvasGroup.Alpha = 0;
        _fade = _canvasGroup.FadeTo(1, duration).InRealTime().Play();
    }

    /// <summary>For what the user waits for without leaving the scene, which stays in sight.</summary>
    public void ShowOverScene(string message, float timeout, Action? onCancel)
    {
        ShowDark(message, showProgress: true, showSpinner: true, onCancel);
        // ShowDark has just switched the pictures on and made the theme opaque, so both are
        // overridden after it, not before.
        _pictures.SceneObject.SetActive(false);
        _darkTheme.Color = _darkTheme.Color with { A = SEE_THROUGH_ALPHA };
        if (!SceneObject.IsActiveInHierarchy) return;

        // ShowDark has started a timer with the default of 30 seconds. It is replaced by one with
        // the caller's timeout, or both would run.
        StopRoutine(_timeoutRoutine);
        _timeoutRoutine = StartRoutine(OfferCancelling(timeout));
    }

    /// <summary>For the moment until the next page is there.</summary>
    public void ShowDarkOverlay() => ShowDark("", showProgress: false, showSpinner: false, onCancel: null);

    public void ShowDark(string? message, bool showSpinner, Action? onCancel) =>
        ShowDark(message, showProgress: true, showSpinner, onCancel);

    public void ShowDark(string? message, bool showProgress, bool showSpinner, Action? onCancel)
    {
        _darkProgress.SetActive(showProgress);
        _pictures.SceneObject.SetActive(showProgress);
        // Null selects the localized loading text; any other message is shown as given.
        _darkMessage.Text = message ?? Terms.Current.Get("EDITOR_LOADING");
        _darkSpinner.SetActive(showSpinner && !showProgress); // the bar says as much
        _failureSign.SetActive(false);
        _darkTheme.Color = _darkTheme.Color with { A = 1 };
        ShowTheme(_darkTheme.SceneObject, DEFAULT_TIMEOUT, onCancel);
    }

    /// <summary>There is nothing left to wait for, so the way out is offered at once.</summary>
    public void ShowFailure(string message)
    {
        // Also keeps the slow connection popup from appearing on top of the failure.
        StopRoutine(_timeoutRoutine);
        _darkMessage.Text = message;
        _darkProgress.SetActive(false);
        _pictures.SceneObject.SetActive(false);
        _darkSpinner.SetActive(false);
        _failureSign.SetActive(true);
        // Without a callback from the last showing the button would do nothing, so it stays
        // hidden.
        _cancelButton.SceneObject.SetActive(_onCancel is not null);
    }

    public void Hide(float duration = DEFAULT_FADE_DURATION, Action? callback = null)
    {
        StopRoutine(_timeoutRoutine);
        // Cleared before the fade begins, so a tap on the cancel button while the cover is fading
        // has no effect.
        _onCancel = null;
        _onHidden += callback;
        _fade?.Kill();
        // With a duration of 0 the cover is gone and the callback has run before Hide returns.
        if (duration > 0) _fade = _canvasGroup.FadeTo(0, duration).InRealTime().OnComplete(OnFadedOut).Play();
        else OnFadedOut();
    }

    protected override void OnCreated() => _cancelButton.OnClick += Cancel;

    protected override void OnEnabled() => _backButtonEventHandler.ProcessEvents(false);

    protected override void OnDisabled() => _backButtonEventHandler.ProcessEvents(true);

    private void ShowTheme(SceneObject theme, float timeout, Action? onCancel)
    {
        // A fade-out that ran on would switch this showing off again.
        _fade?.Kill();
        StopRoutine(_timeoutRoutine);

        _onCancel = onCancel;
        _defaultTheme.SetActive(theme == _defaultTheme);
        _darkTheme.SceneObject.SetActive(theme == _darkTheme.SceneObject);
        // Hidden at the start of each showing, even if the last one had offered it;
        // OfferCancelling brings it back.
        _cancelButton.SceneObject.SetActive(false);
        _canvasGroup.Alpha = 1;
        SceneObject.SetActive(true);
        if (SceneObject.IsActiveInHierarchy) _timeoutRoutine = StartRoutine(OfferCancelling(timeout));
        // A fade-out killed above no longer reaches OnFadedOut, so those who wait for the hiding
        // are told here instead of being forgotten.
        ReportHidden();
    }

    /// <summary>
    /// The timeout counts from the showing and not from the moment the button appears, hence the
    /// subtraction: with 30 seconds, the popup comes 30 seconds after the start. Real seconds keep
    /// the wait independent of the game's time scale.
    /// </summary>
    private IEnumerator OfferCancelling(float timeout)
    {
        yield return Wait.RealSeconds(WayOut.PATIENCE_SECONDS);
        _cancelButton.SceneObject.SetActive(_onCancel is not null);
        yield return Wait.RealSeconds(timeout - WayOut.PATIENCE_SECONDS);
        _popupManager.ShowPopup(new InformationPopupConfiguration { PopupType = PopupType.SlowConnection });
    }

    private void Cancel() => _onCancel?.Invoke();

    private void OnFadedOut()
    {
        SceneObject.SetActive(false);
        ReportHidden();
    }

    private void ReportHidden()
    {
        // The field is emptied before the call, so a callback that itself calls Show or Hide
        // neither runs twice nor loses what it adds.
        var onHidden = _onHidden;
        _onHidden = null;
        onHidden?.Invoke();
    }
}
