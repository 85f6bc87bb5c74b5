/*
 * Shows one chat member as a row with nickname and portrait, and a tap runs the action that the
 * model carries.
 */
using Ravura.Models.ClientServer;
using UIManaging.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.PopupSystem.Popups.ChatSettings;

/// <param name="UserInfo">Somebody in the chat.</param>
/// <param name="OnTap">Opens what can be done about him.</param>
public sealed record ChatMemberModel(GroupShortInfo UserInfo, Action OnTap);

public sealed class ChatMemberView : BaseContextDataButton<ChatMemberModel>
{
    [Expected] private UserPortraitView _portrait = null!;
    [Expected] private Label _username = null!;

    protected override void OnInitialized()
    {
        _username.Text = ContextData!.UserInfo.Nickname;
        // The portrait is cleaned up first, in case the row showed another member before.
        _portrait.CleanUp();
        _portrait.InitializeFromGroupInfo(ContextData.UserInfo);
    }

    protected override void OnUIInteracted() => ContextData?.OnTap();
}
