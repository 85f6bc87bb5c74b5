namespace UIManaging.Pages.OnBoardingPage;

/// <summary>A name that new users may take with a tap.</summary>
public sealed class UsernameLabel : Component
{
    [Expected] private Label _targetText = null!;
    [Expected] private Button _button = null!;

    private Action? _onClick;

    public void SetUsername(string randomName, Action? onClick) => (_targetText.Text, _onClick) = (randomName, onClick);

    protected override void OnCreated() => _button.OnClick += () => _onClick?.Invoke();
}
