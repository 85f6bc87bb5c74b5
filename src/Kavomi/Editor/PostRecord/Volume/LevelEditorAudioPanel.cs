/*
 * Opens a body with one slider for each kind of sound that the target event has, when the page
 * model passes on the click of the open button. A press outside, the done button, the back button
 * and quitting the application all end in ApplyAndClose, which writes the volumes, hides the body
 * and reports to the page model. Only the body is switched on and off: the component itself must
 * stay enabled to hear the next request.
 */
using Extensions;
using Modules.InputHandling;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>The volumes of the selected event's music and voice. They are written into it when the panel closes.</summary>
public sealed class LevelEditorAudioPanel : Component
{
    [Expected] private BaseAudioSlider _musicSlider = null!;
    [Expected] private BaseAudioSlider _voiceSlider = null!;
    [Expected] private SceneObject _body = null!;
    [Expected] private SceneObject _silenceNotice = null!;
    [Expected] private PointerDownButton _outOfViewEmptySpace = null!;
    [Expected] private Button _doneButton = null!;

    [Inject] private PostRecordEditorPageModel _pageModel = null!;
    [Inject] private ILevelEditor _levelManager = null!;
    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    protected override void OnCreated()
    {
        _outOfViewEmptySpace.OnPointerDown += _ => ApplyAndClose();
        _doneButton.OnClick += ApplyAndClose;
    }

    protected override void OnEnabled() => _pageModel.OpenLevelAudioPanelClicked += OnOpenLevelAudioPanelClicked;

    protected override void OnDisabled() => _pageModel.OpenLevelAudioPanelClicked -= OnOpenLevelAudioPanelClicked;

    protected override void OnApplicationQuit()
    {
        // The chosen volumes exist only in the sliders until they are applied, so quitting with an
        // open panel would lose them.
        if (_body.IsActive) ApplyAndClose();
    }

    private void OnOpenLevelAudioPanelClicked()
    {
        // A request while the panel is open must not register the back button handler a second
        // time, but it is still answered with the opened notice.
        if (!_body.IsActive) Show();
        _pageModel.OnLevelAudioPanelOpened();
    }

    private void Show()
    {
        var ev = _levelManager.GetRequiredTargetEvent();
        // Chosen before the body appears, because a slider reads its volume when it is enabled. An
        // event with music alone gets one slider; an event with neither sound gets the notice
        // instead.
        _musicSlider.SetActive(ev.HasMusic());
        _voiceSlider.SetActive(ev.HasVoiceTrack());
        _silenceNotice.SetActive(!ev.HasMusic() && !ev.HasVoiceTrack());
        _body.SetActive(true);
        _backButtonEventHandler.AddButton(_body, ApplyAndClose);
    }

    private void ApplyAndClose()
    {
        // A hidden slider still holds what it showed for another event.
        if (_musicSlider.IsActiveAndEnabled) _musicSlider.ApplyCurrentValue();
        if (_voiceSlider.IsActiveAndEnabled) _voiceSlider.ApplyCurrentValue();

        _backButtonEventHandler.RemoveButton(_body);
        Entrance.LeaveAll(_body);
        // Comes after the volumes are applied: sliders under an inactive body would fail the
        // IsActiveAndEnabled checks, and nothing would be written.
        _body.SetActive(false);
        _pageModel.OnLevelAudioPanelClosed();
    }
}

public sealed class OpenLevelEditorAudioPanelButton : BaseButton
{
    [Inject] private PostRecordEditorPageModel _pageModel = null!;

    protected override void OnClickHandler() => _pageModel.OnOpenLevelAudioPanelClicked();
}
