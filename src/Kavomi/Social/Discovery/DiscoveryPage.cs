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

    public override PageId Id => PageId.DiscoveryPage;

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
        _discoverySearchView.Hide();
    }

    /// <summary>A section that fails leaves the others standing; only when all have failed there is nothing to see.</summary>
    private async void LoadSections()
    {
        _states.Show(ContentState.Loading);
        var isFilled = await Task.WhenAll(
            _creatorsSection.Init(), _templatesSection.Init(), _hashtagsSection.Init(), _videosSection.Init());
        if (!IsDestroyed) _states.Show(isFilled.Contains(true) ? ContentState.Content : ContentState.Failed);
    }

    private void OnHashtagClicked(HashtagInfo? hashtag)
    {
        if (hashtag is not null) Manager.MoveNext(VideosBasedOnHashtagPageArgs.For(hashtag));
    }
}
