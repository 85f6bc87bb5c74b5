using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem;

public static class PopupManagerExtensions
{
    /// <summary>Covers everything while a place and its characters are made ready. Whoever shows it closes it.</summary>
    public static void ShowStageLoading(this PopupManager popupManager, LoadingOverlayLocalization texts) =>
        popupManager.ShowPopup(
            new InformationPopupConfiguration { PopupType = PopupType.Loading, Title = texts.SettingTheStageHeader }, onTop: true);
}
