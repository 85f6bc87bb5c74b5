namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>
/// A ruler that is dragged sideways, or turned by the mouse wheel and the arrow keys. Its value is its position, from 0 to 1.
/// </summary>
public sealed class JogWheelInputHandler : Slider, IWheelHandler
{
    /// <summary>Wheel and keys have no release; a pause stands for it.</summary>
    private const double RELEASE_PAUSE = 0.3;

    [Expected] private Ruler _ruler = null!;

    private bool _isHeld;
    private double _movedAt;
    private (float X, float Value) _dragStart;

    public event Action? Pressed;

    public event Action? Released;

    [Expected] public Label ValueText { get; private set; } = null!;

    public float? Mark { get => _ruler.Mark; set => _ruler.Mark = value; }

    public override void OnPointerDown(PointerData pointer)
    {
        _dragStart = (pointer.Position.X, Value);
        base.OnPointerDown(pointer);
        if (IsPressed) Hold();
    }

    public override void OnPointerUp(PointerData pointer)
    {
        base.OnPointerUp(pointer);
        LetGo();
    }

    public void OnWheel(PointerData pointer)
    {
        if (CanInteract) Value += (pointer.WheelSteps.X + pointer.WheelSteps.Y) / _ruler.Steps;
    }

    protected override void OnCreated() => OnValueChanged += _ => Hold();

    protected override void OnLateUpdate()
    {
        _ruler.Position = Value;
        if (!IsPressed && Time.UnscaledNow - _movedAt > RELEASE_PAUSE) LetGo();
    }

    protected override void Follow(PointerData pointer) => Value = _dragStart.Value - (pointer.Position.X - _dragStart.X) / _ruler.Length;

    private void Hold()
    {
        _movedAt = Time.UnscaledNow;
        if (_isHeld) return;

        _isHeld = true;
        Pressed?.Invoke();
    }

    private void LetGo()
    {
        if (!_isHeld) return;

        _isHeld = false;
        Released?.Invoke();
    }
}
