using Ravura.Services.UserProfile;
using UIManaging.Common;

namespace UIManaging.Pages.PublishPage;

/// <summary>The description as the publish pages see it. The user can type as soon as he first comes to the page.</summary>
public sealed class PostVideoDescriptionPanel : BaseContextlessPanel
{
    private const float PAUSE_SECONDS = 1;

    [Expected] private DescriptionPanel _descriptionPanel = null!;

    private Routine? _pause;

    /// <summary>The page may have been made anew since.</summary>
    public bool WasShown { get; set; }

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
        if (!WasShown) _descriptionPanel.Input.Select();
        WasShown = true;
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
