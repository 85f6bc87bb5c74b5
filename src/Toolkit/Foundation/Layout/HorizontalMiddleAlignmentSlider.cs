namespace Common;

/// <summary>Lets the fill of the slider on the same object grow from a point in its middle towards the handle.</summary>
[Needs(typeof(Slider))]
public class HorizontalMiddleAlignmentSlider : Component
{
    private Slider _slider = null!;

    [Optional] public float Center { get; set; } = 0.5f;

    protected override void OnCreated() => _slider = GetComponent<Slider>()!;

    protected override void OnLateUpdate()
    {
        if (_slider.Handle is not { } handle || _slider.Fill is not { } fill) return;

        var x = handle.AnchorMin.X;
        fill.AnchorMin = new(Math.Clamp(x, 0, Center), 0);
        fill.AnchorMax = new(Math.Clamp(x, Center, 1), 1);
    }
}
