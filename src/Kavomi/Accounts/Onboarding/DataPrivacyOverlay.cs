/*
 * Shows the data privacy popup, whose configuration carries nothing but its type and whose buttons
 * do nothing but close it.
 */
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.OnBoardingPage;

/// <summary>
/// Needs no texts or callbacks, hence the two nulls.
/// </summary>
public sealed class DataPrivacyOverlayConfiguration() : PopupConfiguration(PopupType.DataPrivacy, null, null);

/// <summary>Tells what happens to what new users tell of themselves.</summary>
public sealed class DataPrivacyOverlay : BasePopup<DataPrivacyOverlayConfiguration>
{
    [Expected] private Button[] _closeButtons = [];

    protected override void OnCreated()
    {
        // Attached once at creation, not in OnConfigure, where handlers could pile up if the popup
        // were configured again.
        foreach (var button in _closeButtons) button.OnClick += () => Hide(false);
    }

    protected override void OnConfigure(DataPrivacyOverlayConfiguration configuration) { }
}
