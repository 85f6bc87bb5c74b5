using Ravura.Models.ClientServer.Battles;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Pages.VotingFeed;

namespace Kavomi.Tests.Economy;

public class VotingFeedTests
{
    [Fact]
    public void All_votes_go_out_at_once_after_the_last_battle()
    {
        using var app = new AppWorld();
        var sent = new List<(long Battle, long Video)[]>();
        var backend = StandIn<IRavura>.Create().OnGet(nameof(IRavura.Profile), () => null).On(server => server.Vote(0, null!), args =>
        {
            // Takes the pairs of battle and video out of the argument during the call, so the
            // later comparison works on plain values.
            sent.Add([.. ((ICollection<BattleVoteModel>)args[1]!).Select(vote => (vote.BattleId, vote.VotedVideoId))]);
            return Task.FromResult<Result>(new SuccessResult());
        });
        var model = new VotingFeedModel(taskId: 41, [Battle(1, 11, 12), Battle(2, 21, 22)], backend.Object);
        var completions = 0;
        model.VotingCompleted += () => completions++;

        model.StartNextVote();
        model.VoteForVideo(12);
        model.FinishVoting();
        // With one of two battles finished, nothing may be sent and no completion announced.
        Assert.Empty(sent);
        Assert.Equal(0, completions);

        model.StartNextVote();
        model.VoteForVideo(21);
        model.FinishVoting();
        // Single fails if the votes went out in two calls; the pairs must also keep the order of
        // the battles.
        Assert.Equal([(1, 12), (2, 21)], Assert.Single(sent));
        Assert.Equal(1, completions);
    }

    [Fact]
    public void Votes_are_sent_until_the_server_has_them()
    {
        using var app = new AppWorld();
        var tries = 0;
        var backend = StandIn<IRavura>.Create().OnGet(nameof(IRavura.Profile), () => null)
            .On(server => server.Vote(0, null!), _ => Task.FromResult<Result>(++tries == 1 ? new ErrorResult("no answer") : new SuccessResult()));
        var model = new VotingFeedModel(taskId: 41, [Battle(1, 11, 12)], backend.Object);

        model.StartNextVote();
        model.VoteForVideo(12);

        // The retry needs the app to be stepped, as the first try gets an error and only the
        // second succeeds.
        app.StepUntil(() => tries == 2);
    }

    /// <summary>
    /// Builds a battle whose videos have just an id, which is what a vote refers to.
    /// </summary>
    private static BattleData Battle(long id, params long[] videos) => new(id, "Space picnic",
        [.. videos.Select(video => new BattleVideoData(new PreloadedVideoModel(new Video { Id = video }, url: ""), 300, 300))]);
}
