/*
 * Holds the user until the critical data is loaded, then opens the next page through the action in
 * its arguments. OnDisplayStart begins the general fetch, tells the prefetches and shows the
 * progress view; WaitUntilCriticalDataIsFetched then polls the fetcher. Success applies the texts,
 * tells the prefetches again and moves on. Failure ends in a retry, which runs the same wait once
 * more, or in a popup if the account is blocked.
 */
using Common;
using Common.ApplicationCore;
using Engine.Device;
using Modules.AssetsStoraging.Core;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace AppStart.Pages;

/// <summary>Every session passes here: it ends when all is there that the pages rely on.</summary>
public sealed class StartupLoadingPage : GenericPage<LoadingPageArgs>
{
    private const string ACCOUNT_BLOCKED = "AccountBlocked";

    private static readonly TimeSpan POLL = TimeSpan.FromMilliseconds(25);

    [Expected] private ContentStates _states = null!;

    [Inject] private IRavuraCache _ravura = null!;
    [Inject] private IDataFetcher _fetcher = null!;
    [Inject] private IStartupPrefetch[] _prefetches = null!;
    [Inject] private LocalizationSetup _localizationSetup = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private StartupLoadingLocalization _texts = null!;

    public override PageId Id => PageId.StartupLoadingPage;

    protected override void OnInit(PageManager pageManager) => _states.RetryRequested += WaitUntilCriticalDataIsFetched;

    protected override void OnDisplayStart(LoadingPageArgs args)
    {
        base.OnDisplayStart(args);
        _ravura.DeleteTempFiles();
        _fetcher.Fetch();
        foreach (var prefetch in _prefetches) Guarded.Run(prefetch, static each => each.OnLoadingStarted());
        AppEntryContext.Current.OnLoadingStarted?.Invoke();
        WaitUntilCriticalDataIsFetched();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        // May come a second time after a failed fetch; the entry point's handler has cleared its
        // fields by then and finds nothing to destroy.
        AppEntryContext.Current.OnLoadingDone?.Invoke();
        base.OnHidingBegin(onComplete);
    }

    private async void WaitUntilCriticalDataIsFetched()
    {
        _states.Show(ContentState.Loading);
        // Data that is already there is not loaded again; the loop is then skipped unless a load
        // is still running.
        if (!_fetcher.IsCriticalDataLoaded) _fetcher.LoadCriticalData();
        while (_fetcher.IsCriticalDataLoading) await Task.Delay(POLL);

        // The page may have been destroyed during the wait, for instance by a restart.
        if (IsDestroyed) return;
        if (!_fetcher.IsCriticalDataLoaded)
        {
            OnFetchFailed(_fetcher.CriticalDataLoadingFailReason);
            return;
        }

        // Comes before the prefetches and the next page, so that they find the texts applied.
        _localizationSetup.ApplyLastCacheLocalizationDataImmediate();
        foreach (var prefetch in _prefetches) Guarded.Run(prefetch, static each => each.OnCriticalDataLoaded());
        OpenPageArgs.OnDataFetchedAction?.Invoke();
    }

    private void OnFetchFailed(string? reason)
    {
        // A blocked account gets no retry: the page stays in its loading state under the popup,
        // whose button opens the appeal page.
        if (ServerError.ReadCode(reason) != ACCOUNT_BLOCKED)
        {
            // Nothing is on its way any more.
            AppEntryContext.Current.OnLoadingDone?.Invoke();
            _states.Show(ContentState.Failed);
            return;
        }

        _popupManager.ShowPopup(new AlertPopupConfiguration
        {
            PopupType = PopupType.AlertPopup,
            Title = _texts.AccountBlockedTitle,
            Description = _texts.AccountBlockedDescription,
            ConfirmButtonText = _texts.AppealButton,
            OnConfirm = () => Browser.Current.Open(OutsideLinks.Current.Appeal),
        });
    }
}

public sealed class StartupLoadingLocalization : LocalizedTexts
{
    public string AccountBlockedTitle => Text();
    public string AccountBlockedDescription => Text();
    public string AppealButton => Text();
}
