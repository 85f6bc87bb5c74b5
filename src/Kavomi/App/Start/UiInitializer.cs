using Common.ApplicationCore;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.OnBoardingPage;

namespace AppStart;

/// <summary>Opens the first page, by how the start-up login ended.</summary>
public sealed class UiInitializer(PageManager pageManager, UserAccountManager userAccountManager, VideoManager videoManager)
{
    public async void Run()
    {
        pageManager.Init(ChooseWayOut);
        try
        {
            pageManager.MoveNext(await ChooseFirstPage());
        }
        catch (Exception exception)
        {
            if (pageManager.IsDestroyed) return;

            Log.Exception(exception);
            AppEntryContext.Current.OnLoadingDone?.Invoke();
            pageManager.MoveNext(new NoConnectionPageArgs());
        }
    }

    /// <summary>Where even the page to begin with broke off, the program can be started anew.</summary>
    private PageArgs ChooseWayOut(PageId failed) =>
        failed is PageId.HomePage or PageId.OnBoardingPage or PageId.NoConnectionPage ? new NoConnectionPageArgs()
        : userAccountManager.IsLoggedIn ? new HomePageArgs()
        : new OnBoardingPageArgs();

    private async Task<PageArgs> ChooseFirstPage()
    {
        switch (AppEntryContext.Current.State)
        {
            case EntryState.LoggedIn:
                await Task.Yield(); // services that listen for the login start in the scene's first frame, which this is
                await userAccountManager.OnLoggedIn();
                return new LoadingPageArgs
                {
                    OnDataFetchedAction = () => pageManager.MoveNext(new GeneralFeedArgs(videoManager), savePrevPageToHistory: false),
                };
            case EntryState.NoInternetConnection:
                return new NoConnectionPageArgs();
            case EntryState.OutdatedApp:
                return new UpdateAppPageArgs();
            default:
                return new OnBoardingPageArgs();
        }
    }
}
