/*
 * Runs the rating feed and its rewards inside an opened program whose backend answers are scripted
 * per test. Most tests start with Open, which serves a given number of videos and goes to the feed
 * page; from there stars are tapped, coins claimed, and the assertion reads what reached the
 * backend, what the screen shows or which callback ran. The later tests work on RaterRewards
 * directly, or on the page when no videos come. Backend handlers are closures over locals, so a
 * test can change an answer while the program is running. The program has to be disposed by the
 * test that opened it.
 */
using Models;
using Modules.AssetsStoraging.Core;
using Modules.TempSaves.Manager;
using Navigation.Args;
using Ravura.Authorization;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using Ravura.VideoServer;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.RatingFeed;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Tests.Social;

public class RatingFeedTests
{
    /// <summary>
    /// The first panel gets its star at 9.9 seconds, just before the time is up, and the second
    /// panel gets none. Two taps follow each other on the first panel, 4 and then 2, and only the 4
    /// may be sent. After 12 seconds without a tap the second video goes out with one star, so the
    /// sent list ends as (1, 4), (2, 1).
    /// </summary>
    [Fact]
    public void The_star_that_was_tapped_counts_and_not_the_clock()
    {
        var sent = new List<(long Video, int Stars)>();
        using var program = Open(sent, videos: 2);
        program.Tap("Start rating");
        program.Rest(1);
        var panels = World.Current.Scenes.FindComponent<RatingVideosListView>()!.GetComponentsInChildren<VideoRatingPanel>();

        panels[0].StartRatingCountdown();
        // The time has to stay below the countdown's end: if it ran out here, the first video
        // would be sent with one star before the tap.
        program.Rest(9.9f);
        Star(panels[0], 4).OnClick.Invoke();
        Star(panels[0], 2).OnClick.Invoke();
        program.Rest(2);
        Assert.Equal([(1, 4)], sent);

        panels[1].StartRatingCountdown();
        program.Rest(12);
        Assert.Equal([(1, 4), (2, 1)], sent);
        Assert.True(program.Shows("All rated!"));
        // The countdown has to stop at 0 although the test waits beyond its end, so no negative
        // number may be left in the label.
        Assert.Equal("0", panels[1].GetComponentsInChildren<VideoRatingCountdown>(true).Last().GetComponentInChildren<Label>(true)!.Text);
    }

    [Fact]
    public void The_coins_for_a_rated_video_come_to_those_that_the_user_has_by_now()
    {
        // The server keeps answering 1560 and the claim's answer carries no balance, so 1610 can
        // only come from adding the popup's 50 coins to the balance already held: 1560 + 50.
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Success(new() { SoftCurrencyAmount = 1560 })))
            .On(nameof(IRavura.ClaimRatedVideoReward), _ => Task.FromResult(ClaimRewardResult.Success(new()))));
        program.WaitForPage(PageId.OnBoardingPage);

        program.Get<PopupManager>().ShowPopup(new VideoRatingRewardPopupConfiguration(1, new RatingResult { Rating = 42, SoftCurrency = 50 }));
        // The old balance must be on screen before the claim, otherwise the sum could start from a
        // balance that was not loaded yet.
        program.WaitForText("1560");
        program.Rest(1);
        program.Tap("Claim");

        program.WaitUntil(() => program.Get<LocalUserDataHolder>().UserBalance.SoftCurrencyAmount == 1610);
    }

    [Fact]
    public void A_creator_who_was_followed_at_one_video_is_followed_at_the_next()
    {
        using var program = Open([], videos: 2);
        program.Tap("Start rating");
        program.Rest(1);
        var list = World.Current.Scenes.FindComponent<RatingVideosListView>()!;

        // Open gives its owners only a nickname, so both videos have an owner whose id was left
        // unset, which is why the entry goes under 0. The cache is taken from the scene's own
        // container, because the list and the test must share one instance.
        list.SceneObject.Scene.Container!.Resolve<RatingFeedFollowStatusCache>().Add(0, UserFollowStatus.Follower);
        // Rating the first video moves the feed on to the second, whose button has to read the
        // status from the cache, since the video record itself says nothing about following.
        Star(list.GetComponentInChildren<VideoRatingPanel>()!, 4).OnClick.Invoke();

        program.WaitForText("Followed");
    }

    /// <summary>
    /// Each case sets exactly one of the two flags, so code that confuses them fails both times.
    /// With IsFollower the user follows the creator already: the label is "Followed" and the button
    /// is dead. With IsFollowed only the creator follows the user, so "Follow" must still be
    /// possible.
    /// </summary>
    [Theory]
    [InlineData(true, "Followed")]
    [InlineData(false, "Follow")]
    public void Whoever_is_followed_already_can_not_be_followed_again(bool isFollowed, string label)
    {
        // The record says who the user is to the creator: a follower, or followed.
        using var program = Open([], videos: 1, first: new Video
        {
            Id = 1, Owner = new GroupInfo { Nickname = "maya" }, IsFollower = isFollowed, IsFollowed = !isFollowed,
        });
        program.Tap("Start rating");
        program.WaitForText(label);

        var button = World.Current.Scenes.FindComponent<RatingFeedFollowButton>()!.GetComponent<Button>()!;
        Assert.Equal(!isFollowed, button.Interactable);
    }

    [Fact]
    public void Whoever_was_followed_while_rating_is_not_offered_again()
    {
        // Turns true only when the flow leaves the reward by itself. The test taps nothing after
        // "Claim", so an offer to follow maya that waits for an answer would keep it false and the
        // wait would fail.
        var wentOn = false;
        using var program = Open([], videos: 1, goOn: () => wentOn = true);
        // These answers are set after Open but before the video is rated, so they are in place
        // when the claim and the profile are asked for. YouFollowUser is what marks maya as
        // followed.
        program.Backend
            .On(nameof(IRavura.GetProfile), _ => Task.FromResult(new ProfileResult<Profile>(
                new Profile { MainGroupId = 7, NickName = "maya", Bio = "I dance", YouFollowUser = true })))
            .On(nameof(IRavura.ClaimVideoRaterReward), _ => Task.FromResult(ClaimRewardResult.Success(new() { Ok = true })));
        RateOnlyVideo(program, stars: 5);

        program.Tap("Claim");

        program.WaitUntil(() => wentOn);
    }

    [Fact]
    public void Stars_that_got_lost_are_sent_again_before_the_coins_are_claimed()
    {
        // Holds the ids of ratings the server really took. The first request is lost and adds
        // nothing; the second adds id 1, so a claim that comes after it finds a count of 1.
        var arrived = new HashSet<long>();
        var isLost = true;
        var wasPaid = false;
        using var program = Open([], videos: 1);
        program.Backend
            .On(nameof(IRavura.RateVideoList), args =>
            {
                if (!isLost) arrived.Add(((RateVideoRequest)args[0]!).RatedVideoId);
                // The declared type Result is needed: the two branches have no common type of
                // their own, and Task.FromResult must give a Task of Result.
                Result answer = isLost ? new ErrorResult("no connection") : new SuccessResult();
                isLost = false;
                return Task.FromResult(answer);
            })
            .On(nameof(IRavura.ClaimVideoRaterReward), _ =>
            {
                // The order is checked at the moment of the claim. A claim sent before the
                // repeated rating would see an empty set and leave this false.
                wasPaid = arrived.Count == 1;
                return Task.FromResult(ClaimRewardResult.Error("RewardNotAvailable", 200));
            });
        RateOnlyVideo(program);

        program.Tap("Claim");

        program.WaitUntil(() => wasPaid);
    }

    /// <summary>The video that was published before ends its upload meanwhile, which brings the user's data anew.</summary>
    [Fact]
    public void Coins_count_once_when_the_balance_is_read_while_they_fly()
    {
        // The server's 25 is the whole balance after the claim. If the coins were added on top of
        // a balance that was read in the meantime, the final number would be above 25.
        var wentOn = false;
        using var program = Open([], videos: 1, goOn: () => wentOn = true);
        program.Backend
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Success(new() { SoftCurrencyAmount = 25 })))
            .On(nameof(IRavura.ClaimVideoRaterReward), _ => Task.FromResult(ClaimRewardResult.Success(new() { Ok = true })));
        var user = program.Get<LocalUserDataHolder>();
        RateOnlyVideo(program);

        program.Tap("Claim");
        // Started without waiting, directly after the tap, so that the new balance arrives while
        // the claim is still being shown.
        _ = user.UpdateBalance();
        program.WaitUntil(() => wentOn);

        Assert.Equal(25, user.UserBalance.SoftCurrencyAmount);
    }

    [Fact]
    public void A_silent_server_holds_nobody_on_the_reward_and_what_it_says_at_last_is_told()
    {
        // The claim stays open until the test sets this result, which lets it check two moments:
        // the flow goes on while there is no answer, and a refusal that arrives after that is
        // still told to the user.
        var (wentOn, answer) = (false, new TaskCompletionSource<ClaimRewardResult>());
        using var program = Open([], videos: 1, goOn: () => wentOn = true);
        program.Backend.On(nameof(IRavura.ClaimVideoRaterReward), _ => answer.Task);
        RateOnlyVideo(program);

        program.Tap("Claim");

        program.WaitForText("It takes a little longer. Your reward is on its way.");
        program.WaitUntil(() => wentOn);

        answer.SetResult(ClaimRewardResult.Error("Refused", 400));
        program.WaitForText("Your coins couldn't be added.");
    }

    [Fact]
    public void Who_logs_out_before_the_coins_have_come_gets_them_at_the_next_login_whoever_has_rated_meanwhile()
    {
        // Two users rate one after the other, and each logs out while the stars are still on their
        // way. Neither claim may reach the server then. Afterwards sunny, robin and sunny log in
        // in turn: the first login claims level 7, the second level 8, and the third nothing,
        // because a claim answered with "RewardNotAvailable" counts as settled. The result is 7,
        // 8, which also shows that rewards are kept per user.
        var (sunny, robin, claims) = (UserWithId(1), UserWithId(2), new List<object?>());
        var user = (UserProfile?)sunny;
        // The handler reads this variable at each call, so replacing the source changes what later
        // requests wait for.
        var stars = new TaskCompletionSource<Result>();
        using var program = new OpenedProgram(backend => backend
            .OnGet(nameof(IRavura.Profile), () => user)
            .On(nameof(IRavura.RateVideoList), _ => stars.Task)
            .On(nameof(IRavura.ClaimVideoRaterReward), args =>
            {
                claims.Add(args[0]);
                return Task.FromResult(ClaimRewardResult.Error("RewardNotAvailable", 200));
            }));
        var rewards = program.Get<RaterRewards>();
        RateAndLogOut(levelId: 7);
        user = robin;
        RateAndLogOut(levelId: 8);
        Assert.Empty(claims);

        // This is the source created at the end of the second logout. It stays completed, so
        // ratings sent again during the logins below are answered at once.
        stars.SetResult(new SuccessResult());
        foreach (var next in new[] { sunny, robin, sunny })
        {
            user = next;
            ((IStartupPrefetch)rewards).OnCriticalDataLoaded();
            program.Rest(0.5f);
        }

        Assert.Equal([7L, 8L], claims);

        void RateAndLogOut(long levelId)
        {
            var claim = rewards.Claim(levelId, [new RateVideoRequest()]);
            // The user has to be gone before the pending rating is answered, because the claim may
            // resume inside SetResult and must then find nobody logged in.
            user = null;
            stars.SetResult(new CanceledResult());
            program.WaitUntil(() => claim.IsCompleted);
            // A completed source cannot be set a second time, so the next round needs a new one.
            stars = new();
        }
    }

    [Fact]
    public void Coins_that_nobody_got_to_claim_are_there_after_the_next_login()
    {
        var claims = new List<object?>();
        using var program = new OpenedProgram(backend => backend
            .OnGet(nameof(IRavura.Profile), () => UserWithId(1))
            .On(nameof(IRavura.ClaimVideoRaterReward), args =>
            {
                claims.Add(args[0]);
                return Task.FromResult(ClaimRewardResult.Success(new() { Ok = true }));
            }));
        // Earn only notes the reward; no claim is sent for it in this run.
        program.Get<RaterRewards>().Earn(levelId: 7, unsent: []);

        // Stands for the next start of the program. It shares the services with the first instance
        // but none of its fields, so level 7 can only be known through what those services have
        // kept.
        IStartupPrefetch nextRun = new RaterRewards(
            program.Get<TempFileManager>(), program.Backend.Object, program.Get<LocalUserDataHolder>(), program.Get<RewardClaimer>());
        nextRun.OnCriticalDataLoaded();
        program.WaitUntil(() => claims.Count > 0);
        // A second login must not claim again. The pause after it leaves time for a wrong second
        // request to show up in the list.
        nextRun.OnCriticalDataLoaded();
        program.Rest(0.5f);

        Assert.Equal([7L], claims);
    }

    [Theory]
    [InlineData("Video participated in rating", "This video has already participated in the rating process.")]
    [InlineData(null, "Unable to load videos for rating at this time.")]
    public void Without_videos_the_flow_goes_on(string? refusal, string message)
    {
        var wasSkipped = false;
        // Without a refusal the request succeeds with an empty list; with one it fails and carries
        // that text. Both must skip the rating, but the known refusal gets a message of its own.
        var answer = refusal is null ? new EntitiesResult<Video>([]) : new EntitiesResult<Video>(refusal);
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetVideoToRateListAsync), _ => Task.FromResult(answer)));

        program.Pages.MoveNext(new RatingFeedPageArgs { LevelData = new Level { Id = 7 }, SkipRatingRequested = () => wasSkipped = true });

        program.WaitUntil(() => wasSkipped);
        program.WaitForText(message);
    }

    [Fact]
    public void Who_has_left_before_the_videos_came_stays_where_he_is()
    {
        var (wasSkipped, answer) = (false, new TaskCompletionSource<EntitiesResult<Video>>());
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetVideoToRateListAsync), _ => answer.Task));
        program.Open(new RatingFeedPageArgs { LevelData = new Level { Id = 7 }, SkipRatingRequested = () => wasSkipped = true });

        // The page is hidden while the request is open. The error that comes next would make a
        // visible page skip the rating, so the callback has to depend on the page still being
        // there.
        program.Pages.CurrentPage!.Hide();
        answer.SetResult(new EntitiesResult<Video>("no answer"));
        program.Rest(0.5f);

        Assert.False(wasSkipped);
    }

    /// <summary>
    /// Sets the id by reflection, which also reaches a setter that is not public. The property must
    /// have a setter, or SetValue throws.
    /// </summary>
    private static UserProfile UserWithId(long groupId)
    {
        var user = new UserProfile();
        typeof(UserProfile).GetProperty(nameof(UserProfile.GroupId))!.SetValue(user, groupId);
        return user;
    }

    /// <summary>
    /// Rates the single video and waits for the end screen, from where "Claim" can be tapped. It
    /// needs a program opened with one video: with more, one star would not lead to "All rated!".
    /// </summary>
    private static void RateOnlyVideo(OpenedProgram program, int stars = 3)
    {
        program.Tap("Start rating");
        program.Rest(1);
        var panel = World.Current.Scenes.FindComponent<RatingVideosListView>()!.GetComponentInChildren<VideoRatingPanel>()!;
        Star(panel, stars).OnClick.Invoke();
        program.WaitForText("All rated!");
        program.Rest(1);
    }

    /// <summary>
    /// Serves videos with the ids 1 to the given count, where first, if given, takes the place of
    /// id 1. Ratings are added to sent in the order they arrive and are always accepted, unless a
    /// test sets another answer later. It returns once the feed page is open, before "Start rating"
    /// is tapped.
    /// </summary>
    private static OpenedProgram Open(List<(long, int)> sent, int videos, Action? goOn = null, Video? first = null)
    {
        var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetVideoToRateListAsync), _ => Task.FromResult(new EntitiesResult<Video>(
                [.. Enumerable.Range(1, videos).Select(id =>
                    id == 1 && first is not null ? first : new Video { Id = id, Owner = new GroupInfo { Nickname = "maya" } })])))
            .On(nameof(IRavura.RateVideoList), args =>
            {
                var request = (RateVideoRequest)args[0]!;
                sent.Add((request.RatedVideoId, request.Rating));
                return Task.FromResult<Result>(new SuccessResult());
            }));
        program.Pages.MoveNext(new RatingFeedPageArgs { LevelData = new Level { Id = 7 }, MoveNextRequested = goOn });
        program.WaitForPage(PageId.RatingFeed);
        return program;
    }

    /// <summary>
    /// Stars count from 1 and the toggles from 0, so 4 stars is the toggle at index 3. This relies
    /// on the toggles lying in the panel in rising order.
    /// </summary>
    private static Button Star(VideoRatingPanel panel, int stars) =>
        panel.GetComponentsInChildren<VideoRatingToggle>()[stars - 1].GetComponent<Button>()!;
}
