using Ravura.Models.ClientServer.Battles;
using Ravura.Results;
using UIManaging.Common;

namespace UIManaging.Pages.VotingFeed;

public interface IVotingFeedModel
{
    int MaxIterations { get; }

    /// <summary>Counts from 1; 0 before the first battle.</summary>
    int CurrentIteration { get; }

    BattleData? CurrentBattleData { get; }

    /// <summary>Goes on to the next battle, and starts its videos together as soon as all are there.</summary>
    void StartNextVote();

    /// <summary>After the last battle all votes are sent at once.</summary>
    void VoteForVideo(long videoId);

    void FinishVoting();
}

/// <summary>Leads through the battles of a task, and collects the votes.</summary>
public sealed class VotingFeedModel(long taskId, IReadOnlyList<BattleData> battles, IRavura ravura) : IVotingFeedModel
{
    private readonly List<BattleVoteModel> _votes = [];

    public event Action? VotingCompleted;

    public int MaxIterations => battles.Count;

    public int CurrentIteration { get; private set; }

    public BattleData? CurrentBattleData => battles.ElementAtOrDefault(CurrentIteration - 1);

    public void StartNextVote()
    {
        if (CurrentIteration >= MaxIterations)
        {
            Log.Error("Trying to start next vote when all votes have passed");
            return;
        }

        CurrentIteration++;
        StartWhenLoaded([.. CurrentBattleData!.BattleVideos.Select(video => video.VideoModel)]);
    }

    public void VoteForVideo(long videoId)
    {
        _votes.Add(new BattleVoteModel { BattleId = CurrentBattleData!.BattleId, VotedVideoId = videoId });
        if (_votes.Count == MaxIterations) SendVotes();
    }

    public void FinishVoting()
    {
        if (_votes.Count == MaxIterations) VotingCompleted?.Invoke();
        else Log.Error("Voting finished prematurely");
    }

    /// <summary>The user goes on meanwhile. Votes that come twice count once.</summary>
    private void SendVotes() => _ = Persistently.Ask(() => ravura.Vote(taskId, _votes));

    private static void StartWhenLoaded(ILocalVideoModel[] videos)
    {
        foreach (var video in videos) video.VideoLoaded += TryStart;
        TryStart();

        void TryStart()
        {
            if (!Array.TrueForAll(videos, video => video.IsLoaded)) return;

            foreach (var video in videos) video.VideoLoaded -= TryStart;
            foreach (var video in videos) video.StartVideo();
        }
    }
}
