/*
 * Puts a text and an action on a header's right button, and hands the same arguments to
 * PageHeaderView for the title and left button.
 */
using UIManaging.Common.Args.Buttons;

namespace UIManaging.Common.PageHeader;

/// <summary>Adds a right button to a header, which the page can exchange at any time.</summary>
public sealed class PageHeaderActionView : Component
{
    [Expected] private Button _rightButton = null!;
    [Expected] private Label _rightButtonText = null!;

    private Action? _rightAction;

    [Expected] public PageHeaderView PageHeaderView { get; private set; } = null!;

    public void Init(PageHeaderActionArgs pageHeaderActionArgs)
    {
        InitializeRightButton(pageHeaderActionArgs.RightButtonArgs);
        PageHeaderView.Init(pageHeaderActionArgs);
    }

    /// <summary>
    /// Null arguments clear both text and action, after which a tap does nothing.
    /// </summary>
    public void InitializeRightButton(ButtonArgs? buttonArgs)
    {
        _rightAction = buttonArgs?.Action;
        _rightButtonText.Text = string.IsNullOrWhiteSpace(buttonArgs?.Text) ? "" : buttonArgs.Text;
    }

    /// <summary>
    /// Looks the action up at the tap, so exchanging it needs no new subscription.
    /// </summary>
    protected override void OnCreated() => _rightButton.OnClick += () => _rightAction?.Invoke();
}
