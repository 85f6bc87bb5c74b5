/*
 * Runs the menu's fading, closing and gallery option, and leaves what to do with a chosen video to
 * the subclass. Init sets the tint and hides the menu, Show fades it in, and Hide fades it out
 * before deactivating it. All fades share one motion, and SetWaiting decides whether the menu
 * takes input.
 */
using Engine.Tweens;
using Extensions;
using Modules.InputHandling;
using Navigation.Args;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>A small menu that leads from one editor to another, or to a video from the gallery.</summary>
public abstract class SwitchEditorOptionsPanelBase : Component
{
    [Expected] private CanvasGroup _transparencyControl = null!;
    [Expected] private Button _uploadButton = null!;
    [Expected] private Graphic _uploadButtonTip = null!;
    [Expected] private OutsideClickDetector _outsideClickDetector = null!;
    [Optional] private Color _disabledColor = new(1, 1, 1, 0.4f);
    [Optional] private float _appearingTimeSec = 0.5f;

    [Inject] private IUploadGalleryVideoService _uploadGalleryVideoService = null!;
    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    private Motion? _fade;

    public bool IsFeatureEnabled => _uploadGalleryVideoService.IsVideoToFeedAllowed;

    protected SceneObject UploadOption => _uploadButton.SceneObject;

    public void Init()
    {
        // Only the tint tells that uploading is not allowed; the button itself is left as it is.
        _uploadButtonTip.Color = IsFeatureEnabled ? Color.WHITE : _disabledColor;
        SceneObject.SetActive(false);
    }

    public void Show()
    {
        SceneObject.SetActive(true);
        _backButtonEventHandler.AddButton(SceneObject, Hide);
        // Needed on each Show, since Hide leaves the menu in the waiting state.
        SetWaiting(false);
        _transparencyControl.Alpha = 0;
        FadeTo(1);
    }

    public void Hide()
    {
        // Blocks taps during the fade, so that a second one cannot choose an option in a closing
        // menu.
        SetWaiting(true);
        FadeTo(0).OnComplete(() => SceneObject.SetActive(false));
    }

    protected override void OnCreated()
    {
        _uploadButton.OnClick += OnUploadClicked;
        _outsideClickDetector.OutsideClickDetected += Hide;
    }

    protected abstract void OnVideoSelected(NonLeveVideoData nonLeveVideoData);

    /// <summary>While an option is under way, neither the others nor a tap beside the menu count.</summary>
    protected void SetWaiting(bool isWaiting) => _transparencyControl.Interactable = _outsideClickDetector.Enabled = !isWaiting;

    private void OnUploadClicked()
    {
        SetWaiting(true);
        // A failure makes the menu usable again.
        _uploadGalleryVideoService.TryToOpenVideoGallery(OnVideoSelected, onClosed: null, onFail: () => SetWaiting(false));
    }

    private Motion FadeTo(float alpha)
    {
        // The former fade must end first, or two motions would drive the same alpha.
        _fade?.Kill();
        return _fade = _transparencyControl.FadeTo(alpha, _appearingTimeSec).Play();
    }
}
