/*
 * Carries the button's text and action to SeasonEndedPopup, which invokes the action on each
 * click.
 */
namespace UIManaging.PopupSystem.Configurations;

public sealed class SeasonEndedPopupConfiguration : InformationPopupConfiguration
{
    public SeasonEndedPopupConfiguration() => PopupType = PopupType.SeasonEndedPopup;

    public Action? OnButtonClick { get; set; }
    public string? ButtonText { get; set; }
}
