/*
 * Decides whether a flow ends in chats and on which page, going first by the chat it began in and,
 * without one, by the chats and users picked for a direct message.
 */
using Modules.UserScenarios.Common;
using Navigation.Args;
using Ravura.Models.ClientServer.Chat;

namespace Modules.UserScenarios.Implementation.Common;

/// <summary>Where a flow ends when its video goes to chats.</summary>
public static class ExitToChatPageStateHelper
{
    public static bool GoesToChat(ChatInfo? startChat, VideoUploadingSettings settings) =>
        startChat is not null
        || (settings.PublishingType == PublishingType.VideoMessage && HasUserSelectedDirectMessageVideoSend(settings.MessagePublishInfo));

    public static bool HasUserSelectedDirectMessageVideoSend(MessagePublishInfo? message) =>
        GetSendDirectMessageDestinationsCount(message) > 0;

    public static int GetSendDirectMessageDestinationsCount(MessagePublishInfo? message) =>
        (message?.ShareDestination.Chats?.Length ?? 0) + (message?.ShareDestination.Users?.Length ?? 0);

    public static ScenarioState GetDestinationForDirectMessageSharing(ChatInfo? startChat, MessagePublishInfo? message)
    {
        // Without a start chat, one chat and one user make 2 and lead to the inbox.
        if (startChat is null && GetSendDirectMessageDestinationsCount(message) > 1) return ScenarioState.InboxPageExit;

        // A lone user has no chat type, so null falls through to the chat page.
        var chatType = startChat?.Type ?? message?.ShareDestination.Chats?.FirstOrDefault()?.Type;
        return chatType == ChatType.Crew ? ScenarioState.CrewPageExit : ScenarioState.ChatPageExit;
    }
}
