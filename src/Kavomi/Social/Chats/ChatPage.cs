using Navigation.Args;
using Navigation.Core;
using Ravura.ClientServer.Chat;

namespace UIManaging.Pages.Chats;

/// <summary>A direct chat or a group chat.</summary>
public sealed class ChatPage : GenericPage<ChatPageArgs>
{
    [Expected] private ChatView _chatView = null!;
    [Expected] private Label _chatName = null!;
    [Expected] private SceneObject _mutedIcon = null!;

    [Inject] private IChatService _ravura = null!;

    public override PageId Id => PageId.ChatPage;

    public void OnBackButton()
    {
        if (OpenPageArgs.OpenInboxPageOnExit) Manager.MoveNext(new InboxPageArgs());
        else Manager.MoveBack();
    }

    protected override void OnDisplayStart(ChatPageArgs args)
    {
        var chat = args.ChatInfo;
        _chatName.Text = chat.Title;
        _mutedIcon.SetActive(chat.MutedUntilTime is not null);
        _chatView.Initialize(new MessagesListLoader(_ravura, chat.Id, chat.Title, chat.Type, chat.Members ?? []));
        base.OnDisplayStart(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _chatView.CleanUp();
        base.OnHidingBegin(onComplete);
    }
}
