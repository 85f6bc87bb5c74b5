/*
 * Gives the rating page its translated texts, each asked for anew whenever it is read.
 */
using UIManaging.Common;

namespace UIManaging.Localization;

public sealed class RatingFeedPageLocalization : LocalizedTexts
{
    public string SkipRatingDialogTitle => Text();

    public string SkipRatingDialogDesc => Text();

    public string SkipFavoritesDialogDesc => Text();

    public string SkipRatingDialogYesButton => Text();

    public string SkipRatingDialogNoButton => Text();

    public string AlreadyRated => Text();

    public string VideosUnavailable => Text();

    /// <summary>
    /// The key is the word Tier followed by the tier's own text, so it changes with that text.
    /// </summary>
    public string GetVideoRatingTier(VideoRatingRewardTier tier) => Text("Tier" + tier);
}
