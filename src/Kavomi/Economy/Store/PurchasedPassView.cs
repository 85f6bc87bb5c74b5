namespace UIManaging.Popups.Store;

/// <summary>The banner of those who have the premium pass.</summary>
public sealed class PurchasedPassView : Component
{
    [Expected] private Button _button = null!;

    private Action? _onClicked;

    public void Init(Action? onClicked) => _onClicked = onClicked;

    protected override void OnCreated() => _button.OnClick += () => _onClicked?.Invoke();
}
