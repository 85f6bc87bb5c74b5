/*
 * Publishes a video to reach the rating page, rates three videos by hand, lets the fourth run out
 * of time, and then collects coins and follows a creator. UnfollowAll has to come first, because
 * the offer at the end leaves out creators who are followed already. Rate and Claim each begin by
 * waiting for the text that the step before leads to, so they can't change places.
 */
using System.Numerics;
using Navigation.Args;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.RatingFeed;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>After publishing, the user rates four videos, gets coins for it, and follows a creator.</summary>
internal sealed class RatingWalk : Walk
{
    protected override void Run()
    {
        // Set before the visit begins, so that it holds from the session's start.
        SetServerSetting("SampleUsers:Active", "false");
        VisitAs("robin", user =>
        {
            UnfollowAll(user);
            var publish = new PublishUser(user);
            publish.RecordAndOpenPage();
            publish.FinishDescription();
            user.Tap(PublishUser.PublishButton);
            publish.WaitForRating();
            user.Watch(1);
            user.TakePictureNow("boarding");
            user.Tap("Start rating");
            Rate(user);
            Claim(user);
        });
    }

    /// <summary>Which videos come is by chance, and only creators who aren't followed yet are offered in the end.</summary>
    private static void UnfollowAll(User user)
    {
        var followers = user.Get<FollowersManager>();
        foreach (var profile in user.Await(followers.LocalUserFollowed.GetNextProfilesAsync(take: 100, skip: 0)).Profiles)
        {
            var isDone = false;
            followers.UnfollowUser(profile.MainGroupId, () => isDone = true);
            // Waits for each answer before the next request goes out.
            user.WaitUntil(() => isDone, "an answer");
        }
    }

    private static void Rate(User user)
    {
        // Index gives (0, 5), (1, 3) and (2, 4), and the index is also the number of videos rated
        // so far: "0 of 4" is awaited before the first tap.
        foreach (var (index, stars) in new[] { 5, 3, 4 }.Index())
        {
            user.WaitFor($"{index} of 4");
            var video = WaitForVideo(user);
            if (index == 0) user.TakePictureNow("video");
            // Sibling indexes begin at zero, so 4 stars means the toggle at index 3.
            user.Tap(Target.Of<VideoRatingToggle>(star => star.Transform.SiblingIndex == stars - 1).Inside(video));
            user.Watch(0.4);
            if (index == 0) user.TakePictureNow("stars");
        }

        // Whoever waits gives one star.
        user.WaitFor("3 of 4");
        // The countdown must be running before the wait of 7 starts. No star is tapped here, so
        // "All rated!" in Claim can only come from the time running out.
        WaitForVideo(user);
        user.Watch(7);
        user.TakePictureNow("alarm");
    }

    /// <summary>
    /// The running countdown tells the current video from others in the list; its parent then
    /// confines the tap on a star to that video.
    /// </summary>
    private static RatingVideoItemView WaitForVideo(User user) =>
        user.WaitFor<VideoRatingCountdown>(countdown => countdown.IsRunning).GetComponentInParent<RatingVideoItemView>()!;

    private static void Claim(User user)
    {
        user.WaitFor("All rated!");
        user.TakePicture("reward");
        // Read before the tap, as only the gain is known: 100 coins must become 125.
        var before = user.Get<LocalUserDataHolder>().UserBalance.SoftCurrencyAmount;
        user.Tap("Claim");
        user.WaitUntil(() => user.Get<LocalUserDataHolder>().UserBalance.SoftCurrencyAmount == before + 25, "25 coins");
        user.WaitFor("You have good taste");
        user.TakePicture("favourites");
        user.Tap("Meet them");
        user.WaitFor<SwipeToFollowUserCard>();
        user.TakePicture("cards");

        // Two, or one who has made both videos.
        user.Tap(Target.Named("Follow").Inside(Target.Of<SwipeToFollowPopup>()));
        user.WaitUntil(() => user.Sees("2 of 2") || user.Sees("Your video is live!"), "the next card, or the next page");
        // With two creators a second card is left, and dragging it 500 to the left leads on to the
        // next page.
        if (user.Sees("2 of 2")) user.Drag(Target.Of<SwipeToFollowUserCard>(), new Vector2(-500, 0));
        user.WaitFor("Your video is live!");
        user.Watch(1);
        Expect(!Target.All<FeedVideoView>().Any(video => video.IsPlaying), "no film that plays behind the news");
        user.TakePicture("success");
        Expect(user.Get<LocalUserDataHolder>().UserBalance.SoftCurrencyAmount == user.Coins, "the server's balance");
    }
}
