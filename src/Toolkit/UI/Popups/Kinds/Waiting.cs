using System.Globalization;
using Modules.InputHandling;
using Navigation.Core;
using UIManaging.Common;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>A wheel over the page, until the next page is there, somebody takes it away, or the user no longer waits.</summary>
public sealed class LoadingIndicatorPopup : BasePopup<LoadingIndicatorPopupConfiguration>
{
    [Expected] private WayOut _wayOut = null!;

    [Inject] private PageManager _pageManager = null!;

    protected override void OnConfigure(LoadingIndicatorPopupConfiguration configuration) => configuration.OnHideRequested += Hide;

    protected override void OnEnabled()
    {
        _pageManager.PageDisplayed += OnPageDisplayed;
        _wayOut.Offer(Hide);
    }

    protected override void OnDisabled()
    {
        _pageManager.PageDisplayed -= OnPageDisplayed;
        Config?.ClearEvents();
    }

    private void OnPageDisplayed(PageData page) => Hide();
}

/// <summary>Covers the page while something is done. Nobody has to wait for a slow line, unless the configuration says so.</summary>
public sealed class LoadingPopup : InformationPopup
{
    [Expected] private WayOut _wayOut = null!;

    protected override void OnEnabled() => _wayOut.Offer(Hide);

    protected override void OnUpdate()
    {
        if (Config is { CanBeLeft: false }) _wayOut.Withdraw();
    }
}

/// <summary>Something is being saved; the back key rests meanwhile.</summary>
public sealed class ContentSavingPopup : BasePopup<ContentSavingPopupConfiguration>
{
    [Expected] private Label _progressText = null!;
    [Expected] private ProgressSimulator _progressSimulator = null!;
    [Expected] private WayOut _wayOut = null!;

    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    protected override void OnCreated() => _progressSimulator.ProgressUpdated += ShowProgress;

    protected override void OnEnabled() => _wayOut.Offer(Hide);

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

    private void ShowProgress(float progress) =>
        _progressText.Text = string.Format(CultureInfo.InvariantCulture, "{0} {1} %", Config?.ProgressMessage, (int)(progress * 100f));
}
