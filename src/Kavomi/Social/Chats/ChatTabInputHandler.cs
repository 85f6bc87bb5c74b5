/*
 * Takes what the user types, sends it through the chat service and empties the input once that
 * succeeded. Initialize binds the bar to a chat and must run before anything is sent, since the
 * chat id comes from there. ShowReplyToPanel adds a message to reply to, which goes along with the
 * next sending. Sending spans a wait, so SendChatMessage works on copies and afterwards compares
 * them with the current state.
 */
using Ravura.ClientServer.Chat;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Common.InputFields;
using UIManaging.Localization;
using UIManaging.Pages.Comments;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>The bar in which a message is written. What was typed stays until the server has taken it.</summary>
public sealed class ChatTabInputHandler : Component
{
    private const string NOT_MEMBER_ERROR_CODE = "UserNotMember";

    [Expected] private RichInputField _inputField = null!;
    [Expected] private Button _sendButton = null!;
    [Expected] private MentionsPanel _mentionsPanel = null!;
    [Expected] private SceneObject _replyToPanel = null!;
    [Expected] private Label _replyTitle = null!;
    [Expected] private Label _replyText = null!;
    [Expected] private Button _replyCancelButton = null!;

    [Inject] private IChatService _chatService = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private InputFieldAdapterFactory _inputFieldAdapterFactory = null!;
    [Inject] private ChatPageLocalization _localization = null!;

    private IInputFieldAdapter? _inputFieldAdapter;
    private ChatMessage? _replyToMessage;
    private long _chatId;

    public event Action? MessagePosted;

    /// <summary>
    /// Made on first use, so Initialize and OnCreated can run in either order.
    /// </summary>
    private IInputFieldAdapter Input => _inputFieldAdapter ??= _inputFieldAdapterFactory.CreateInstance(_inputField, richTextSupport: true);

    public void Initialize(long chatId, GroupShortInfo[] members)
    {
        // The same chat opened again keeps its unsent text; another chat starts empty. A chosen
        // reply is dropped in both cases.
        if (chatId != _chatId) Input.Text = "";
        _chatId = chatId;
        _mentionsPanel.SetUserList(members);
        HideReplyToPanel();
    }

    public void ShowReplyToPanel(ChatMessage message)
    {
        _replyToMessage = message;
        _replyTitle.Text = string.Format(_localization.ReplyToTitleFormat, message.GetAuthorName());
        _replyText.Text = message.GetPlainText();
        _replyToPanel.SetActive(true);
        Input.ActivateInputField();
    }

    protected override void OnCreated()
    {
        Input.OnSubmit += _ => SendChatMessage();
        _sendButton.OnClick += SendChatMessage;
        _replyCancelButton.OnClick += HideReplyToPanel;
    }

    /// <summary>
    /// Asks the field and not the property, which would create an adapter only to dispose of it.
    /// </summary>
    protected override void OnDestroyed() => _inputFieldAdapter?.Dispose();

    private void HideReplyToPanel()
    {
        _replyToMessage = null;
        _replyToPanel.SetActive(false);
    }

    private async void SendChatMessage()
    {
        // Copies from before the wait. If "Hi" is sent and the input reads "Hi there" by the time
        // the server answers, only the "Hi" is cut off and " there" stays.
        var (chatId, typed, reply) = (_chatId, Input.Text, _replyToMessage);
        var text = CommentsView.CleanUp(Input.GetParsedText());
        // Submitting from the input field does not pass through the button, so its state is
        // checked here too. It keeps a second message from starting while one is on its way.
        if (text.Length == 0 || !_sendButton.Interactable) return;

        _sendButton.Interactable = false;
        var result = await _chatService.PostMessage(chatId, new AddMessageModel { Text = text, ReplyToMessageId = reply?.Id });
        if (!result.IsSuccess)
        {
            // The refusal is recognised by a code somewhere within the error text; other failures
            // get the general message.
            var isOutside = result.ErrorMessage?.Contains(NOT_MEMBER_ERROR_CODE) == true;
            _snackBarHelper.ShowFailSnackBar(isOutside ? _localization.NotMember : _localization.SendFailed);
        }

        if (IsDestroyed) return;

        // Comes before the checks below, else a failure or a change of chat would leave the button
        // disabled.
        _sendButton.Interactable = true;
        if (!result.IsSuccess || chatId != _chatId) return;

        // The user may have typed on meanwhile.
        if (Input.Text.StartsWith(typed, StringComparison.Ordinal)) Input.Text = Input.Text[typed.Length..];
        // A reply chosen during the wait belongs to the next message and stays.
        if (_replyToMessage == reply) HideReplyToPanel();
        if (IsActiveAndEnabled) Input.ActivateInputField();
        MessagePosted?.Invoke();
    }
}
