/*
 * Exercises the follow button and the FollowersManager against scripted server replies, mostly
 * through taps on the visible label. The constructor registers replies that succeed and then
 * places one button; a test may register another reply under the same name to replace one. Taps
 * change the label at once, while the server's answer arrives only as the bench is stepped, so
 * tests check the label first and then step until the state settles.
 */
using Kavomi.Tests.UI;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common.Args.Buttons;
using UIManaging.Pages.Common.FollowersManagement;

namespace Kavomi.Tests.Social;

public sealed class FollowUserButtonTests : IDisposable
{
    private readonly PieceBench _bench = new();
    /// <summary>
    /// Ids sent to StartFollow, in order. The constructor's reply fills it, so it stays empty in
    /// tests that replace that reply. xUnit builds a new instance for each test, so nothing carries
    /// over.
    /// </summary>
    private readonly List<long> _followed = [];
    private readonly FollowUserButton _button;

    public FollowUserButtonTests()
    {
        _bench.Backend
            .On(nameof(IRavura.StartFollow), call =>
            {
                _followed.Add((long)call[0]!);
                return Task.FromResult(new ProfileResult<Profile>(PieceBench.Person((long)call[0]!, youFollow: true)));
            })
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(PieceBench.Person(1))))
            .On(nameof(IRavura.GetProfile), call => Task.FromResult(new ProfileResult<Profile>(PieceBench.Person((long)call[0]!))))
            .On(nameof(IRavura.GetFollowersFor), _ => Task.FromResult(new ProfilesResult<Profile>([])));
        _button = _bench.Put<FollowUserButton>("FollowUserButton");
    }

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void Many_quick_taps_ask_the_server_once()
    {
        var user = Show(7);

        // Each tap names the label the previous one must have left, so the label has to flip
        // without waiting for the server. Three taps end on following, which needs one request.
        _bench.Tap("Follow");
        _bench.Tap("Following");
        _bench.Tap("Follow");
        Assert.True(_bench.Shows("Following"));
        _bench.StepUntil(() => user.IsFollowing);

        Assert.Equal([7], _followed);
    }

    [Fact]
    public void A_row_that_is_used_again_still_follows_the_first_user()
    {
        Show(7);
        _bench.Tap("Follow");
        // Binds the same button to user 8 while the follow of 7 is still unsent. That follow must
        // survive the change, whereas the two taps for 8 cancel each other out.
        var second = Show(8);
        _bench.Tap("Follow");
        _bench.Tap("Following");
        _bench.StepUntil(() => _followed.Count > 0);
        // Extra steps after the first request give a wrongly queued one for user 8 time to appear
        // in the list.
        _bench.Step(30);

        Assert.Equal([7], _followed);
        Assert.False(second.IsFollowing);
        Assert.True(_bench.Shows("Follow"));
    }

    [Fact]
    public void What_the_server_refuses_is_taken_back()
    {
        _bench.Backend.On(nameof(IRavura.StartFollow), _ => Task.FromResult(new ProfileResult<Profile>("no")));
        Show(7);

        _bench.Tap("Follow");
        // Without this check, the wait below would also be met by a button that had never left
        // Follow.
        Assert.True(_bench.Shows("Following"));
        _bench.StepUntil(() => _bench.Shows("Follow"));
    }

    [Fact]
    public void Whom_the_server_counts_as_followed_is_shown_so_although_its_answer_got_lost()
    {
        // StartFollow fails, but the profile fetched from the server says the user is followed.
        // The profile decides, so the button keeps Following.
        _bench.Backend
            .On(nameof(IRavura.StartFollow), _ => Task.FromResult(new ProfileResult<Profile>("no connection")))
            .On(nameof(IRavura.GetProfile), _ => Task.FromResult(new ProfileResult<Profile>(PieceBench.Person(7, youFollow: true))));
        var user = Show(7);

        _bench.Tap("Follow");
        _bench.StepUntil(() => user.IsFollowing);

        Assert.True(_bench.Shows("Following"));
    }

    [Fact]
    public void Who_has_followed_is_told_when_a_tap_elsewhere_has_taken_it_back()
    {
        // Both answers are held back so that the unfollow is asked for while the follow is still
        // open.
        var (follow, unfollow) = (new TaskCompletionSource<ProfileResult<Profile>>(), new TaskCompletionSource<Result>());
        _bench.Backend.On(nameof(IRavura.StartFollow), _ => follow.Task).On(nameof(IRavura.StopFollow), _ => unfollow.Task);
        var followers = _bench.Services.Resolve<FollowersManager>();
        var isToldSo = false;
        followers.FollowUser(7, onFailure: () => isToldSo = true);
        followers.UnfollowUser(7);

        // The follow itself succeeds here, so the failure callback can only come from the unfollow
        // that overtook it.
        follow.SetResult(new ProfileResult<Profile>(PieceBench.Person(7, youFollow: true)));
        unfollow.SetResult(new SuccessResult());
        _bench.Step(2);

        Assert.True(isToldSo);
    }

    [Fact]
    public void Whoever_is_signed_in_by_then_follows_nobody_whom_the_former_user_has_followed()
    {
        var own = new TaskCompletionSource<ProfileResult<Profile>>();
        // Holds back the user's own profile, leaving the follow unfinished until the canceled
        // result arrives. StartFollow would still succeed for 7, yet Followed must not be raised.
        _bench.Backend.On(nameof(IRavura.GetMyProfile), _ => own.Task);
        var followers = _bench.Services.Resolve<FollowersManager>();
        var isTold = false;
        followers.Followed += _ => isTold = true;
        followers.FollowUser(7);

        own.SetResult(ProfileResult<Profile>.CanceledInstance());
        _bench.Step(2);

        Assert.False(isTold);
    }

    /// <summary>
    /// Returns the arguments so that a test can watch IsFollowing. Calling it twice reuses the one
    /// button, as a recycled list row would.
    /// </summary>
    private FollowUserButtonArgs Show(long user)
    {
        var args = new FollowUserButtonArgs(PieceBench.Person(user));
        _button.Initialize(args);
        return args;
    }
}
