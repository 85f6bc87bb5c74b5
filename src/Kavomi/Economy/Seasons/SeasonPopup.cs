/*
 * Presents the current season by title and picture and waits for the user's choice. Show fills in
 * the content each time, and OnHidden releases the picture. Exploring runs the configured callback
 * or, without one, moves to the rewards tab of the season page.
 */
using Modules.AssetsStoraging.Core;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.SeasonPage;

public sealed class SeasonPopupConfiguration() : PopupConfiguration(PopupType.SeasonPopup, null, null)
{
    /// <summary>Takes the place of the move to the season page.</summary>
    public Action? ExploreSeason { get; set; }

    public Action? OnExploreSeasonIgnored { get; set; }
}

/// <summary>Announces a new season.</summary>
public sealed class SeasonPopup : BasePopup<SeasonPopupConfiguration>
{
    private const int IMAGE_INDEX = 2;

    [Expected] private SeasonThumbnailBackground _seasonThumbnail = null!;
    [Expected] private Label _seasonName = null!;
    [Expected] private Label _description = null!;
    [Expected] private Button _exploreButton = null!;
    [Expected] private Button _backgroundOverlayButton = null!;

    [Inject] private ISeasonProvider _seasonProvider = null!;
    [Inject(IsOptional = true)] private PageManager? _pageManager;
    [Inject] private SeasonPageLocalization _localization = null!;

    public override async void Show()
    {
        base.Show();
        // Explore may have disabled the button when the popup was last shown.
        _exploreButton.Interactable = true;
        _seasonName.Text = (_seasonProvider.CurrentSeason?.Title).Localized();
        _description.Text = string.Format(_localization.SeasonExploreDescription, _seasonName.Text);

        // Has to come before InitializeAsync, which picks the screenshot by this index. Counting
        // starts at zero, so 2 is the third one.
        _seasonThumbnail.SetImageIndex(IMAGE_INDEX);
        _seasonThumbnail.ShowContent();
        await _seasonThumbnail.InitializeAsync(Resolution._512x512);
    }

    protected override void OnCreated()
    {
        _exploreButton.OnClick += Explore;
        _backgroundOverlayButton.OnClick += () => Answer(Config!.OnExploreSeasonIgnored);
    }

    protected override void OnConfigure(SeasonPopupConfiguration configuration) { }

    protected override void OnHidden() => _seasonThumbnail.CleanUp();

    private void Explore()
    {
        // A callback gets the popup out of the way first. The move to the page instead keeps it up
        // until the transition has finished, with the button disabled so that a second tap cannot
        // start another move.
        if (Config!.ExploreSeason is { } explore)
        {
            Hide();
            explore();
            return;
        }

        _exploreButton.Interactable = false;
        var transition = new PageTransitionArgs { SaveCurrentPageToHistory = true, TransitionFinishedCallback = Hide };
        _pageManager?.MoveNext(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards), transition);
    }
}
