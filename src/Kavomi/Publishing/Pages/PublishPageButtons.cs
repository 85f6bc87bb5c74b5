/*
 * Puts a common guard before the publish and preview buttons: a click reaches OnButtonClicked only
 * when the recorder is not capturing, and otherwise opens a popup. The two differ in who switches
 * them off. The preview button does so itself, while the publish button only raises its event and
 * leaves that to the page, whose checks may still refuse.
 */
using Modules.Amplitude;
using Modules.VideoRecording;
using Navigation.Args;
using UIManaging.Localization;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.PublishPage;

/// <summary>
/// Does nothing while a video is captured. What leads away from the page switches it off, until the page comes back or the rendering was
/// cancelled.
/// </summary>
public abstract class PublishPageButtonBase : Component
{
    [Expected] private Button _button = null!;

    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private IVideoRecorder _videoRecorder = null!;
    [Inject] private IPublishVideoController _publishVideoController = null!;

    public bool Interactable { get => _button.Interactable; set => _button.Interactable = value; }

    protected abstract void OnButtonClicked();

    protected override void OnEnabled()
    {
        // Covers a cancellation that came while the component was disabled and not subscribed.
        ActivateButton();
        _button.OnClick += OnClicked;
        _publishVideoController.RecordingCancelled += ActivateButton;
    }

    protected override void OnDisabled()
    {
        _publishVideoController.RecordingCancelled -= ActivateButton;
        _button.OnClick -= OnClicked;
    }

    private void ActivateButton() => Interactable = true;

    private void OnClicked()
    {
        if (_videoRecorder.IsCapturing)
        {
            _popupManagerHelper.OpenVideoStillRenderingPopup();
            return;
        }

        OnButtonClicked();
    }
}

public sealed class PublishVideoButton : PublishPageButtonBase
{
    [Expected] private ProgressButton _progressButton = null!;
    [Expected] private Label _label = null!;

    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private PublishPageLocalization _localization = null!;

    public event Action? PublishVideoRequested;

    /// <inheritdoc cref="Selectable.Run"/>
    public void Run(Func<Task> work) => _progressButton.Run(work);

    public void UpdateLabel(PublishingType publishingType) => _label.Text = _localization.GetButtonLabel(publishingType);

    protected override void OnButtonClicked()
    {
        // Counts each press that passes the capture guard, including those that a later check
        // turns down.
        _amplitudeManager.LogEvent("publish_button_pressed");
        PublishVideoRequested?.Invoke();
    }
}

public sealed class PreviewLevelButton : PublishPageButtonBase
{
    private Action? _callback;

    /// <summary>
    /// Replaces the earlier callback instead of adding to it, so a panel initialised again still
    /// triggers one preview per tap.
    /// </summary>
    public void SetCallback(Action? callback) => _callback = callback;

    protected override void OnButtonClicked()
    {
        // Comes before the callback, so that a reactivation during the call is not undone
        // afterwards.
        Interactable = false;
        _callback?.Invoke();
    }
}
