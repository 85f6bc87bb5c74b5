/*
 * Shows a style battle from the record in its args: the header with the way in, and one label for
 * each prize. A TaskModel is made here just to build the header's args; its videos aren't loaded.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Tasks;

namespace UIManaging.Pages.Tasks;

/// <summary>A style battle with its prizes and the way in.</summary>
public sealed class TaskDetailsPage : GenericPage<TaskDetailsPageArgs>
{
    [Expected] private TaskVideosGridHeaderView _taskDetailsHeader = null!;
    [Expected] private List<Label> _rewardTexts = [];
    [Expected] private SceneObject _rewardPanel = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private VideoManager _videoManager = null!;

    public override PageId Id => PageId.TaskDetails;

    public void GoBack() => Manager.MoveBack();

    protected override void OnDisplayStart(TaskDetailsPageArgs args)
    {
        var task = new TaskModel(_videoManager, Manager, _ravura, args.TaskFullInfo);
        // Visited is read before it is set: the first display trusts the record it was given, and
        // a later one with the same args makes the header read the task again on joining.
        _taskDetailsHeader.Initialize(task.CreateViewArgs(requireTaskInfoUpdate: args.Visited));
        args.Visited = true;
        ShowPrizes(args.TaskFullInfo.BattleRewards ?? []);
        base.OnDisplayStart(args);
    }

    private void ShowPrizes(List<BattleReward> rewards)
    {
        _rewardPanel.SetActive(rewards.Count > 0);
        if (rewards.Count == 0) return;

        // Labels count from 0 and places from 1, so the first label takes the reward with Place 1.
        // A label whose place is missing keeps its text.
        foreach (var (index, text) in _rewardTexts.Index())
        {
            if (rewards.Find(reward => reward.Place == index + 1) is { } reward) text.Text = reward.SoftCurrency.ToString();
            else Log.Error($"No data for {index + 1} place reward");
        }
    }
}
