using AppStart;
using Engine;
using Engine.Injection;
using Engine.UI;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.OnBoardingPage;

public sealed class OnBoardingPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.OnBoardingPage;
}

/// <summary>The first page for who is not signed in, above the film that the entry scene began.</summary>
public sealed class OnBoardingPage : GenericPage<OnBoardingPageArgs>
{
    [Expected] private Button _signUpButton = null!;
    [Expected] private Button _loginButton = null!;

    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private OnBoardingLocalization _texts = null!;

    public override PageId Id => PageId.OnBoardingPage;

    protected override void OnInit(PageManager pageManager)
    {
        _signUpButton.OnClick += () => _snackBarHelper.ShowInformationSnackBar(_texts.SignUpComesSoon);
        _loginButton.OnClick += _scenarioManager.ExecuteSignIn;
    }

    protected override void OnDisplayStart(OnBoardingPageArgs args)
    {
        base.OnDisplayStart(args);
        if (AppEntryContext.Current.VideoPlayerCanvas is not { } film) return;

        film.SceneObject.SetActive(true);
        film.Play();
        film.HideLoadingIndicator();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        base.OnHidingBegin(onComplete);
        AppEntryContext.Current.VideoPlayerCanvas?.SceneObject.SetActive(false);
    }
}

public sealed class OnBoardingLocalization : LocalizedTexts
{
    public string SignUpComesSoon => Text();
}
