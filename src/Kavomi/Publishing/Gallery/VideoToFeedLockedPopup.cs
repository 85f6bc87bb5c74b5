/*
 * Fills an alert with the creator score needed to publish video files. It takes the unlocking
 * level from the metadata, looks up that level's badge for the score, and shows both.
 */
using Modules.AssetsStoraging.Core;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Tells which creator score unlocks publishing video files.</summary>
public sealed class VideoToFeedLockedPopup : AlertPopup
{
    [Expected] private RankBadgeView _badge = null!;
    [Expected] private Label _scoreRequiredText = null!;

    [Inject] private IMetadataProvider _metadata = null!;

    protected override void OnConfigure(AlertPopupConfiguration configuration)
    {
        base.OnConfigure(configuration);

        var pack = _metadata.MetadataStartPack;
        // Without metadata the level is 0, and so is the score.
        var level = pack?.UnlockVideoToFeedOnLevel ?? 0;
        // The level serves as an index into the badges. One beyond the list gives a score of 0 and
        // not an exception.
        var score = pack?.CreatorBadges.ElementAtOrDefault(level)?.CreatorScoreRequired ?? 0;
        _badge.Initialize(level);
        _scoreRequiredText.Text = score.ToString();
        // Set after the base has configured the popup, so that this text with the score is the one
        // that stays.
        DescriptionText!.Text = string.Format(Terms.Current.Get("VIDEO_TO_FEED_LOCKED_POPUP_TEXT_FORMAT"), score);
    }
}
