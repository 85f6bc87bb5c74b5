using Modules.InputHandling;

namespace UIManaging.Common.PageHeader;

/// <summary>A header whose title and left button the page sets from code. The back key presses that button.</summary>
public sealed class PageHeaderView : Component
{
    [Expected] private Button _leftButton = null!;
    [Expected] private Label _headerText = null!;
    [Optional] private Label? _leftButtonText;

    [Inject(IsOptional = true)] private IBackButtonEventHandler? _backButtonEventHandler;

    private Action? _leftAction;

    public string Header { get => _headerText.Text; set => _headerText.Text = value; }

    /// <summary>Without a left button the former action stays.</summary>
    public void Init(PageHeaderArgs pageHeaderArgs)
    {
        if (pageHeaderArgs.HeaderText is { } title) Header = title;
        if (pageHeaderArgs.LeftButtonArgs is { } left) _leftAction = left.Action;
        if (_leftButtonText != null) _leftButtonText.Text = pageHeaderArgs.LeftButtonArgs?.Text ?? "";
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    /// <summary>Switched off it takes no taps, but the back key still leads out.</summary>
    public void SetBackButtonInteractivity(bool interactable)
    {
        _leftButton.Interactable = interactable;
        if (interactable) _backButtonEventHandler?.RemoveButton(SceneObject);
        else _backButtonEventHandler?.AddButton(SceneObject, () => _leftAction?.Invoke(), persistent: true);
    }

    protected override void OnCreated() => _leftButton.OnClick += () => _leftAction?.Invoke();
}
