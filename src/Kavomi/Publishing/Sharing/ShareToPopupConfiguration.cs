using Navigation.Args;
using Ravura.Models.ClientServer.Chat;
using Ravura.Results;
using Ravura.Services.UserProfile;

namespace UIManaging.PopupSystem.Configurations;

/// <summary>Lets the user choose chats and friends. Whoever is told the choice closes the popup.</summary>
public sealed class ShareToPopupConfiguration(Action<ShareDestinationData> onConfirmed, string completeButtonText)
    : PopupConfiguration(PopupType.ShareTo, null, null)
{
    public Action<ShareDestinationData> OnConfirmed => onConfirmed;

    public string CompleteButtonText => completeButtonText;

    /// <summary>A published video, whose link can be shared too; its owner can also share and save the file.</summary>
    public long? VideoId { get; init; }

    public bool OwnVideo { get; init; }

    public ShareDestinationData? PreselectedDestinationData { get; init; }

    public bool BlockConfirmButtonIfNoSelection { get; init; }

    public Action? OnCancelled { get; init; }
}

public sealed record ShareDestinationData(ChatShortInfo[]? Chats, Profile[]? Users)
{
    public ShareDestinationData(ShareDestination destination) : this(destination.Chats, destination.Users) { }

    public bool HasAny => Chats is { Length: > 0 } || Users is { Length: > 0 };

    public SendMessageToGroupsModel ToMessage(long videoId, string? text = null) => new()
    {
        ChatIds = Chats?.Select(chat => chat.Id).ToList(),
        GroupIds = Users?.Select(user => user.MainGroupId).ToList(),
        Text = text,
        VideoId = videoId,
    };

    /// <summary>Those whom a message to all of them has not reached; null when each has got it.</summary>
    public ShareDestinationData? FindMissed(Result sending) => (sending as Result<MissedReceivers?>)?.Model is not { } missed ? null : new(
        Array.FindAll(Chats ?? [], chat => missed.ChatIds.Contains(chat.Id)),
        Array.FindAll(Users ?? [], user => missed.GroupIds.Contains(user.MainGroupId)));
}

public sealed class WaitVideoSharingPopupConfiguration() : PopupConfiguration(PopupType.WaitVideoSharingPopup, null, null);
