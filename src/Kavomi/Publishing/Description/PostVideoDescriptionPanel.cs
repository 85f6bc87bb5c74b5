using Ravura.Services.UserProfile;
using UIManaging.Common;

namespace UIManaging.Pages.PublishPage;

/// <summary>The description as the publish pages see it. The user can type as soon as the page is first shown.</summary>
public sealed class PostVideoDescriptionPanel : BaseContextlessPanel
{
    private const float PAUSE_SECONDS = 1;

    [Expected] private DescriptionPanel _descriptionPanel = null!;

    private Routine? _pause;
    private bool _wasInitialized;

    /// <summary>Told the raw text whenever the user pauses, and when he leaves the field.</summary>
    public event Action<string>? VideoDescriptionUpdated;

    public event Action<Profile>? MentionSelected;

    public string DescriptionPlaceholder { set => _descriptionPanel.Input.PlaceholderText = value; }

    /// <summary>Nobody finds a video message by them.</summary>
    public bool OffersHashtags { set => _descriptionPanel.OffersHashtags = value; }

    public string RawDescriptionText { get => _descriptionPanel.RawText; set => _descriptionPanel.RawText = value; }

    public string ParsedDescriptionText => _descriptionPanel.GetParsedText();

    public bool IsCharLimitExceeded => _descriptionPanel.IsCharLimitExceeded;

    protected override void OnInitialized()
    {
        _descriptionPanel.InputFieldAdapter.OnValueChanged += OnTyped;
        _descriptionPanel.Input.OnEndEdit += OnDeselected;
        _descriptionPanel.MentionsPanel.UserMentioned += OnUserMentioned;
        if (!_wasInitialized) _descriptionPanel.Input.Select();
        _wasInitialized = true;
    }

    protected override void BeforeCleanUp()
    {
        _descriptionPanel.MentionsPanel.UserMentioned -= OnUserMentioned;
        _descriptionPanel.Input.OnEndEdit -= OnDeselected;
        _descriptionPanel.InputFieldAdapter.OnValueChanged -= OnTyped;
        _pause?.Stop();
    }

    private void OnTyped(string text)
    {
        _pause?.Stop();
        _pause = RoutineSource.Instance.ExecuteWithRealtimeDelay(PAUSE_SECONDS, ReportText);
    }

    private void OnDeselected(EditEnd end)
    {
        _pause?.Stop();
        ReportText();
    }

    private void ReportText() => VideoDescriptionUpdated?.Invoke(RawDescriptionText);

    private void OnUserMentioned(Profile user) => MentionSelected?.Invoke(user);
}
