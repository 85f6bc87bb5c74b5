/*
 * Loads four sections side by side beneath a search view, and brings the user back to the position
 * kept in the page's arguments. OnDisplayStart hands the arguments to the search, resets the
 * scroller and starts LoadSections, which tries to scroll once before the sections come and once
 * after. _way carries the goal between these two tries and is dropped when the load ends.
 */
using System.Numerics;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace UIManaging.Pages.Discovery;

/// <summary>What other people make, and a search through it.</summary>
public sealed class DiscoveryPage : GenericPage<DiscoveryPageArgs>
{
    [Expected] private ScrollView _scroller = null!;
    [Expected] private DiscoverySearchView _discoverySearchView = null!;
    [Expected] private CreatorsSection _creatorsSection = null!;
    [Expected] private TemplatesSection _templatesSection = null!;
    [Expected] private HashtagsSection _hashtagsSection = null!;
    [Expected] private PopularVideosSection _videosSection = null!;
    [Expected] private ContentStates _states = null!;

    private readonly DelayedRetry _retry;

    /// <summary>Where the user was, and how far towards it the page could be scrolled yet.</summary>
    private (float Goal, float Reached)? _way;

    public DiscoveryPage() => _retry = new DelayedRetry(this, LoadSections);

    public override PageId Id => PageId.DiscoveryPage;

    /// <summary>
    /// While the sections load, the goal still counts as the place, so a page left early doesn't
    /// keep the shorter way that it could be scrolled so far.
    /// </summary>
    protected override float Place =>
        OpenPageArgs.SearchState == DiscoverySearchState.Disabled ? _way?.Goal ?? _scroller.Position.Y : _discoverySearchView.Place;

    private bool HasContent => _creatorsSection.IsFilled || _templatesSection.IsFilled || _hashtagsSection.IsFilled || _videosSection.IsFilled;

    public void GoBack() => Manager.MoveBack();

    protected override void OnInit(PageManager pageManager) => _states.RetryRequested += LoadSections;

    protected override void OnEnabled()
    {
        _discoverySearchView.HashtagClicked += OnHashtagClicked;
        _hashtagsSection.HashtagClicked += OnHashtagClicked;
    }

    protected override void OnDisabled()
    {
        _hashtagsSection.HashtagClicked -= OnHashtagClicked;
        _discoverySearchView.HashtagClicked -= OnHashtagClicked;
    }

    protected override void OnDisplayStart(DiscoveryPageArgs args)
    {
        base.OnDisplayStart(args);
        _discoverySearchView.Init(args);
        _scroller.Stop();
        _scroller.Position = Vector2.Zero;
        // Set before LoadSections, which reads it at once. With a search open the saved place
        // belongs to the search results, so the page itself has no goal.
        _way = args.SearchState == DiscoverySearchState.Disabled ? (args.Place, 0) : null;
        LoadSections();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        base.OnHidingBegin(onComplete);
        _retry.Reset();
        _discoverySearchView.Hide();
    }

    /// <summary>A section that fails leaves the others standing; only when all have failed there is nothing to see.</summary>
    private async void LoadSections()
    {
        _states.Show(HasContent ? ContentState.Content : ContentState.Loading);
        ReturnToPlace();
        var hasCome = await Task.WhenAll(
            _creatorsSection.Load(), _templatesSection.Load(), _hashtagsSection.Load(), _videosSection.Load());
        // The page may have been left or destroyed during the wait.
        if (IsDestroyed || !IsDisplayed) return;

        _states.Show(HasContent ? ContentState.Content : ContentState.Failed);
        ReturnToPlace();
        _way = null;
        // If one section fails and three come, the content shows and the load is repeated later.
        // Without any content the failed state is shown instead, and nothing is scheduled.
        if (HasContent && hasCome.Contains(false)) _retry.Schedule();
    }

    /// <summary>The page grows while its sections come. Who has scrolled elsewhere meanwhile stays there.</summary>
    private void ReturnToPlace()
    {
        // With a goal of 900 and a range of 400 the first try stops at 400; once the range is 1500
        // the second goes on to 900. Whoever is at 250 by then is more than 1 away from 400 and is
        // left there.
        if (_way is not var (goal, reached) || Math.Abs(_scroller.Position.Y - reached) > 1) return;

        LayoutQueue.RebuildAll(); // else there is no way to scroll yet
        var next = Math.Min(goal, _scroller.Range.Y);
        _scroller.Position = new Vector2(0, next);
        _way = (goal, next);
    }

    private void OnHashtagClicked(HashtagInfo? hashtag)
    {
        if (hashtag is not null) Manager.MoveNext(VideosBasedOnHashtagPageArgs.For(hashtag));
    }
}
