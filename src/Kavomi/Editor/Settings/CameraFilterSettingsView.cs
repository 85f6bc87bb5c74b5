/*
 * Keeps the strength of the camera filter in step between a wheel and the target event. A turn of
 * the wheel reaches SetFilterValue through ValueChanged, and a completed update of a filter
 * variant sends the wheel's value there again. The view listens to both only while it is enabled.
 * Each late update decides anew whether the wheel is visible.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>The strength of the camera filter; a newly chosen variant keeps what the wheel shows.</summary>
public sealed class CameraFilterSettingsView : AssetSettingsView
{
    [Expected] private CameraFilterValueAssetView _cameraFilterValueAssetView = null!;

    [Inject] private ILevelEditor _levelManager = null!;

    private bool _isCovered;

    private bool HasFilter => _levelManager.TargetEvent?.HasCameraFilter() == true;

    public override void Setup() => _cameraFilterValueAssetView.Setup();

    public override void PartialDisplay()
    {
        _isCovered = false;
        // A stored strength is converted to the wheel's scale; without a filter or a stored value
        // the wheel keeps its last one.
        var stored = HasFilter ? _levelManager.TargetEvent!.GetCameraFilterValue() : null;
        _cameraFilterValueAssetView.SetValueSilent(stored?.ToHecto() ?? _cameraFilterValueAssetView.CurrentValue);
    }

    /// <summary>
    /// Only notes the state; the next OnLateUpdate hides the wheel.
    /// </summary>
    public override void PartialHide() => _isCovered = true;

    protected override void OnEnabled()
    {
        _levelManager.AssetUpdateCompleted += OnAssetUpdated;
        _cameraFilterValueAssetView.ValueChanged += SetFilterValue;
    }

    protected override void OnDisabled()
    {
        _levelManager.AssetUpdateCompleted -= OnAssetUpdated;
        _cameraFilterValueAssetView.ValueChanged -= SetFilterValue;
    }

    /// <summary>Without a filter there is nothing to set; its removal is not reported.</summary>
    protected override void OnLateUpdate() => _cameraFilterValueAssetView.Display(!_isCovered && HasFilter);

    private void OnAssetUpdated(DbModelType type)
    {
        if (type == DbModelType.CameraFilterVariant) SetFilterValue(_cameraFilterValueAssetView.CurrentValue);
    }

    private void SetFilterValue(float value)
    {
        if (HasFilter) _levelManager.SetFilterValue(value);
    }
}

public sealed class CameraFilterValueAssetView : AssetViewJogWheel
{
    public event Action<float>? ValueChanged;

    public float CurrentValue { get; private set; } = 1;

    protected override float MaxValue => 1;

    protected override float DefaultValue => 1;

    /// <summary>
    /// Apply runs only when a change is reported, so a silent one has to be remembered here.
    /// Otherwise the next filter variant would get an outdated strength.
    /// </summary>
    public override void SetValueSilent(float value)
    {
        CurrentValue = value;
        base.SetValueSilent(value);
    }

    public void Refresh() => SetDisplayText(CurrentValue);

    protected override string GetTextFormat(float value) => $"{value:F1}";

    protected override void Apply(float value)
    {
        CurrentValue = value;
        ValueChanged?.Invoke(value);
    }
}
