/*
 * Fills the panel above the input with the author, text and media of the message being answered,
 * and releases the media again when it is hidden.
 */
using Ravura.Models.ClientServer.Chat;
using UIManaging.Localization;

namespace UIManaging.Pages.Chats;

/// <summary>Shows which message the next one answers.</summary>
public sealed class ReplyToPanel : Component
{
    [Expected] private Label _usernameText = null!;
    [Expected] private Label _messageText = null!;
    [Expected] private MessageMediaView _media = null!;

    [Inject] private ChatLocalization _localization = null!;

    public void Show(ChatMessage message)
    {
        _usernameText.Text = string.Format(_localization.ReplyToTitleFormat, message.GetAuthorName());
        _messageText.Text = message.GetPlainText();
        // A message without text, such as a lone photo, would otherwise leave an empty line.
        _messageText.SceneObject.SetActive(_messageText.Text.Length > 0);
        _media.Initialize(message);
        SceneObject.SetActive(true);
    }

    public void Hide()
    {
        _media.CleanUp();
        SceneObject.SetActive(false);
    }
}
