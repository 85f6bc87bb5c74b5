/*
 * Drives one session as "robin" through the first group of quests, almost entirely by taps and
 * swipes on what the screen shows. The order carries the walk: the swipes and likes fill the
 * quests, the claim is tapped once with the server down and once with it back, and only the second
 * group holds the bio quest that follows. The last three targets are opened by code, without the
 * quest list, and for each the walk looks for the tip's words.
 */
using Modules.QuestManaging;
using Modules.QuestManaging.Redirections;
using Modules.VideoStreaming.Feed.Metrics;
using TipsManagment;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.UserProfile;
using UIManaging.PopupSystem.Popups.Quests;

namespace Kavomi.Walk;

/// <summary>Does the first group of quests, claims it, and follows quests to the controls that their tips point at.</summary>
internal sealed class QuestsWalk : Walk
{
    protected override void Run() => VisitAs("robin", user =>
    {
        user.ExpectErrors("onnection", "Error receiving quest rewards", "Failed");
        var quests = user.Get<IQuestManager>();
        user.WaitFor<SimplifiedSwipeTip>();
        user.Tap<QuestButton>();
        user.TakePicture("first-group");
        GoTo(user, QuestType.FEED_SWIPE);
        user.WaitFor<SimplifiedSwipeTip>();

        // A round goes on only when the video swiped to is really playing. Likes stop as soon as
        // the manager reports LIKE_VIDEO as completed.
        for (var i = 0; i < 7; i++)
        {
            user.SwipeUp();
            user.Watch(0.7);
            user.WaitFor<FeedManagerView>(pager => pager.TargetVideoView is { IsPlaying: true });
            user.Watch(0.8);

            // Entries of a style battle have votes in place of likes.
            var isLikeable = user.Sees(Target.Of<FeedLikeToggle>(toggle => Reach.FindObstacle(toggle.SceneObject) is null));
            if (isLikeable && !quests.IsQuestCompleted(QuestType.LIKE_VIDEO)) user.Tap<FeedLikeToggle>();
        }

        user.Tap<QuestButton>();
        user.Locate("Claim"); // off until the server has heard of all videos
        // The server stops only after "Claim" has been found, so the first tap fails for want of
        // an answer and not for an unfinished quest. The same button must then work again.
        user.StopServer();
        user.Tap("Claim");
        user.WaitFor("Couldn't claim the reward. Try again.");
        user.TakePicture("claim-failed");
        user.WaitForServer();
        user.Tap("Claim");
        user.WaitFor("2/3");
        user.TakePicture("second-group");
        user.WaitUntil(() => user.Get<LocalUserDataHolder>().UserBalance.SoftCurrencyAmount == user.Coins, "the server's balance");
        GoTo(user, QuestType.WRITE_BIO);
        user.WaitFor("Tap here to write your bio");
        user.TakePicture("bio-tip");
        user.Tap<OpenEditProfileButton>();
        user.WaitUntil(() => user.Get<TipManager>().AreDirectTipsDone(TipId.QuestEditProfile), "that the tip is done");

        quests.GoToQuestTarget(QuestType.CLAIM_SEASON_QUEST_REWARD);
        user.Tap("Explore the season");
        user.WaitFor("Rewards for your likes are in this tab");
        user.TakePicture("season-tip");
        user.Tap("Quests");

        quests.GoToQuestTarget(QuestType.JOIN_CREW);
        user.WaitFor("Find a crew");
        user.TakePicture("crew-tip");
        user.Tap(Target.Named("CloseTip"));

        user.Get<IQuestRedirectionDictionary>()[QuestType.REMIX_VIDEO].Redirect();
        user.WaitFor("Tap here to put your own character into this video");
        user.TakePicture("remix-tip");
    });

    /// <summary>
    /// Expects the quest list to be open. Each quest may have its own "Go", so the tap is confined
    /// to the view with this type; a view without ContextData compares as null and is passed over.
    /// </summary>
    private static void GoTo(User user, string questType) =>
        user.Tap(((Target)"Go").Inside(Target.Of<QuestView>(view => view.ContextData?.QuestType == questType)));
}
