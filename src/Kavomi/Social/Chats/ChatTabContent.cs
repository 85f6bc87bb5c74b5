/*
 * Shows the crew's chat and message of the day in a crew tab, building the loader for the chat
 * view from the crew's id, name and members.
 */
using Ravura.Models.ClientServer.Chat;
using UIManaging.Pages.Crews;

namespace UIManaging.Pages.Chats;

/// <summary>The crew's chat on its page.</summary>
public sealed class ChatTabContent : CrewTabContent
{
    [Expected] private ChatView _chatView = null!;
    [Expected] private MOTDHandler _motdHandler = null!;

    [Inject] private IRavura _ravura = null!;

    protected override void OnInitialized()
    {
        var crew = ContextData!;
        var members = (crew.Members ?? []).Select(member => member.Group);
        _chatView.Initialize(new MessagesListLoader(_ravura, crew.ChatId, crew.Name, ChatType.Crew, members));
        _motdHandler.Show(crew.MessageOfDay);
    }

    protected override void BeforeCleanup()
    {
        // A destroyed tab leaves its view alone.
        if (!IsDestroyed) _chatView.CleanUp();
    }
}
