/*
 * Sets up the flow of a style battle and owns the videos to vote on. Enter fills the context from
 * the args, loads the battles if the task is open for voting, and sends the flow to its start
 * state; the states and their ways come from VotingFeedStatesSetup. The battles live in the
 * VotingFeedContext, and OnExit deletes their videos.
 */
using Extensions;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.LevelCreation;
using Modules.UserScenarios.Implementation.LevelCreation.Scenarios;
using Ravura.Models.ClientServer.Battles;
using Ravura.Models.ClientServer.EditorSettings;
using UIManaging.Common;
using UIManaging.Pages.VotingFeed;

namespace Modules.UserScenarios.Implementation.VotingFeed;

/// <summary>A style battle: the user dresses for it, votes on the videos of others, and sends in an own one.</summary>
public sealed class VotingFeedScenario(Container container, IVotingBattlesRavura ravura)
    : LevelCreationScenarioBase<VotingFeedArgs>(container), IVotingFeedScenario
{
    /// <summary>
    /// Covers the exits before or during the voting. After a finished voting the list is already
    /// empty, and deleting again does nothing.
    /// </summary>
    public override void OnExit()
    {
        ((VotingFeedContext)Context).DeleteBattleVideos();
        base.OnExit();
    }

    /// <summary>
    /// OnExit, Enter and the voting state cast the context to this type, and two transitions are
    /// typed on it.
    /// </summary>
    protected override LevelCreationScenarioContext CreateContext() => new VotingFeedContext();

    protected override Task<EditorsSettings?> GetSettings() => EditorSettingsProvider.GetEditorSettingsForTask(InitialArgs.TaskInfo.Id);

    protected override StatesSetupBase GetStatesSetup() => Resolve<VotingFeedStatesSetup>();

    protected override async Task<ScenarioState> Enter(VotingFeedArgs args, ILevelCreationScenarioContext context)
    {
        context.Task = args.TaskInfo;
        (context.RecommendationId, context.SocialActionId) = (args.RecommendationId, args.ActionId);
        context.PostRecordEditor.CheckIfLevelWasModifiedBeforeExit = false;
        context.CharacterSelection.Race = StartPack.GetRaceByUniverseId(args.Universe.Id);
        // Only the list of battles is awaited, not the downloads. If the list stays empty, the
        // flow later skips the voting and goes straight to publishing.
        if (args.TaskInfo.IsAvailableForVoting) ((VotingFeedContext)context).AllBattleData = await LoadBattles(args.TaskInfo.Id);
        return ScenarioState.StyleBattleStart;
    }

    /// <summary>The videos arrive while the user makes an own one.</summary>
    private async Task<BattleData[]> LoadBattles(long taskId)
    {
        PreloadedVideoModel.DeleteLeftovers();
        var result = await ravura.GetVotingBattlePairs(taskId);
        if (result.IsError) Log.Error("Failed to load voting battle pairs, reason: " + result.ErrorMessage);
        // An error gives an empty list, so the flow goes on without votes. Battles without videos
        // are dropped because Describe reads the first one. The result is an array because a lazy
        // query would create new video models each time it is read, and the ones returned would
        // not be the ones loading.
        BattleData[] battles = [.. (result.IsSuccess ? result.Models : []).Where(battle => battle.Videos is [_, ..]).Select(Describe)];
        foreach (var video in battles.SelectMany(battle => battle.BattleVideos)) video.VideoModel.LoadVideo();
        return battles;
    }

    /// <summary>
    /// The name of the task is taken from the first video, and is empty if that has none.
    /// </summary>
    private static BattleData Describe(Battle battle) => new(battle.Id, battle.Videos[0].Video.TaskName ?? "",
        [.. battle.Videos.Select(entry => new BattleVideoData(new PreloadedVideoModel(entry.Video, entry.FileUrl), entry.WinScore, entry.LossScore))]);
}
