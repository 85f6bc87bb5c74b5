namespace Engine.UI;

/// <summary>A button that shows a wheel while its work is under way, and takes no further taps until then.</summary>
[Element("progress-button")]
public class ProgressButton : Button
{
    private bool _isBusy;

    /// <summary>Shows in the place of the caption while the work is under way.</summary>
    [Expected]
    public SceneObject Wheel { get; set; } = null!;

    [Expected]
    public SceneObject Caption { get; set; } = null!;

    /// <summary>For work that no tap on this button has begun; the rest is for <see cref="Selectable.Run"/>.</summary>
    [Optional]
    public bool IsBusy
    {
        get => _isBusy;
        set
        {
            _isBusy = value;
            ShowBusy();
        }
    }

    /// <summary>The wheel says that it works.</summary>
    protected override bool IsDimmed => base.IsDimmed && !IsWorking;

    public override void OnPointerClick(PointerData pointer)
    {
        if (!_isBusy) base.OnPointerClick(pointer);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowBusy();
    }

    protected override void OnWorkingChanged()
    {
        base.OnWorkingChanged();
        ShowBusy();
    }

    private void ShowBusy()
    {
        if (!IsActiveAndEnabled) return;

        var isBusy = _isBusy || IsWorking;
        Wheel.SetActive(isBusy);
        Caption.SetActive(!isBusy);
    }
}
