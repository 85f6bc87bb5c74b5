using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem;

public static class PopupManagerExtensions
{
    /// <summary>Covers everything while a place and its characters are made ready. Whoever shows it closes it.</summary>
    public static void ShowStageLoading(this PopupManager popupManager, LoadingOverlayLocalization texts) =>
        popupManager.ShowPopup(
            new InformationPopupConfiguration { PopupType = PopupType.Loading, Title = texts.SettingTheStageHeader }, onTop: true);

    /// <summary>
    /// Covers everything as above, and fetches what is needed first. That is cancelled when the user no longer waits; later steps are not.
    /// </summary>
    public static async Task<T> FetchForStage<T>(this PopupManager popupManager, LoadingOverlayLocalization texts, Func<Task<T>> fetch)
    {
        var leaving = new TaskCompletionSource<T>();
        var cover = new InformationPopupConfiguration
        {
            PopupType = PopupType.Loading, Title = texts.SettingTheStageHeader, OnClose = _ => leaving.TrySetCanceled(),
        };
        popupManager.ShowPopup(cover, onTop: true);
        var result = await await Task.WhenAny(fetch(), leaving.Task);
        cover.CanBeLeft = false;
        return result;
    }
}
