/*
 * Asks for the popup of type MuteSettings and adds no data.
 */
namespace UIManaging.PopupSystem.Configurations;

public sealed class MuteSettingsPopupConfiguration() : PopupConfiguration(PopupType.MuteSettings, null, null);
