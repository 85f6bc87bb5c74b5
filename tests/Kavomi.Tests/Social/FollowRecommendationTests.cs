/*
 * Checks how follow recommendations are fetched, mixed and dropped, using a whole program whose
 * backend is scripted. Each test sets the server's replies with Answer, has the provider prefetch,
 * then reads the finished lists by type. People who already follow the user get ids from 100 and
 * the others ids from 200, so an id alone tells which reply a person came from.
 */
using Ravura.Models.ClientServer.Recommendations;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.FollowersManagement.Recommendations;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace Kavomi.Tests.Social;

public sealed class FollowRecommendationTests : IDisposable
{
    private readonly OpenedProgram _program = new();

    private FollowRecommendationsListModelProvider Provider => _program.Get<FollowRecommendationsListModelProvider>();

    public void Dispose() => _program.Dispose();

    /// <summary>
    /// The list is filled up to ten but never cut to ten: 3 followers take 7 of the 20 others, 12
    /// stay 12, and 4 with only 2 others end at 6.
    /// </summary>
    [Theory]
    [InlineData(3, 20, 10)]
    [InlineData(12, 20, 12)]
    [InlineData(4, 2, 6)]
    [InlineData(0, 5, 5)]
    public async Task Few_who_follow_the_user_are_joined_by_others(int followBack, int follow, int expected)
    {
        Answer(People(100, followBack), People(200, follow));

        await Provider.PrefetchData();

        var shown = Provider.GetListModel(FollowRecommendationsType.FollowBack);
        Assert.Equal(expected, shown.Length);
        // Followers must come before the fillers. With none of them, Take(0) is empty and this
        // check passes by itself.
        Assert.All(shown.Take(followBack), person => Assert.InRange(person.Group.Id, 100, 199));
    }

    [Fact]
    public async Task Without_an_answer_nobody_is_made_up()
    {
        // A result built from a string is a failed one. The five others must not fill the
        // follow-back list then, though they still appear under Friends.
        Answer(new ArrayResult<FollowRecommendation>("gone"), People(200, 5));

        await Provider.PrefetchData();

        Assert.Empty(Provider.GetListModel(FollowRecommendationsType.FollowBack));
        Assert.Equal(5, Provider.GetListModel(FollowRecommendationsType.Friends).Length);
    }

    [Fact]
    public async Task The_server_is_not_asked_again_at_once()
    {
        Answer(People(100, 1), People(200, 1));

        await Provider.PrefetchData();
        await Provider.PrefetchData();

        Assert.Single(_program.Backend.Calls, nameof(IRavura.GetFollowRecommendations));
    }

    [Fact]
    public async Task The_next_user_does_not_get_those_of_the_former_one()
    {
        var late = new TaskCompletionSource<ArrayResult<FollowRecommendation>>();
        Answer(People(100, 1), People(200, 1));
        // Replaces the reply set just above, so the request stays open until the test completes
        // it.
        _program.Backend.On(nameof(IRavura.GetFollowRecommendations), _ => late.Task);
        var request = Provider.PrefetchData();

        // Clearing has to come while the request is pending. The follow-back reply was already
        // there, yet person 100 must not show up either.
        Provider.ClearUserData();
        late.SetResult(ArrayResult<FollowRecommendation>.Cancelled());
        await request;

        Assert.Empty(Provider.GetListModel(FollowRecommendationsType.Friends));
        Assert.Empty(Provider.GetListModel(FollowRecommendationsType.FollowBack));
    }

    [Fact]
    public async Task Who_was_blocked_is_no_longer_suggested()
    {
        Answer(People(100, 1), People(200, 2));
        _program.Backend.On(nameof(IRavura.BlockUser), _ => Task.FromResult<Result>(new SuccessResult()));
        await Provider.PrefetchData();

        // Ids 200 and 201 were suggested; blocking 200 must leave 201 without another prefetch.
        await _program.Get<IBlockedAccountsManager>().BlockAccount(new Profile { MainGroupId = 200 });

        Assert.Equal([201], Provider.GetListModel(FollowRecommendationsType.Friends).Select(person => person.Group.Id));
    }

    private static ArrayResult<FollowRecommendation> People(int firstId, int count) =>
        new([.. Enumerable.Range(firstId, count).Select(id => new FollowRecommendation { Group = new RecommendationGroupInfo { Id = id, Nickname = $"{id}" } })]);

    private void Answer(ArrayResult<FollowRecommendation> followBack, ArrayResult<FollowRecommendation> follow) => _program.Backend
        .On(nameof(IRavura.GetFollowBackRecommendations), _ => Task.FromResult(followBack))
        .On(nameof(IRavura.GetFollowRecommendations), _ => Task.FromResult(follow));
}
