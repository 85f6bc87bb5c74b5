using Common.Backend;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.OnBoardingPage;

/// <summary>Asks who swipes up with two fingers for the testers' password.</summary>
[Needs(typeof(SwipeGestureComponent))]
public sealed class SecretGestureManager : Component
{
    private const float SWIPE_DELTA_Y_THRESHOLD = 100f;

    [Optional] public UIEvent Passed { get; set; } = new();

    [Inject] private PopupManager _popupManager = null!;

    protected override void OnCreated() => GetComponent<SwipeGestureComponent>()!.Gesture.StateUpdated += OnGestureUpdated;

    private void OnGestureUpdated(GestureRecognizer gesture)
    {
        if (gesture.State == GestureState.Ended && gesture.Delta.Y > SWIPE_DELTA_Y_THRESHOLD) AskForPassword();
    }

    /// <summary>Without a password in the settings nobody passes.</summary>
    private void AskForPassword()
    {
        if (BackendLauncher.Current.Settings.EnvironmentSelectionPassword is not { Length: > 0 } password) return;

        _popupManager.ShowPopup(
            new PasswordPopupConfiguration { PopupType = PopupType.Password, Password = password, OnSuccess = Passed.Invoke });
    }
}
