using Modules.AssetsStoraging.Core;
using Modules.UserScenarios.Common;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.Common.UserLoginManagement;

namespace Modules.UserScenarios.Implementation.Onboarding;

/// <summary>Fetches all that the signed-in user needs to go on.</summary>
public sealed class ExitToPostOnboardingPageState(
    PageManager pageManager, UserAccountManager userAccountManager, IDataFetcher fetcher, VideoManager videoManager)
    : ExitStateBase, IResolvable
{
    private bool _isUserSetUp;

    public override ScenarioState Type => ScenarioState.PostOnboardingExit;

    public override async void Run()
    {
        await SetUpUser();
        pageManager.MoveNext(new LoadingPageArgs { OnDataFetchedAction = OnLoadingFinished });
    }

    private async void OnLoadingFinished()
    {
        await fetcher.FetchLocalization();
        if (!_isUserSetUp) await SetUpUser();
        pageManager.MoveNext(new GeneralFeedArgs(videoManager), savePrevPageToHistory: false);
    }

    /// <summary>The user is signed in; should this fail, the loading page still leads on, and its end tries again.</summary>
    private async Task SetUpUser()
    {
        try
        {
            await userAccountManager.OnLoggedIn();
            _isUserSetUp = true;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }
}
