/*
 * Deletes three videos from the user's own profile feed, then stops the server and tries a fourth.
 * After each success the feed must move on to another ready video; after the failure it must still
 * show the same one. Delete returns the id of the video it was aimed at, which is what both checks
 * compare with.
 */
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Pages.Feed.Core;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>Deletes one video after the other, and with the server gone; the feed stays in use.</summary>
internal sealed class FeedFaultsWalk : Walk
{
    private const int DELETIONS = 3;

    private static readonly Target DELETE = "Delete";

    protected override void Run() => VisitAs("sunny", user =>
    {
        user.Tap("Me");
        user.WaitForPage(PageId.UserProfile);
        user.Tap<ProfileVideoListItem>();
        user.WaitForPage(PageId.Feed);
        for (var deletion = 0; deletion < DELETIONS; deletion++)
        {
            var deleted = Delete(user);
            user.WaitFor("Video deleted");
            // The id is compared as well, since the deleted video may still be the ready one for a
            // moment after the message.
            user.WaitFor<FeedManagerView>(feed => feed.TargetVideoView is { IsReady: true } shown && shown.Video.Id != deleted);
        }

        user.TakePicture("after-deletions");
        user.StopServer();
        // Announced before the deletion, which is the step that runs into the stopped server.
        user.ExpectErrors("Connection refused");
        var kept = Delete(user);
        user.WaitFor("Couldn't delete your video. Try again.");
        user.WaitForServer();
        Expect(user.WaitFor<FeedManagerView>().TargetVideoView!.Video.Id == kept, "the video that could not be deleted");
        user.TakePicture("not-deleted");
    });

    /// <summary>
    /// Goes as far as the question and leaves the answer to the caller. The video is taken before
    /// the menu opens, so the id is that of the video asked about, whatever the feed shows later. A
    /// reward that is waiting is claimed first, because its popup has to be closed before the menu
    /// can be used.
    /// </summary>
    internal static long AskToDelete(User user)
    {
        var video = user.WaitFor<FeedManagerView>(feed => feed.TargetVideoView is { IsReady: true }).TargetVideoView!.Video;
        if (video.RatingResult is { IsRewardAvailable: true }) ClaimReward(user);
        user.Tap(Target.Of<Icon>(icon => icon.Symbol.StartsWith("dots-three")).Inside(Target.Of<FeedVideoView>()));
        user.Tap("Delete video");
        return video.Id;
    }

    private static long Delete(User user)
    {
        var id = AskToDelete(user);
        user.Tap(DELETE);
        return id;
    }

    private static void ClaimReward(User user)
    {
        user.WaitFor("Your video was rated!");
        user.Tap("Claim");
        user.WaitUntil(() => !user.Get<PopupManager>().IsAnyPopupOpen(), "the end of the reward");
    }
}
