/*
 * Lets two toggles write their state to the live camera system and to the target event's camera
 * controller. UpdateViewComponents goes the other way and sets the toggles without notice, so that
 * reading writes nothing back. Reset and Discard set them with notice, so their changes take the
 * same path as a tap.
 */
using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>Whether the camera turns after the character, and whether it moves along.</summary>
public sealed class FollowingSettingsTabView : AdvancedOptionTabView
{
    [Expected] private Toggle _lookAtToggle = null!;
    [Expected] private Toggle _followToggle = null!;

    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private ILevelEditor _levelManager = null!;

    private (bool LookAt, bool Follow) _saved;

    private CameraController? CurrentCameraController => _levelManager.TargetEvent?.GetCameraController();

    public override void Setup()
    {
        base.Setup();
        _lookAtToggle.OnValueChanged += EnableCameraLookAt;
        _followToggle.OnValueChanged += EnableCameraFollow;
    }

    public override void Reset()
    {
        // The toggles first take over the event's state, so the change to true starts from what
        // the event holds.
        UpdateViewComponents();
        (_lookAtToggle.IsOn, _followToggle.IsOn) = (true, true);
    }

    public override void SaveSettings() => _saved = (_lookAtToggle.IsOn, _followToggle.IsOn);

    public override void Discard() => (_lookAtToggle.IsOn, _followToggle.IsOn) = _saved;

    public override void UpdateViewComponents()
    {
        if (CurrentCameraController is not { } controller) return;

        _lookAtToggle.SetIsOnWithoutNotify(controller.IsLookAtOn());
        _followToggle.SetIsOnWithoutNotify(controller.FollowAll);
    }

    private void EnableCameraLookAt(bool enable)
    {
        _cameraSystem.SetLookAt(enable);
        CurrentCameraController?.SetLookAt(enable);
        // On is the state that Reset restores, so only switching off counts as a changed setting.
        if (!enable) OnSettingChanged();
    }

    private void EnableCameraFollow(bool enable)
    {
        _cameraSystem.SetFollow(enable);
        CurrentCameraController?.FollowAll = enable;
        if (!enable) OnSettingChanged();
    }
}
