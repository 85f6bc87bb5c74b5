using Common.Permissions;
using Ravura.Scripts.ClientServer.Chat;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem;

internal static class ChatMuting
{
    /// <summary>Ends the muting of a chat at once. Before one is muted, the user chooses for how long.</summary>
    public static void SwitchChatMuting(
        this PopupManager popupManager, IPermissionsHelper permissions, bool isMuted, Action<MuteChatTimeOptions> apply)
    {
        if (!isMuted)
        {
            popupManager.ShowPopup(new MuteSettingsPopupConfiguration { OnClose = ApplyAnswer }, onTop: true);
            return;
        }

        if (!permissions.HasPermission(PermissionTarget.Notifications))
            permissions.RequestPermission(PermissionTarget.Notifications, null, null);
        apply(MuteChatTimeOptions.None);

        void ApplyAnswer(object? answer)
        {
            if (answer is int option) apply((MuteChatTimeOptions)option);
        }
    }
}
