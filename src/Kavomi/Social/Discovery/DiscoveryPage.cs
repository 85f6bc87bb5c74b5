using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;

namespace UIManaging.Pages.Discovery;

/// <summary>What other people make, and a search through it.</summary>
public sealed class DiscoveryPage : GenericPage<DiscoveryPageArgs>
{
    [Expected] private DiscoverySearchView _discoverySearchView = null!;
    [Expected] private CreatorsSection _creatorsSection = null!;
    [Expected] private TemplatesSection _templatesSection = null!;
    [Expected] private HashtagsSection _hashtagsSection = null!;
    [Expected] private PopularVideosSection _videosSection = null!;

    public override PageId Id => PageId.DiscoveryPage;

    public void GoBack() => Manager.MoveBack();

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

    /// <summary>A section that fails leaves the others standing.</summary>
    protected override void OnDisplayStart(DiscoveryPageArgs args)
    {
        base.OnDisplayStart(args);
        _discoverySearchView.Init(args);
        Guarded.Run(_creatorsSection.Init);
        Guarded.Run(_templatesSection.Init);
        Guarded.Run(_hashtagsSection.Init);
        Guarded.Run(_videosSection.Init);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        base.OnHidingBegin(onComplete);
        _discoverySearchView.Hide();
    }

    private void OnHashtagClicked(HashtagInfo? hashtag)
    {
        if (hashtag is not null) Manager.MoveNext(VideosBasedOnHashtagPageArgs.For(hashtag));
    }
}
