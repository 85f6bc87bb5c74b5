/*
 * Fills in the bio and the link buttons of a profile and keeps the videos placed right below them.
 * Hide empties the view between two profiles, and ShowBio fills it and fades it in again. When the
 * height changes, OnRectSizeChanged passes it on to the videos and to the scrollable panel.
 */
using Engine.Device;
using Extensions;
using Ravura.Services.UserProfile;
using static Common.Constants.ProfileLinks;

namespace UIManaging.Pages.UserProfile;

/// <summary>What a user tells about himself. It is as high as that needs; the videos begin below it.</summary>
public sealed class ProfileInfoPanel : Component
{
    private const double FADE_SECONDS = 0.33;

    [Expected] private ProfileScrollablePanel _scrollablePanel = null!;
    [Expected] private RectTransform _videos = null!;
    [Expected] private CanvasGroup _infoGroup = null!;
    [Expected] private Label _bioText = null!;
    [Expected] private SceneObject _linksContainer = null!;
    [Expected] private Button _youtubeButton = null!;
    [Expected] private Button _instagramButton = null!;
    [Expected] private Button _tikTokButton = null!;

    private Dictionary<string, string> _links = [];

    /// <summary>What stands there is the former user's, so it can't be tapped either.</summary>
    public void Hide()
    {
        (_infoGroup.Alpha, _infoGroup.BlocksTouches) = (0f, false);
        _bioText.SceneObject.SetActive(false);
        _linksContainer.SetActive(false);
    }

    public void ShowBio(Profile profile)
    {
        _links = profile.BioLinks ?? [];
        _bioText.Text = profile.Bio ?? "";
        // A bio of nothing but spaces counts as none.
        _bioText.SceneObject.SetActive(!string.IsNullOrWhiteSpace(profile.Bio));
        var hasLinks = false;
        foreach (var (button, key) in Buttons())
        {
            // A missing link, one without a scheme or one such as ftp: gives null and hides its
            // button. The tap handler relies on this when it takes FindLink's answer as not null.
            var isKnown = FindLink(key) is not null;
            button.SceneObject.SetActive(isKnown);
            hasLinks |= isKnown;
        }

        _linksContainer.SetActive(hasLinks);
        _infoGroup.BlocksTouches = true;
        _infoGroup.FadeTo(1f, FADE_SECONDS).Play();
    }

    protected override void OnCreated()
    {
        // Attached once, but the link is looked up at the tap, so it belongs to the profile shown
        // last.
        foreach (var (button, key) in Buttons()) button.OnClick += () => Browser.Current.Open(FindLink(key)!);
    }

    protected override void OnRectSizeChanged()
    {
        // One height serves for both: at 300 the videos begin at 300 and the panel can move up by
        // 300, which brings them to the top.
        var height = ((RectTransform)Transform).Height;
        _videos.SetTop(height);
        _scrollablePanel.TopYPosition = height;
    }

    private (Button Button, string Key)[] Buttons() =>
        [(_youtubeButton, LINK_KEY_YOUTUBE), (_instagramButton, LINK_KEY_INSTAGRAM), (_tikTokButton, LINK_KEY_TIKTOK)];

    /// <summary>Others have written it, so nothing but a web page may open.</summary>
    private string? FindLink(string key) =>
        Uri.TryCreate(_links.GetValueOrDefault(key), UriKind.Absolute, out var link)
            && (link.Scheme == Uri.UriSchemeHttp || link.Scheme == Uri.UriSchemeHttps)
            ? link.AbsoluteUri
            : null;
}
