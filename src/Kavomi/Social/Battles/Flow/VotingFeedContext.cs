using Modules.UserScenarios.Implementation.LevelCreation;
using UIManaging.Pages.VotingFeed;

namespace Modules.UserScenarios.Implementation.VotingFeed;

/// <summary>A level-creation flow with battles to vote on.</summary>
public sealed class VotingFeedContext : LevelCreationScenarioContext
{
    /// <summary>None when the voting is over, or its videos can't be had.</summary>
    public IReadOnlyList<BattleData> AllBattleData { get; set; } = [];

    /// <summary>Ends the downloads, and deletes what they have brought.</summary>
    public void DeleteBattleVideos()
    {
        foreach (var video in AllBattleData.SelectMany(battle => battle.BattleVideos)) video.VideoModel.CleanUp();
        AllBattleData = [];
    }
}
