/*
 * Holds the options of a popup in the order they were added, each with a name, a colour and a
 * handler that may be null.
 */
namespace UIManaging.PopupSystem.Configurations;

public enum OptionColor
{
    Default = 0,
    Red = 1,
}

public sealed record Option(string Name, Action? OnSelected, OptionColor Color = OptionColor.Default);

public sealed class OptionsPopupConfiguration() : PopupConfiguration(PopupType.OptionsPopup, null, null)
{
    public List<Option> Options { get; init; } = [];

    public void AddOption(Option option) => Options.Add(option);
}
