/*
 * Ties the rich text field to its hashtag and mention buttons, its letter counter and the
 * highlight of text beyond the limit. Edits arrive through the adapter and, after a short pause,
 * lead to CheckCharacterLimit, which updates the counter and rewrites the text with or without the
 * highlight. The highlight lives in the field's own text, so RawText strips it for anyone who
 * stores the description. Mentions are refused at the limit that DescriptionFilter sets, both
 * before the panel opens and when a user is picked.
 */
using UIManaging.Common.InputFields;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PublishPage;

/// <summary>The field in which a video is described, with hashtags, mentions and a count of the letters that are left.</summary>
public sealed class DescriptionPanel : Component
{
    private const float VALUE_CHANGED_DELAY = 0.05f;
    private const string LIMIT_START_MARK = "<mark=#FF000050>";
    private const string LIMIT_END_MARK = "</mark>";

    [Optional] private int _characterLimit = 250;
    [Expected] private Label _characterLimitText = null!;
    [Expected] private Color _characterLimitNormal;
    [Expected] private Color _characterLimitExceeded;
    [Expected] private Button _hashtagButton = null!;
    [Expected] private Button _mentionButton = null!;
    [Expected] private HashtagsPanel _hashtagsPanel = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private PublishPageLocalization _localization = null!;

    private IInputFieldAdapter? _adapter;
    private Routine? _pendingCheck;

    [Expected] public RichInputField Input { get; private set; } = null!;

    [Expected] public MentionsPanel MentionsPanel { get; private set; } = null!;

    public bool OffersHashtags { set => _hashtagButton.SceneObject.SetActive(value); }

    /// <summary>
    /// Made on first use, since other components may ask for it before this one is enabled. All of
    /// them share this one adapter, and OnDestroyed disposes of it only if it was made.
    /// </summary>
    public IInputFieldAdapter InputFieldAdapter => _adapter ??= new RichInputFieldRichTextAdapter(Input);

    /// <summary>
    /// Counts the shown letters, so a text of exactly the limit passes: with 250 allowed, 250 is
    /// false and 251 is true.
    /// </summary>
    public bool IsCharLimitExceeded => InputFieldAdapter.GetParsedTextLength(_characterLimit).ShownLength > _characterLimit;

    /// <summary>As a draft stores it: tags as links, and no highlight.</summary>
    public string RawText
    {
        get => InputFieldAdapter.Text.Replace(LIMIT_START_MARK, "").Replace(LIMIT_END_MARK, "");
        set
        {
            InputFieldAdapter.Text = value;
            Input.CaretPosition = Input.Text.Length;
        }
    }

    /// <summary>As it is published: a mention reads as "@" and the user's id.</summary>
    public string GetParsedText() => InputFieldAdapter.GetParsedText();

    protected override void OnCreated()
    {
        // Tapping these two buttons must not end the edit, as they insert into the text being
        // written.
        Input.FocusKeepingAreas.UnionWith([_hashtagButton.SceneObject.Rect!, _mentionButton.SceneObject.Rect!]);
        _hashtagButton.OnClick += _hashtagsPanel.Show;
        _mentionButton.OnClick += ShowMentionsPanel;
        // Checked again for each pick, because the panel can stay open while mentions are added.
        MentionsPanel.CanMention = _ => RequireRoomForMention();
    }

    protected override void OnEnabled()
    {
        InputFieldAdapter.OnValueChanged += OnValueChanged;
        CheckCharacterLimit();
    }

    protected override void OnDisabled()
    {
        InputFieldAdapter.OnValueChanged -= OnValueChanged;
        // A check left pending would otherwise rewrite the text of a disabled field.
        _pendingCheck?.Stop();
    }

    protected override void OnDestroyed() => _adapter?.Dispose();

    private void ShowMentionsPanel()
    {
        if (RequireRoomForMention()) MentionsPanel.Show();
    }

    private bool RequireRoomForMention()
    {
        if (DescriptionFilter.HasRoomForMention(Input.Text)) return true;

        _snackBarHelper.ShowInformationSnackBar(_localization.MentionsLimitReachedSnackbarMessage, SnackBarHelper.BRIEF_TIME);
        return false;
    }

    /// <summary>The field is still inside its edit, so its text is left alone until that is over.</summary>
    private void OnValueChanged(string text)
    {
        // Each edit restarts the wait, so a burst of typing leads to a single check after the last
        // letter.
        _pendingCheck?.Stop();
        _pendingCheck = RoutineSource.Instance.ExecuteWithRealtimeDelay(VALUE_CHANGED_DELAY, CheckCharacterLimit);
    }

    private void CheckCharacterLimit()
    {
        var (length, limitPosition) = InputFieldAdapter.GetParsedTextLength(_characterLimit);
        // Goes below zero when the text is too long: 253 letters against 250 show -3 in the
        // exceeded colour, while exactly 250 show 0 in the normal one.
        var remaining = _characterLimit - length;
        _characterLimitText.Text = remaining.ToString();
        _characterLimitText.Color = remaining < 0 ? _characterLimitExceeded : _characterLimitNormal;

        var text = RawText;
        // The clean text goes in first, so that GetRichTextPosition below works on a text without
        // old marks and its result fits the string being changed. Both writes skip the
        // notification, as it would schedule this check again without end.
        InputFieldAdapter.SetTextWithoutNotify(text);
        if (remaining >= 0) return;

        // The opening mark goes where the first surplus letter stands in the rich text, which
        // differs from its place in the shown text because tags take room too. The closing mark
        // goes at the very end.
        InputFieldAdapter.SetTextWithoutNotify(text.Insert(Input.GetRichTextPosition(limitPosition), LIMIT_START_MARK) + LIMIT_END_MARK);
    }
}
