/*
 * Ends the sign-up with a short notice, under the same state type as the loading state that
 * otherwise begins it.
 */
using Modules.UserScenarios.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Implementation.Onboarding;

/// <summary>New users cannot make their first character yet.</summary>
public sealed class SignUpComesSoonState(PopupManager popupManager, SnackBarHelper snackBarHelper, OnBoardingLocalization texts) : ExitStateBase, IResolvable
{
    public override ScenarioState Type => ScenarioState.OnboardingLoadingState;

    public override void Run()
    {
        // No page is opened here, so the login popup would not be closed by one.
        popupManager.ClosePopupByType(PopupType.Login);
        snackBarHelper.ShowInformationSnackBar(texts.SignUpComesSoon);
    }
}
