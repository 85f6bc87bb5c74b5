/*
 * Shows the parts that every kind of message has: text, time and media. OnInitialized fills them
 * from the model and hands the message to the media view, whose taps and long presses come back
 * here and are passed on to the callbacks of the model. The view itself decides nothing about
 * them, and a model without a callback ignores the gesture.
 */
using Common.Hyperlinks;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.Chats;

/// <summary>The text, time and media of a message. Notices of the system and of bots need no more.</summary>
public class MessageItemView : BaseContextDataView<MessageItemModel>
{
    [Expected] protected Label _messageText = null!;
    [Expected] private Label _timeStampText = null!;
    [Expected] private MessageMediaView _media = null!;

    [Inject] private ChatNoticeLocalization _notices = null!;

    /// <summary>Shows what may change while the message is in view.</summary>
    public virtual void Refresh() => _timeStampText.Text = ContextData!.TimeStampText;

    protected override void OnCreated()
    {
        _media.PhotoTapped += photo => ContextData?.OnPhotoThumbnailClicked?.Invoke(photo);
        _media.VideoTapped += video => ContextData?.OnVideoThumbnailClicked?.Invoke(video);
        _media.LongPressed += OpenContextMenu;
    }

    protected override void OnInitialized()
    {
        var (model, message) = (ContextData!, ContextData!.ChatMessage);
        var text = message.GetRichText(
            model.MessageType == MessageType.Own ? HyperlinkParser.MENTION_STYLE_DEFAULT : HyperlinkParser.MENTION_STYLE_PINK);
        // Notices are translated after their mentions have become links, so the translation gets
        // rich text, not the raw message.
        _messageText.Text = model.MessageType is MessageType.System or MessageType.Bot ? _notices.Translate(text) : text;
        _messageText.SceneObject.SetActive(!string.IsNullOrEmpty(message.Text));
        _timeStampText.Text = model.TimeStampText;
        _media.Initialize(message);
    }

    /// <summary>
    /// Ends the loading of photo and video before another message is bound.
    /// </summary>
    protected override void BeforeCleanup() => _media.CleanUp();

    protected void OpenContextMenu() => ContextData?.OnLongPress?.Invoke(ContextData);
}
