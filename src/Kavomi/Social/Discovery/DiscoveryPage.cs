using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace UIManaging.Pages.Discovery;

/// <summary>What other people make, and a search through it.</summary>
public sealed class DiscoveryPage : GenericPage<DiscoveryPageArgs>
{
    [Expected] private DiscoverySearchView _discoverySearchView = null!;
    [Expected] private CreatorsSection _creatorsSection = null!;
    [Expected] private TemplatesSection _templatesSection = null!;
    [Expected] private HashtagsSection _hashtagsSection = null!;
    [Expected] private PopularVideosSection _videosSection = null!;
    [Expected] private ContentStates _states = null!;

    private readonly DelayedRetry _retry;

    public DiscoveryPage() => _retry = new DelayedRetry(this, LoadSections);

    public override PageId Id => PageId.DiscoveryPage;

    protected override float Place => _discoverySearchView.Place;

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
        var hasCome = await Task.WhenAll(
            _creatorsSection.Load(), _templatesSection.Load(), _hashtagsSection.Load(), _videosSection.Load());
        if (IsDestroyed || !IsDisplayed) return;

        _states.Show(HasContent ? ContentState.Content : ContentState.Failed);
        if (HasContent && hasCome.Contains(false)) _retry.Schedule();
    }

    private void OnHashtagClicked(HashtagInfo? hashtag)
    {
        if (hashtag is not null) Manager.MoveNext(VideosBasedOnHashtagPageArgs.For(hashtag));
    }
}
