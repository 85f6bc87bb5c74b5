using Modules.VideoStreaming.Feed;
using Modules.VotingBattles;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.VideoServer;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Tasks;

/// <summary>A style battle that the user is in. Every tap on it asks for the result.</summary>
public sealed class VotingTaskModel(
    IVotingBattleResultManager votingBattleResultManager, VideoManager videoManager, PageManager pageManager, IRavura ravura, TaskInfo task,
    PopupManager popupManager) : TaskModel(videoManager, pageManager, ravura, task)
{
    private bool _isOpening;

    public override void OnTaskClicked() => TryOpenBattleResults();

    protected override BaseLevelItemArgs VideoToLevelPreviewArgs(Video video) =>
        new LevelPreviewItemArgs(video, _ => TryOpenBattleResults());

    private async void TryOpenBattleResults()
    {
        if (_isOpening) return;
        if (Task!.BattleResultReadyAt is not { } readyAt)
        {
            Log.Error("No battle result readiness time in task");
            return;
        }

        if (readyAt > Time.UtcNow)
        {
            popupManager.ShowPopup(new WaitVotingResultPopupConfiguration());
            return;
        }

        var page = PageManager.CurrentPage;
        _isOpening = true;
        try
        {
            var results = await votingBattleResultManager.GetVotingBattleResult(Task.Id);
            if (PageManager.CurrentPage == page && !PageManager.IsChangingPage)
                PageManager.MoveNext(new VotingResultPageArgs(Task.Id, Task.Name, results));
        }
        finally
        {
            _isOpening = false;
        }
    }
}
