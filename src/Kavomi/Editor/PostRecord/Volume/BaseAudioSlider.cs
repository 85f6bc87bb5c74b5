/*
 * Shows a volume that is read from the level manager when the slider is enabled, and written back
 * only when a caller invokes ApplyCurrentValue. Until then, dragging and muting change no more
 * than the slider and its display. The subclasses tie it to the music volume or the voice volume.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>A volume from 0 to 100, with a button that mutes it and brings it back.</summary>
public abstract class BaseAudioSlider : Component
{
    private const int MAX_VOLUME = 100;

    [Expected] private Slider _slider = null!;
    [Expected] private Button _muteButton = null!;
    [Expected] private Label _valueText = null!;
    [Expected] private Graphic _isMutedGraphic = null!;
    [Expected] private Graphic _isNotMutedGraphic = null!;

    [Inject] protected ILevelManager LevelManager = null!;

    private int _valueBeforeMute;

    public int GeSliderValue() => (int)_slider.Value;

    public bool IsMuted() => GeSliderValue() < 1;

    public abstract int GetCurrentValue();

    public abstract void ApplyCurrentValue();

    protected override void OnCreated()
    {
        (_slider.MinValue, _slider.MaxValue, _slider.WholeNumbers) = (0, MAX_VOLUME, true);
        _slider.OnValueChanged += _ => ShowValue();
        _muteButton.OnClick += OnMuteButtonClicked;
    }

    protected override void OnEnabled()
    {
        // Set without notifying, so the text and icons are refreshed by the explicit call that
        // follows, even when the value is the same as before.
        _slider.SetValueWithoutNotify(GetCurrentValue());
        ShowValue();
    }

    private void ShowValue()
    {
        _valueText.Text = $"{GeSliderValue()}";
        _isMutedGraphic.SetActive(IsMuted());
        _isNotMutedGraphic.SetActive(!IsMuted());
        // Follows the icon that is visible, as the other one has just been deactivated.
        _muteButton.TargetGraphic = IsMuted() ? _isMutedGraphic : _isNotMutedGraphic;
    }

    private void OnMuteButtonClicked()
    {
        // A click at 70 stores 70 and sets 0, and the next click brings 70 back. The right side of
        // the tuple is evaluated first, so the value is read before the slider drops to 0.
        if (IsMuted()) _slider.Value = _valueBeforeMute;
        else (_valueBeforeMute, _slider.Value) = (GeSliderValue(), 0);
    }
}

public sealed class MusicSlider : BaseAudioSlider
{
    public override int GetCurrentValue() => LevelManager.MusicVolume;

    public override void ApplyCurrentValue() => LevelManager.SetMusicVolume(GeSliderValue());
}

public sealed class VoiceSlider : BaseAudioSlider
{
    public override int GetCurrentValue() => LevelManager.VoiceVolume;

    public override void ApplyCurrentValue() => LevelManager.SetVoiceVolume(GeSliderValue());
}
