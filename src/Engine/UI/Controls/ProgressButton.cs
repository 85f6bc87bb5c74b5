namespace Engine.UI;

/// <summary>A button that shows when its work is under way, and takes no further taps until then.</summary>
[Element("progress-button")]
public class ProgressButton : Button
{
    private bool _isBusy;

    /// <summary>Shows in the place of the caption while the work is under way.</summary>
    [Expected]
    public SceneObject Wheel { get; set; } = null!;

    [Expected]
    public SceneObject Caption { get; set; } = null!;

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

    public override void OnPointerClick(PointerData pointer)
    {
        if (!_isBusy) base.OnPointerClick(pointer);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowBusy();
    }

    private void ShowBusy()
    {
        if (!IsActiveAndEnabled) return;

        Wheel.SetActive(_isBusy);
        Caption.SetActive(!_isBusy);
    }
}
