using System.Collections;
using System.Globalization;
using Modules.InputHandling;
using Navigation.Core;
using UIManaging.Common;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>A wheel over the page, until the next page is there or somebody takes it away.</summary>
public sealed class LoadingIndicatorPopup : BasePopup<LoadingIndicatorPopupConfiguration>
{
    [Inject] private PageManager _pageManager = null!;

    protected override void OnConfigure(LoadingIndicatorPopupConfiguration configuration) => configuration.OnHideRequested += Hide;

    protected override void OnEnabled() => _pageManager.PageDisplayed += OnPageDisplayed;

    protected override void OnDisabled()
    {
        _pageManager.PageDisplayed -= OnPageDisplayed;
        Config?.ClearEvents();
    }

    private void OnPageDisplayed(PageData page) => Hide();
}

/// <summary>Covers the page while something is done. Where that can be left to itself, nobody has to wait for a slow line.</summary>
public sealed class LoadingPopup : InformationPopup
{
    internal const float PATIENCE_SECONDS = 5f;

    [Expected] private Button _leaveButton = null!;

    protected override void OnCreated() => _leaveButton.OnClick += Hide;

    protected override void OnEnabled()
    {
        _leaveButton.SceneObject.SetActive(false);
        if (Config is { CanBeLeft: true }) StartRoutine(OfferWayOut());
    }

    private IEnumerator OfferWayOut()
    {
        yield return Wait.RealSeconds(PATIENCE_SECONDS);
        _leaveButton.SceneObject.SetActive(Config!.CanBeLeft);
        yield return Wait.Until(() => !Config!.CanBeLeft);
        _leaveButton.SceneObject.SetActive(false);
    }
}

/// <summary>Something is being saved; the back key rests meanwhile.</summary>
public sealed class ContentSavingPopup : BasePopup<ContentSavingPopupConfiguration>
{
    [Expected] private Label _progressText = null!;
    [Expected] private ProgressSimulator _progressSimulator = null!;
    [Expected] private Button _leaveButton = null!;

    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    protected override void OnCreated()
    {
        _progressSimulator.ProgressUpdated += ShowProgress;
        _leaveButton.OnClick += Hide;
    }

    protected override void OnEnabled()
    {
        _leaveButton.SceneObject.SetActive(false);
        StartRoutine(OfferWayOut());
    }

    protected override void OnConfigure(ContentSavingPopupConfiguration configuration)
    {
        _backButtonEventHandler.ProcessEvents(false);
        _progressSimulator.StartSimulation();
    }

    protected override void OnHidden()
    {
        _progressSimulator.StopSimulation();
        _backButtonEventHandler.ProcessEvents(true);
    }

    private IEnumerator OfferWayOut()
    {
        yield return Wait.RealSeconds(LoadingPopup.PATIENCE_SECONDS);
        _leaveButton.SceneObject.SetActive(true);
    }

    private void ShowProgress(float progress) =>
        _progressText.Text = string.Format(CultureInfo.InvariantCulture, "{0} {1} %", Config?.ProgressMessage, (int)(progress * 100f));
}
