using System.Numerics;
using Engine.Input;
using Navigation.Args;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;
using UIManaging.Pages.UserProfile;

namespace Kavomi.Tests.Social;

public sealed class ProfileTests : IDisposable
{
    private readonly OpenedProgram _program = new();
    /// <summary>
    /// The profiles as the server knows them. Answers look them up at each call, so an entry
    /// replaced during a test shows in later reads.
    /// </summary>
    private readonly Dictionary<long, Profile> _people = new()
    {
        [1] = Person(1, "sunny"),
        [7] = Person(7, "ann"),
        [8] = Person(8, "bo"),
    };

    public ProfileTests()
    {
        _program.Backend
            .On(nameof(IRavura.GetProfile), args => Answer((long)args[0]!))
            .On(nameof(IRavura.GetMyProfile), _ => Answer(1))
            .On(nameof(IRavura.StartFollow), args =>
            {
                // A new profile is built instead of changing the stored one, because the program
                // may hold that object already. The count of 6 can thus reach the page only
                // through an answer.
                var followed = Person((long)args[0]!, "ann");
                (followed.YouFollowUser, followed.KPI.FollowersCount) = (true, 6);
                _people[followed.MainGroupId] = followed;
                return Answer(followed.MainGroupId);
            })
            .On(nameof(IRavura.GetUserProfilePublicUrl), args => $"https://kavomi.example/@{args[0]}")
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Error("")))
            .On(nameof(IRavura.GetFollowersFor), _ => People(8))
            .On(nameof(IRavura.GetFriends), _ => People())
            .On(nameof(IRavura.GetFollowedBy), _ => People())
            .On(nameof(IRavura.GetFollowedByCurrentUser), _ => People())
            .On(nameof(IRavura.GetMyFollowers), _ => People())
            .On(nameof(IRavura.GetPublicVideoForAccount), _ => Videos())
            .On(nameof(IRavura.GetUserTaggedVideoListAsync), _ => Videos())
            .On(nameof(IRavura.GetMyVideoListAsync), _ => Videos());
    }

    /// <summary>
    /// Searched for at each use, so it belongs to the scenes as they are at that moment.
    /// </summary>
    private ProfileScrollablePanel Panel => World.Current.Scenes.FindComponent<ProfileScrollablePanel>()!;

    public void Dispose() => _program.Dispose();

    [Fact]
    public void Following_somebody_counts_at_once()
    {
        Open(7);
        // Seen before the tap, so the 6 below can only come from following.
        Assert.True(_program.Shows("5"));

        _program.Tap("Follow");
        _program.WaitForText("6");

        Assert.True(_program.Shows("Following"));
    }

    /// <summary>
    /// The text of the error decides the message: one with the code Forbidden tells that the
    /// profile isn't available, any plain text counts as a lost connection.
    /// </summary>
    [Theory]
    [InlineData("no connection", "That didn't work. Check your connection, then try again.")]
    [InlineData("""{"ErrorCode":"Forbidden"}""", "This profile isn't available")]
    public void A_follow_that_fails_is_told_and_taken_back(string error, string message)
    {
        _program.Backend.On(nameof(IRavura.StartFollow), _ => Task.FromResult(new ProfileResult<Profile>(error)));
        Open(7);

        _program.Tap("Follow");

        _program.WaitForText(message);
        Assert.True(_program.Shows("Follow"));
    }

    [Fact]
    public void A_late_answer_never_shows_under_the_next_user()
    {
        var late = new TaskCompletionSource<ProfileResult<Profile>>();
        // Only user 7 is kept waiting; user 8 is answered at once and is on the page when the late
        // answer comes.
        _program.Backend.On(nameof(IRavura.GetProfile), args => (long)args[0]! == 7 ? late.Task : Answer((long)args[0]!));
        Open(7);
        Open(8);

        var ann = Person(7, "ann");
        // Both start with 5 followers. With 6, ann's number can be told from bo's if it slips onto
        // his page.
        ann.KPI.FollowersCount = 6;
        late.SetResult(new ProfileResult<Profile>(ann));
        _program.Rest(0.5f);

        Assert.True(_program.Shows("bo"));
        Assert.False(_program.Shows("ann"));
        Assert.False(_program.Shows("6"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_profile_that_is_there_can_be_shared(bool isGone)
    {
        Open(7);
        Assert.True(CanShare());
        var gone = Task.FromResult(new ProfileResult<Profile>("gone", 404));
        // Either the profile is gone, with a 404, or its answer never comes. In both cases the
        // button that was there for user 7 has to go.
        _program.Backend.On(nameof(IRavura.GetProfile), _ => isGone ? gone : new TaskCompletionSource<ProfileResult<Profile>>().Task);

        Open(8);

        Assert.False(CanShare());

        // False when there is no such button as well as when it is there but not active.
        static bool CanShare() => World.Current.Scenes.FindComponent<ShareProfileButton>() is { IsActiveAndEnabled: true };
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_bio_that_was_not_saved_is_told_wherever_the_user_is(bool hasLeft)
    {
        var answer = new TaskCompletionSource<Result>();
        _program.Backend.On(nameof(IRavura.UpdateUserBio), _ => answer.Task);
        _program.Open(new EditBioPageArgs(""));
        _program.Type("Hello");
        _program.Tap("Save");

        // The answer is still open, so in this case the failure arrives after the user has left
        // the page where he typed.
        if (hasLeft) _program.Open(new EditProfilePageArgs());
        answer.SetResult(new ErrorResult("no connection"));

        _program.WaitForText(_program.Get<EditProfileLocalization>().SavingFailed);
    }

    [Fact]
    public void Without_an_answer_the_user_can_try_again()
    {
        // Without a 404 the failure counts as a matter of the connection, so the page offers
        // another try. The working answer is put back before the tap, so that the second try
        // succeeds.
        _program.Backend.On(nameof(IRavura.GetProfile), _ => Task.FromResult(new ProfileResult<Profile>("gone")));
        Open(7);
        _program.Backend.On(nameof(IRavura.GetProfile), args => Answer((long)args[0]!));

        _program.Tap("Try again");

        _program.WaitForText("ann");
    }

    [Fact]
    public void Who_has_left_is_not_taken_for_a_lost_connection()
    {
        // The text is the same as in the test before; the status 404 alone makes the difference,
        // and trying again would be of no use.
        _program.Backend.On(nameof(IRavura.GetProfile), _ => Task.FromResult(new ProfileResult<Profile>("gone", 404)));

        Open(7);

        _program.WaitForText("This profile isn't available");
        Assert.False(_program.Shows("Try again"));
    }

    /// <summary>
    /// The cases lie close on either side of the limit: after a way of 49 the profile stays, after
    /// 51 the videos take the page.
    /// </summary>
    [Theory]
    [InlineData(49, false)]
    [InlineData(51, true)]
    public void The_videos_take_the_page_when_the_profile_is_pushed_far_enough(float way, bool isExpanded)
    {
        Open(7);
        var pointer = new PointerData { Delta = new Vector2(0f, way) };

        // The three handlers are called directly, in the order of a real drag, and the rest lets
        // the panel settle before its state is read.
        Panel.OnBeginDrag(pointer);
        Panel.OnDrag(pointer);
        Panel.OnEndDrag(pointer);
        _program.Rest(1f);

        Assert.Equal(isExpanded, Panel.IsExpanded);
        // The grids may scroll only while the panel is expanded.
        Assert.All(Panel.GetComponentsInChildren<UserProfileVideosGrid>(), grid => Assert.Equal(isExpanded, grid.GetComponent<ScrollView>()!.Enabled));
    }

    [Fact]
    public void Pulled_at_their_start_the_videos_make_room_for_the_profile_again()
    {
        Open(7);
        Drag(new Vector2(540, 300), up: 600);
        Assert.True(Panel.IsExpanded);

        // The videos have not been scrolled, so pulling down from 1000 to 500 moves the panel back
        // and not the list.
        Drag(new Vector2(540, 1000), up: -500);
        Assert.False(Panel.IsExpanded);
    }

    [Theory]
    [InlineData(true, "Blocked. You won't see each other any more.")]
    [InlineData(false, "Couldn't block. Try again.")]
    public void Who_blocks_somebody_leaves_the_profile_at_once(bool succeeds, string outcome)
    {
        var answer = new TaskCompletionSource<Result>();
        // The page changes to the feed after blocking, so the feed needs an answer too, here an
        // empty one.
        _program.Backend
            .On(nameof(IRavura.BlockUser), _ => answer.Task)
            .On(nameof(IRavura.GetForYouFeedMLVideoListAsync), _ => Videos());
        Open(7);

        _program.Tap<MoreOptionsMenu>();
        _program.WaitForText("Block");
        _program.Rest(0.5f);
        _program.Tap("Block");
        // The feed has to come while BlockUser is still unanswered. Only then does the test let it
        // succeed or fail, and the outcome is told there.
        _program.WaitForPage(PageId.Feed);

        answer.SetResult(succeeds ? new SuccessResult() : new ErrorResult("no connection"));
        _program.WaitForText(outcome);
    }

    [Fact]
    public void Who_comes_back_to_somebody_blocked_can_unblock_him_there()
    {
        _program.Backend
            .On(nameof(IRavura.BlockUser), _ => Task.FromResult<Result>(new SuccessResult()))
            .On(nameof(IRavura.UnBlockUser), _ => Task.FromResult<Result>(new SuccessResult()));
        Open(7);
        Assert.True(_program.Shows("Follow"));

        // He was blocked just before, on a slow line.
        _ = _program.Get<IBlockedAccountsManager>().BlockAccount(Person(7, "ann"));
        // Nothing is awaited or stepped in between, so the open page has to drop the button as
        // soon as the block is asked for.
        Assert.False(_program.Shows("Follow"));
        Open(7);
        Assert.False(_program.Shows("Follow"));

        _program.Tap("Unblock");

        _program.WaitForText("Follow");
        Assert.False(_program.Shows("Unblock"));
    }

    [Fact]
    public void From_the_lists_of_a_user_one_gets_to_the_next_and_back()
    {
        Open(7);
        _program.Tap("Followers");
        _program.WaitForPage(PageId.FollowersPage);
        _program.WaitForText("bo");

        _program.Tap("bo");
        _program.WaitForPage(PageId.UserProfile);
        _program.WaitForText("bo");
        // Going back leads to the list of followers, not to the first profile, and the list has to
        // show its people again.
        _program.GoBack();
        _program.WaitForPage(PageId.FollowersPage);
        _program.WaitForText("bo");
    }

    [Fact]
    public void A_tap_on_a_video_opens_it()
    {
        // Replaces the empty list from the constructor, so there is one video to tap.
        _program.Backend.On(nameof(IRavura.GetPublicVideoForAccount),
            _ => Videos(new Video { Id = 3, Key = "3", GroupId = 7, RedirectUrl = "", Owner = new(), KPI = new() }));
        Open(7);

        _program.Tap<VideoListItem>();

        _program.WaitForPage(PageId.Feed);
    }

    /// <summary>
    /// Each call gives a new object with 5 followers, the number the tests measure a change
    /// against.
    /// </summary>
    private static Profile Person(long id, string name) =>
        new() { MainGroupId = id, NickName = name, KPI = new ProfileKPI { FollowersCount = 5 } };

    private static Task<EntitiesResult<Video>> Videos(params Video[] videos) => Task.FromResult(new EntitiesResult<Video>(videos));

    /// <summary>
    /// Throws for an id that is not in _people, so a test that opens another user has to add him
    /// first.
    /// </summary>
    private Task<ProfileResult<Profile>> Answer(long id) => Task.FromResult(new ProfileResult<Profile>(_people[id]));

    /// <summary>
    /// Without ids the answer is a success with nobody in it, not a failure.
    /// </summary>
    private Task<ProfilesResult<Profile>> People(params long[] ids) =>
        Task.FromResult(new ProfilesResult<Profile>([.. ids.Select(id => _people[id])]));

    /// <summary>
    /// A positive way goes up, so 600 from y 300 ends at 900. The rest of one second lets the
    /// movement come to its end before anything is checked.
    /// </summary>
    private void Drag(Vector2 from, float up)
    {
        new Finger(World.Current).Drag(from, from + new Vector2(0, up));
        _program.Rest(1f);
    }

    private void Open(long user) => _program.Open(new UserProfileArgs(user, null));
}
