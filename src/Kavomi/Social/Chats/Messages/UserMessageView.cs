/*
 * Binds a chat message to its quote, likes and sender details. The buttons are wired once in
 * OnCreated, OnInitialized fills the view for each model, and BeforeCleanup releases the quote and
 * the portrait. Refresh is the lighter path for a model already bound: it redoes the likes and the
 * quote's visibility only.
 */
using Ravura.Models.ClientServer.Chat;
using UIManaging.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.Chats;

/// <summary>What a user wrote, with the message that it answers, and its likes. A tap answers it.</summary>
public sealed class UserMessageView : MessageItemView
{
    [Expected] private LongPressButton _replyLongPresButton = null!;
    [Expected] private MessageQuoteView _replyView = null!;
    [Expected] private MessageLikesView _likes = null!;

    // One's own messages need none of these.
    [Optional] private Label? _usernameText;
    [Optional] private UserPortraitView? _userThumbnail;
    [Optional] private UserProfileButton? _thumbnailButton;

    [Inject] private NamedUsers _namedUsers = null!;

    public override void Refresh()
    {
        base.Refresh();
        _likes.Initialize(ContextData!);
        _replyView.SceneObject.SetActive(ContextData!.ChatMessage.ReplyToMessage is not null);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _replyLongPresButton.OnClick += OnCommentTextClick;
        _replyLongPresButton.OnLongPress += OpenContextMenu;
    }

    protected override void OnInitialized()
    {
        base.OnInitialized();
        var (model, message) = (ContextData!, ContextData!.ChatMessage);
        _likes.Initialize(model);
        _replyView.SceneObject.SetActive(message.ReplyToMessage is not null);
        if (message.ReplyToMessage is not null) _replyView.Initialize(message.ReplyToMessage);

        _userThumbnail?.InitializeFromGroupInfo(message.Group);
        _thumbnailButton?.SceneObject.SetActive(message.Group is not null);
        _thumbnailButton?.Init(model.GroupId, message.GetAuthorName());
        // Everything below concerns the name label alone, so a view without one is finished here.
        if (_usernameText is null) return;

        _usernameText.Text = message.GetAuthorName();
        // In a private chat the name stays hidden, though its text is set.
        _usernameText.SceneObject.SetActive(model.Chat.ChatType != ChatType.Private);
    }

    protected override void BeforeCleanup()
    {
        base.BeforeCleanup();
        _replyView.CleanUp();
        _userThumbnail?.CleanUp();
    }

    private void OnCommentTextClick()
    {
        // The order decides who gets the tap: a name in the text, then a name in the quote, and a
        // reply begins only if neither took it.
        if (!_namedUsers.OpenTapped(_messageText) && !_replyView.OpenTappedName()) ContextData!.OnReply();
    }
}
