using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;

namespace UIManaging.PopupSystem.Configurations;

/// <param name="onSuccess">Gets the id of the new chat.</param>
public sealed class StartChatPopupConfiguration(Action<long>? onSuccess) : PopupConfiguration(PopupType.StartChatPopup, null, null)
{
    public Action<long>? OnSuccess => onSuccess;
}

/// <param name="chatId">The chat that grows.</param>
/// <param name="memberIds">Who is in it already.</param>
/// <param name="onSuccess">Gets the id of the chat, which may be a new one.</param>
public sealed class AddMembersPopupConfiguration(long chatId, IReadOnlyList<long> memberIds, Action<long>? onSuccess)
    : PopupConfiguration(PopupType.AddMembersPopup, null, null)
{
    public long ChatId => chatId;
    public IReadOnlyList<long> MemberIds => memberIds;
    public Action<long>? OnSuccess => onSuccess;

    /// <summary>Their names, for when one of them can't come along into a new chat.</summary>
    public IReadOnlyList<GroupShortInfo> Members { get; init; } = [];

    /// <summary>The chat has grown after the user has stopped waiting.</summary>
    public Action? OnAddedLate { get; init; }
}

public sealed class ConfirmAddMembersPopupConfiguration(Action? onCreate, Action? onAdd)
    : PopupConfiguration(PopupType.ConfirmAddMembersPopup, null, null)
{
    public Action? OnCreate => onCreate;
    public Action? OnAdd => onAdd;
}

public sealed class ChatSettingsPopupConfiguration(ChatInfo chatInfo, int maxMembers, Action<bool>? onMuted)
    : PopupConfiguration(PopupType.ChatSettings, null, null)
{
    public ChatInfo ChatInfo => chatInfo;
    public int MaxMembers => maxMembers;
    public Action<bool>? OnMuted => onMuted;
}

/// <summary>Closes with true when the chat has its new name, and with false when the user went back.</summary>
public sealed class ChatChangeNamePopupConfiguration(long chatId, List<long> members, Action<object?>? onClose)
    : PopupConfiguration(PopupType.ChatChangeName, onClose, null)
{
    public long ChatId => chatId;
    public List<long> Members => members;
}

/// <param name="userInfo">Who is shown.</param>
/// <param name="hideAction">Gets true when that user has been blocked, and false when his profile opens.</param>
public sealed class ChatUserInfoPopupConfiguration(GroupShortInfo userInfo, Action<bool>? hideAction)
    : PopupConfiguration(PopupType.ChatUserInfo, null, null)
{
    public GroupShortInfo UserInfo => userInfo;
    public Action<bool>? HideAction => hideAction;
}

public sealed class ReportMessagePopupConfiguration(long chatId, long messageId) : PopupConfiguration(PopupType.ReportMessage, null, null)
{
    public long ChatId => chatId;
    public long MessageId => messageId;
}
