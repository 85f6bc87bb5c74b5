/*
 * Offers one toggle item for each noise profile of the camera system. A tap, Reset and Discard go
 * through OnItemSelected, which sets the profile on the camera and stores its index in the target
 * event's camera controller. Changes that the camera system reports come back through Show, which
 * only marks the matching item.
 */
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>How much the camera shakes; the first profile keeps it still.</summary>
public sealed class NoiseProfileTabView : AdvancedOptionTabView
{
    private const int DEFAULT_ID = 0;

    [Expected] private ToggleGroup _content = null!;
    [Expected] private ScrollBarItem _itemTemplate = null!;

    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private ILevelEditor _levelManager = null!;

    private ScrollBarItem[] _scrollBarItems = [];
    private int _savedId;
    private bool _isShowing;

    public override void Setup()
    {
        base.Setup();
        // The id is the profile's place in the list, so three profiles get 0, 1 and 2. Show relies
        // on this when it uses the id as an index.
        _scrollBarItems = [.. _cameraSystem.GetNoiseProfiles().Select((_, id) => MakeItem(id))];
    }

    public override void Reset() => OnItemSelected(DEFAULT_ID);

    public override void SaveSettings() => _savedId = _cameraSystem.GetNoiseProfileId();

    public override void Discard() => OnItemSelected(_savedId);

    public override void UpdateViewComponents() => Show(_cameraSystem.GetNoiseProfileId());

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _cameraSystem.NoiseProfileChanged += Show;
    }

    protected override void OnDisabled() => _cameraSystem.NoiseProfileChanged -= Show;

    private ScrollBarItem MakeItem(int id)
    {
        var item = _itemTemplate.SceneObject.Copy(_content.Transform).GetComponent<ScrollBarItem>()!;
        item.GetComponent<Toggle>()!.Group = _content;
        item.Setup(id);
        item.OnSelected += OnItemSelected;
        return item;
    }

    private void Show(int id)
    {
        // Keeps a selection raised by SetToggle from being taken for the user's choice.
        _isShowing = true;
        _scrollBarItems.ElementAtOrDefault(id)?.SetToggle(true);
        _isShowing = false;
    }

    private void OnItemSelected(int id)
    {
        if (_isShowing || id == _cameraSystem.GetNoiseProfileId()) return;

        _cameraSystem.SetNoiseProfile(id);
        _levelManager.TargetEvent?.GetCameraController()?.CameraNoiseSettingsIndex = id;
        // Going back to the default profile is not reported as a changed setting.
        if (id != DEFAULT_ID) OnSettingChanged();
    }
}
