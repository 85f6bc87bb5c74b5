/*
 * Shows the creator's text with links in it, cut to a few lines until it is tapped. Init goes
 * through BeforeCleanup first, so that a new video starts hidden and collapsed, whatever the last
 * one left behind. A tap is offered to the named users, then to the hashtags, and changes the size
 * only if neither takes it.
 */
using System.Collections;
using Common.Hyperlinks;
using Engine.Input;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace UIManaging.Pages.Feed.Core;

/// <summary>What the creator has written: its first lines, and all of it after a tap.</summary>
public sealed class FeedVideoDescription : Component
{
    private const float MOVE_SECONDS = 0.3f;

    [Expected] private Label _label = null!;
    [Expected] private LayoutElement _layoutElement = null!;
    [Expected] private Button _expandButton = null!;
    [Optional] private int _collapsedLines = 2;

    [Inject] private NamedUsers _namedUsers = null!;
    [Inject] private PageManager _pageManager = null!;

    private List<HashtagInfo> _hashtags = [];
    private bool _isExpanded;

    /// <summary>The page of somebody who is named there, or of a hashtag.</summary>
    public event Action? PageRequested;

    public void Init(Video video)
    {
        BeforeCleanup();
        _hashtags = video.Hashtags ?? [];
        // An empty text stays hidden, as BeforeCleanup has left it.
        if (string.IsNullOrEmpty(video.Description)) return;

        // ToDictionary throws on a key that comes twice, hence the grouping, in which the last
        // entry wins. Hashtags "Sun" with id 1 and "sun" with id 2 become one entry with id 2.
        _label.Text = HyperlinkParser.ParseHyperlinks(
            video.Description,
            (video.Mentions ?? []).GroupBy(mention => mention.GroupId).ToDictionary(same => same.Key, same => same.Last().GroupNickname),
            (video.Hashtags ?? []).GroupBy(hashtag => hashtag.Name, StringComparer.OrdinalIgnoreCase)
                .ToDictionary(same => same.Key, same => same.Last().Id, StringComparer.OrdinalIgnoreCase),
            HyperlinkParser.MENTION_STYLE_DEFAULT);
        SceneObject.SetActive(true);
    }

    public void BeforeCleanup()
    {
        SceneObject.SetActive(false);
        Show(isExpanded: false);
        _layoutElement.PreferredHeight = -1;
    }

    protected override void OnEnabled() => _expandButton.OnClick += OnTapped;

    protected override void OnDisabled() => _expandButton.OnClick -= OnTapped;

    private void OnTapped()
    {
        // A collapsed text that is not cut has nothing more to show, so a tap on it does nothing.
        if (_namedUsers.OpenTapped(_label) || OpenTappedHashtag()) PageRequested?.Invoke();
        else if (_isExpanded || _label.IsCut) StartRoutine(Resize(!_isExpanded));
    }

    private bool OpenTappedHashtag()
    {
        if (_label.FindLink(InputQueue.Current.PointerPosition) is not { } link) return false;
        if (_hashtags.Find(hashtag => link.Id == $"hashtag:{hashtag.Id}") is not { } tapped) return false;

        if (!_pageManager.IsChangingPage) _pageManager.MoveNext(VideosBasedOnHashtagPageArgs.For(tapped));
        // Also true when a change of page is under way already, so that a tap on a hashtag does
        // not resize the text.
        return true;
    }

    /// <summary>The text keeps all its lines until there is no room for them any more.</summary>
    private IEnumerator Resize(bool isExpanded)
    {
        // Height before and after are both measured first, the second with the line limit of the
        // goal. Going from five lines to two, the goal is the height of two, but all five stay
        // while the room shrinks, and the limit returns at the end.
        var former = _label.Rect.Height;
        Show(isExpanded);
        var goal = _label.GetPreferredSize(_label.Rect.Width).Y;
        Show(isExpanded: true);
        // Show has just set this to true; for a collapse it has to be false again before the
        // motion starts.
        _isExpanded = isExpanded;
        _layoutElement.PreferredHeight = former;
        yield return _layoutElement.PreferredSizeTo(new(-1, goal), MOVE_SECONDS).Play();

        Show(isExpanded);
        _layoutElement.PreferredHeight = -1;
    }

    private void Show(bool isExpanded)
    {
        _isExpanded = isExpanded;
        _label.MaxLines = isExpanded ? 0 : _collapsedLines;
    }
}
