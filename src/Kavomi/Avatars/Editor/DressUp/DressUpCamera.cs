using System.Numerics;
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.PhotoBooth;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Borrows the level's camera to show the part of the body that is being dressed, and gives it back as it was.</summary>
public sealed class DressUpCamera : Component, IDragHandler
{
    private const int STILL_NOISE_PROFILE = 0;

    /// <summary>How much darker the scenery is than the character.</summary>
    private const float DIMMING = 0.45f;

    /// <summary>The lens for one metre. At any distance the scenery is about equally blurred then.</summary>
    private const float BLURRING_LENS = 50;

    /// <summary>A change of the radius also sets the height, which therefore comes after it.</summary>
    private static readonly CameraAnimationProperty[] BORROWED =
        [AxisX, AxisY, OrbitRadius, HeightRadius, FieldOfView, Dutch, DepthOfField];

    [Expected] private CameraBodyPartFocusSetting[] _settings = [];
    [Optional] private float _cameraTweenTime = 0.5f;

    /// <summary>Degrees for each unit that the finger moves.</summary>
    [Optional] private float _rotateSpeed = 0.25f;

    /// <summary>How far above the screen's middle the part is shown, as a share of the screen's height; the wardrobe lies below.</summary>
    [Optional] private float _lift = 0.1f;

    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private CameraFocusManager _focusManager = null!;
    [Inject] private ILevelManager _levelManager = null!;

    private Dictionary<CameraAnimationProperty, float> _storedValues = [];
    private (bool Follow, bool LookAt, int LayerMask, int NoiseProfile) _stored;
    private ICharacterAsset? _character;
    private BodyDisplayMode? _currentDisplayMode;
    private SceneObject? _focus;

    /// <summary>The other characters leave the picture.</summary>
    public void Borrow(ICharacterAsset character, int ownMask)
    {
        (_character, _currentDisplayMode, _focus) = (character, null, new SceneObject("Dress-up focus"));
        // The camera may still be on its way back from the last visit.
        _storedValues = BORROWED.ToDictionary(property => property, _cameraSystem.GetGoalOf);
        _stored = (_cameraSystem.Follow, _cameraSystem.LookAt, _cameraSystem.LayerMask, _cameraSystem.GetNoiseProfileId());
        _cameraSystem.SetNoiseProfile(STILL_NOISE_PROFILE);
        _cameraSystem.LayerMask = _stored.LayerMask & ~Layers.MaskOf("Character0", "Character1", "Character2") | ownMask;
        _cameraSystem.DimBackground(DIMMING);
        Tween(Dutch, 0);
    }

    public void Frame(BodyDisplayMode mode)
    {
        if (_character?.View is null || _currentDisplayMode == mode) return;

        _currentDisplayMode = mode;
        var setting = Array.Find(_settings, setting => setting.DisplayMode == mode) ?? _settings[0];
        var body = _character.View.SceneObject.Transform;
        var seenHeight = 2 * setting.OrbitRadius * MathF.Tan(float.DegreesToRadians(setting.Zoom / 2));
        _focus!.Transform.Position =
            (body.FindDeep(setting.BoneName) ?? body).Position + Vector3.UnitY * (setting.Above - _lift * seenHeight);
        _focus.Transform.Rotation = body.Rotation;
        _cameraSystem.SetTargets(_focus, _focus);
        _cameraSystem.EnableCollider(false);
        Tween(AxisX, _cameraSystem.GetXAxisValueToFocusOnPoint(body));
        Tween(AxisY, setting.AxisY);
        Tween(OrbitRadius, setting.OrbitRadius);
        Tween(FieldOfView, setting.Zoom);
        Tween(DepthOfField, BLURRING_LENS * MathF.Sqrt(setting.OrbitRadius));
    }

    public void GiveBack()
    {
        if (_character is null) return;

        _cameraSystem.DimBackground(0);
        // Who leaves the editor from here may have closed the level first.
        if (_cameraSystem.IsEnabled) Restore(_character);
        _focus!.Destroy();
        (_character, _focus) = (null, null);
    }

    public void OnDrag(PointerData pointer)
    {
        var ends = _cameraSystem.GetMinMaxValuesOf(AxisX);
        var range = Math.Abs(ends.Y - ends.X);
        _cameraSystem.Set(AxisX, ((_cameraSystem.GetValueOf(AxisX) + pointer.Delta.X * _rotateSpeed) % range + range) % range);
    }

    protected override void OnDestroyed() => _focus?.Destroy();

    private void Restore(ICharacterAsset character)
    {
        // In the guided steps one is dressed while the camera follows the group or somebody else.
        if (character.View is not null) _focusManager.UpdateCameraFocus(_levelManager.GetRequiredTargetEvent(), recenter: true);
        foreach (var (property, value) in _storedValues) Tween(property, value);
        _cameraSystem.EnableCollider(true);
        (_cameraSystem.Follow, _cameraSystem.LookAt, _cameraSystem.LayerMask, var noiseProfile) = _stored;
        _cameraSystem.SetNoiseProfile(noiseProfile);
    }

    private void Tween(CameraAnimationProperty property, float value) => _cameraSystem.SetTweened(property, value, _cameraTweenTime);
}

public sealed class CameraBodyPartFocusSetting
{
    [Expected] public BodyDisplayMode DisplayMode { get; set; }

    [Expected] public string BoneName { get; set; } = "";

    /// <summary>Metres from the bone up to the middle of what is shown.</summary>
    [Optional] public float Above { get; set; }

    /// <summary>The field of view.</summary>
    [Expected] public float Zoom { get; set; }

    [Expected] public float AxisY { get; set; }

    [Expected] public float OrbitRadius { get; set; }
}
