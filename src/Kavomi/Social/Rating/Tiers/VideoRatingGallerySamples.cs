/*
 * Supplies the gallery with ready-made configurations of the popups around rating, voting and
 * following, filled with sample data so that no server has to be asked for it. Each call of
 * CreatePopups builds new objects, so what a popup changes in its configuration doesn't carry over
 * to the next call.
 */
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Gallery;

internal sealed class VideoRatingGallerySamples : IGallerySamples
{
    /// <summary>
    /// The reward sample's rating of 42 is above the gold threshold of 35, so it shows the top tier
    /// with confetti and a full bar.
    /// </summary>
    public IEnumerable<PopupConfiguration> CreatePopups() =>
    [
        new VideoRatingRewardPopupConfiguration(0, new RatingResult { Rating = 42, SoftCurrency = 50, IsRewardAvailable = true }),
        new RateAppPopupConfiguration(),
        new DialogDarkPopupConfiguration
        {
            PopupType = UIManaging.PopupSystem.PopupType.RateAppAccepted, Title = "Thank you!",
            Description = "What could be better? Write to us.", NoButtonText = "Not now", YesButtonText = "Write to us",
        },
        new VotingResultCongratsPopupConfiguration { Place = 1, PlayCongratsParticles = true, SoftCurrencyReward = 300 },
        new WaitVotingResultPopupConfiguration(),
        new SwipeToFollowPopupConfiguration(
            [.. Enumerable.Range(0, 3).Select(i => new Profile { NickName = GalleryPeople.NameOf(i), Bio = "Dances in the kitchen" })],
            onClose: null),
        new FollowAccountConfiguration { Profile = new Profile { NickName = "maya", KPI = new ProfileKPI { FollowersCount = 120 } } },
    ];
}
