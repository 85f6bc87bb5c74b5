namespace UIManaging.Common;

/// <summary>Does its own work when the button on its object is tapped, and then tells its owner.</summary>
public abstract class BaseButton : Component
{
    public event Action? Clicked;

    [Expected] protected Button Button { get; private set; } = null!;

    protected abstract void OnClickHandler();

    protected override void OnEnabled() => Button.OnClick += OnClick;

    protected override void OnDisabled() => Button.OnClick -= OnClick;

    private void OnClick()
    {
        OnClickHandler();
        Clicked?.Invoke();
    }
}
