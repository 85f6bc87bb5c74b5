using Ravura.Models.ClientServer.Chat;

namespace Navigation.Args;

public sealed class ChatPageArgs(ChatInfo chatInfo, bool openInboxPageOnExit = false) : PageArgs
{
    public override PageId TargetPage => PageId.ChatPage;

    public ChatInfo ChatInfo => chatInfo;

    /// <summary>Set when the page before the chat is an editor that must not come back.</summary>
    public bool OpenInboxPageOnExit => openInboxPageOnExit;
}
