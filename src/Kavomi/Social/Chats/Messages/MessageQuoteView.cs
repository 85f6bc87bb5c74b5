/*
 * Shows the quoted message as one line of author and text, with the author's portrait and small
 * media.
 */
using Common.Hyperlinks;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.Chats;

/// <summary>The message that another one answers.</summary>
public sealed class MessageQuoteView : BaseContextDataView<ChatMessage>
{
    [Expected] private Label _replyText = null!;
    [Expected] private UserPortraitView _replyUserIcon = null!;
    [Expected] private MessageMediaView _replyMedia = null!;

    [Inject] private NamedUsers _namedUsers = null!;

    /// <summary>
    /// A hidden quote takes no tap; false lets the caller treat the tap in its own way.
    /// </summary>
    public bool OpenTappedName() => SceneObject.IsActive && _namedUsers.OpenTapped(_replyText);

    protected override void OnInitialized()
    {
        var quoted = ContextData!;
        // An author who is known but has no nickname appears by id; a missing group falls back to
        // the general name for unknown authors.
        var name = quoted.Group is { Nickname: null } ? $"{quoted.Group.Id}" : quoted.GetAuthorName();
        // Tags in the name are removed, or they would format the line.
        _replyText.Text = $"<b>{RichTextTags.Remove(name)}</b>: {quoted.GetRichText()}";
        _replyUserIcon.InitializeFromGroupInfo(quoted.Group);
        _replyMedia.Initialize(quoted);
    }

    protected override void BeforeCleanup()
    {
        _replyUserIcon.CleanUp();
        _replyMedia.CleanUp();
    }
}
