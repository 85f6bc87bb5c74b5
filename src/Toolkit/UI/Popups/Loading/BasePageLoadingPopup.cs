/*
 * Runs an overlay for a long load from the moment it is enabled until it is hidden. OnConfigure
 * sets the texts and listens for the request to hide; OnEnabled then starts the background, the
 * tips and the slide, and hands over to the subclass through OnFadeInAnimationStarted. OnHidden
 * calls CleanUp and clears Config, which makes the popup ready for its next use. An exception
 * caught meanwhile brings up the cancel button and an alert, and both lead to RequestCancelAction.
 */
using System.Numerics;
using Common.Exceptions;
using Models;
using UIManaging.Animated.Behaviours;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>
/// Covers the screen while something big is loaded, and passes the time with tips. It goes when its configuration says so;
/// after an error the user can leave, too.
/// </summary>
public abstract class BasePageLoadingPopup<TConfig> : BasePopup<TConfig> where TConfig : BasePageLoadingPopupConfiguration
{
    private const float TIPS_SWAP_INTERVAL = 3f;

    private static readonly Vector2 IN_POSITION = new(0f, 120f);
    private static readonly Vector2 OUT_POSITION = new(0f, -265f);

    [Expected] private Label _headerText = null!;
    [Expected] private Label _tipsText = null!;
    [Expected] private FadeInOutBehaviour _tipsFadeInOut = null!;
    [Expected] private ProgressBar _progressBar = null!;
    [Expected] private Label _progressBarText = null!;
    [Expected] private SlideInOutBehaviour _slideIn = null!;
    [Expected] private TipsBank _tipsBank = null!;
    [Optional] private RandomBackground? _randomBackground;

    [Inject] private IExceptionCatcher _exceptionCatcher = null!;

    private bool _isAlertOpen;

    [Expected] protected Button CancelButton { get; private set; } = null!;

    [Inject] protected PopupManager PopupManager { get; private set; } = null!;

    protected virtual string FailureText => Terms.Current.Get("LOADING_ASSETS_FAILED");

    /// <summary>The overlay covers the page from now on.</summary>
    protected abstract void OnFadeInAnimationStarted();

    /// <summary>The overlay has gone.</summary>
    protected abstract void CleanUp();

    protected virtual void UpdateProgressBar(float value) => _progressBar.Value = value;

    protected virtual void RequestCancelAction()
    {
        // The configuration is told first, because OnHidden sets Config to null.
        Config?.CancelActionRequested();
        Hide();
    }

    protected override void OnCreated() => CancelButton.OnClick += RequestCancelAction;

    protected override void OnConfigure(TConfig configuration)
    {
        _headerText.Text = configuration.Header;
        _progressBarText.Text = configuration.ProgressBarText;
        configuration.HideActionRequested += () =>
        {
            // The popup is used again with other configurations, so a late request from an earlier
            // one must not hide the present load.
            if (Config == configuration) Hide();
        };
    }

    protected override void OnEnabled()
    {
        // Without a configuration there is nothing to load, so neither the listener nor the tips
        // are started.
        if (Config is null) return;

        _exceptionCatcher.ExceptionCaught += OnExceptionCaught;
        _randomBackground?.Play();
        UpdateProgressBar(0f);
        ShowNextTip();
        _slideIn.InitSequence(IN_POSITION, OUT_POSITION);
        _slideIn.SlideIn();
        // Invoked right after the call that starts the slide; nothing here waits for the slide to
        // end.
        Config.FadeInCompleted?.Invoke();
        OnFadeInAnimationStarted();
    }

    protected override void OnDisabled()
    {
        _exceptionCatcher.ExceptionCaught -= OnExceptionCaught;
        StopAllRoutines();
    }

    protected override void OnHidden()
    {
        // The alert speaks of this load and must not outlive it, for example when the
        // configuration asks to hide meanwhile.
        if (_isAlertOpen) PopupManager.ClosePopupByType(PopupType.AlertWithTitlePopup);
        CancelButton.SceneObject.SetActive(false);
        CleanUp();
        _progressBar.Reset();
        Config = null;
    }

    private void ShowNextTip()
    {
        _tipsText.Text = Terms.Current.Get(_tipsBank.GetRandomTip());
        _tipsFadeInOut.FadeIn();
        StartRoutine(ChangeTip());

        IEnumerator<Wait> ChangeTip()
        {
            yield return Wait.RealSeconds(TIPS_SWAP_INTERVAL);
            // The end of the fade calls ShowNextTip, which starts the next wait: the tips go round
            // until OnDisabled stops the routines.
            _tipsFadeInOut.OnAnimationCompleted = ShowNextTip;
            _tipsFadeInOut.FadeOut();
        }
    }

    private void OnExceptionCaught()
    {
        CancelButton.SceneObject.SetActive(true);
        // Three exceptions in a row open one alert; once it has been closed, the next exception
        // opens another.
        if (_isAlertOpen) return;

        _isAlertOpen = true;
        PopupManager.ShowPopup(new AlertPopupConfiguration
        {
            PopupType = PopupType.AlertWithTitlePopup,
            Title = Terms.Current.Get("PROBLEM_TITLE"),
            Description = FailureText,
            ConfirmButtonText = Terms.Current.Get("GO_BACK"),
            OnConfirm = RequestCancelAction,
            OnClose = _ => _isAlertOpen = false,
        }, onTop: true);
    }
}
