/*
 * Shows the camera's settings as tabs, of which Select leaves one visible. The base class sets up,
 * saves and discards the views of all tabs, including those that are hidden. While the sheet is
 * enabled it listens to the camera system and resets the marked tabs when the camera's settings
 * change. In the post-record editor it also offers a button that leads to changing the camera's
 * angle.
 */
using Engine.Rendering;
using Modules.CameraSystem.CameraSystemCore;

namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>Zoom, blur, spin, follow, shake and range of the camera, one tab at a time.</summary>
public sealed class AdvancedSettingsCameraView : AdvancedSettingsView
{
    [Expected] private AdvancedCameraTab[] _tabs = [];
    [Expected] private Button _changeCameraAngleButton = null!;

    /// <summary>Only the post-record editor has one.</summary>
    [Optional] private SceneObject? _editCameraPositionPanel;

    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private BaseEditorPageModel _editorPageModel = null!;

    protected override IEnumerable<AdvancedOptionTabView> Views => _tabs.Select(tab => tab.View);

    protected override void OnSetup()
    {
        foreach (var tab in _tabs) tab.Button.OnClick += () => Select(tab);
        // Without tabs this passes null, and Select has nothing to go through.
        Select(_tabs.FirstOrDefault());
        // Read once during setup; a later change of editor does not show or hide the button.
        _changeCameraAngleButton.SceneObject.SetActive(_editorPageModel.IsPostRecordEditorOpened);
        _changeCameraAngleButton.OnClick += OnClickChangeCameraAngleButton;
    }

    protected override void OnEnabled()
    {
        _cameraSystem.CameraSettingsChanged += RefreshSettings;
        // Comes before the base call, which has the views read the scene, so that they show the
        // camera after its return to the start and not in mid-animation.
        if (!_editorPageModel.IsPostRecordEditorOpened) _cameraSystem.StopAnimation(returnToStartPosition: true);
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // Must mirror OnEnabled, or each further opening would add one more reset for every
        // change.
        _cameraSystem.CameraSettingsChanged -= RefreshSettings;
    }

    private void Select(AdvancedCameraTab? selected)
    {
        foreach (var tab in _tabs) tab.SetSelected(tab == selected);
    }

    /// <summary>Another spawn position has other limits.</summary>
    private void RefreshSettings()
    {
        // Hidden tabs are reset too, since their values act on the camera whether they are shown
        // or not.
        foreach (var tab in _tabs.Where(tab => tab.ResetOnSettingsChanged)) tab.View.Reset();
    }

    private void OnClickChangeCameraAngleButton()
    {
        _editorPageModel.OnChangeCameraAngleClicked();
        _editorPageModel.PostRecordEditorUnsubscribeFromEvents();
        _editorPageModel.RemovePostRecordEditorCameraTexture();
        // Shown last, after the editor's events and camera texture are released; without a panel
        // this step does nothing.
        _editCameraPositionPanel?.SetActive(true);
    }
}

/// <summary>A tab of the camera's settings, which dims and hides its content while another is chosen.</summary>
public sealed class AdvancedCameraTab : Component
{
    private const float UNSELECTED_ALPHA = 0.6f;

    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private SceneObject _selectedMark = null!;

    [Expected] public Button Button { get; private set; } = null!;

    [Optional] public AdvancedOptionTabView View { get; private set; } = null!;

    [Optional] public bool ResetOnSettingsChanged { get; private set; }

    public void SetSelected(bool isSelected)
    {
        _canvasGroup.Alpha = isSelected ? 1 : UNSELECTED_ALPHA;
        _selectedMark.SetActive(isSelected);
        View.SceneObject.SetActive(isSelected);
    }
}
