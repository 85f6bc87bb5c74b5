/*
 * Offers a restart of the whole program start, and a way to the onboarding page if the stored
 * login is stuck.
 */
using Common.ApplicationCore;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.OnBoardingPage;

namespace AppStart.Pages;

/// <summary>Shown when no server answers. Whose stored login is stuck can also log in anew.</summary>
public sealed class NoConnectionPage : GenericPage<NoConnectionPageArgs>
{
    [Expected] private Button _retryButton = null!;
    [Expected] private Button _loginButton = null!;

    public override PageId Id => PageId.NoConnectionPage;

    protected override void OnInit(PageManager pageManager)
    {
        _retryButton.OnClick += AppEntryPoint.Restart;
        // Kept out of the history, so that going back from the login doesn't lead here.
        _loginButton.OnClick += () => pageManager.MoveNext(new OnBoardingPageArgs(), savePrevPageToHistory: false);
    }

    protected override void OnDisplayStart(NoConnectionPageArgs args)
    {
        // Asked at each display, because a restart puts a new context in place.
        _loginButton.SceneObject.SetActive(AppEntryContext.Current.IsLoginStuck);
        base.OnDisplayStart(args);
    }
}
