namespace UIManaging.Common.Args.Buttons;

/// <summary>What a button says and does; the view that takes it decides what a null means.</summary>
public sealed class ButtonArgs(string? text, Action? action)
{
    public string? Text => text;

    public Action? Action => action;
}
