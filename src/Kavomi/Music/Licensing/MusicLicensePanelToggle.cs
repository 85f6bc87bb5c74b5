/*
 * Keeps the title, the toggle and the drop-down in step. A tap outside or a new licence type only
 * switches the toggle off; OnToggled then plays the animation and hides the panel.
 */
using UIManaging.Localization;

namespace UIManaging.Pages.MusicSelection;

/// <summary>The title of the music page: names the chosen licence type, and opens and closes the drop-down.</summary>
public sealed class MusicLicensePanelToggle : Component
{
    [Expected] private Toggle _toggle = null!;
    [Expected] private Label _text = null!;
    [Expected] private MusicLicenseTypePanel _panel = null!;
    [Expected] private AnimationSequencer _panelAnimation = null!;

    [Inject] private MusicLicenseManager _musicLicenseManager = null!;
    [Inject] private MusicGalleryLocalization _localization = null!;

    protected override void OnCreated()
    {
        _toggle.OnValueChanged += OnToggled;
        _panel.ClickedOutside += () => _toggle.IsOn = false;
    }

    protected override void OnEnabled()
    {
        // Set without notice and hidden directly, so that no closing animation plays when the page
        // appears.
        _toggle.SetIsOnWithoutNotify(false);
        _panel.SceneObject.SetActive(false);
        _musicLicenseManager.MusicLicenseChanged += OnLicenseChanged;
        // No changes are heard while disabled, so the title is brought up to date here.
        OnLicenseChanged(_musicLicenseManager.ActiveLicenseType);
    }

    protected override void OnDisabled() => _musicLicenseManager.MusicLicenseChanged -= OnLicenseChanged;

    private void OnLicenseChanged(MusicLicenseType type)
    {
        _text.Text = type == MusicLicenseType.AllSounds ? _localization.AllSounds : _localization.CommercialSounds;
        _toggle.IsOn = false;
    }

    private void OnToggled(bool isOn)
    {
        if (isOn)
        {
            _panel.SceneObject.SetActive(true);
            _panelAnimation.PlayForwards();
        }
        else
        {
            // The panel is deactivated only in the callback; done at once, it would vanish before
            // the animation could be seen.
            _panelAnimation.PlayBackwards(completeFirst: false, () => _panel.SceneObject.SetActive(false));
        }
    }
}
