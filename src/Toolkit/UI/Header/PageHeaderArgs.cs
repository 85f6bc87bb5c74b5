using UIManaging.Common.Args.Buttons;

namespace UIManaging.Common.PageHeader;

/// <summary>What a header says and does. A null title leaves the one that stands there.</summary>
public class PageHeaderArgs(string? headerText, ButtonArgs? leftButtonArgs)
{
    public string? HeaderText => headerText;

    public ButtonArgs? LeftButtonArgs => leftButtonArgs;
}

public sealed class PageHeaderActionArgs(string? headerText, ButtonArgs? leftButtonArgs, ButtonArgs? rightButtonArgs)
    : PageHeaderArgs(headerText, leftButtonArgs)
{
    public ButtonArgs? RightButtonArgs => rightButtonArgs;
}
