using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.VideoServer;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Tasks;

/// <summary>A style battle that the user is in, with what he has sent in last. Every tap on it asks for the result.</summary>
public sealed class VotingTaskModel(
    VideoManager videoManager, PageManager pageManager, IRavura ravura, TaskInfo task, PopupManager popupManager)
    : TaskModel(videoManager, pageManager, ravura, task)
{
    public override void OnTaskClicked() => TryOpenBattleResults();

    protected override async Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default)
    {
        // There is nothing newer than the last entry.
        if (takeNext == 0) return [];

        HashSet<long> seen = [];
        long? last = null;
        while (true)
        {
            var page = await VideoManager.GetUserVideoForTasks(last, Ravura.Profile!.GroupId, takeNext, takePrevious: 0, token);
            if (page is null) return null;
            if (Array.Find(page, video => video.TaskId == TaskId) is { } entry) return [entry];

            // For a video that was deleted meanwhile the server begins anew.
            if (page.Length < takeNext || !seen.Add(page[^1].Id)) return [];

            last = page[^1].Id;
        }
    }

    protected override BaseLevelItemArgs VideoToLevelPreviewArgs(Video video) =>
        new LevelPreviewItemArgs(video, _ => TryOpenBattleResults());

    private void TryOpenBattleResults()
    {
        if (Task!.BattleResultReadyAt is not { } readyAt) Log.Error("No battle result readiness time in task");
        else if (readyAt > Time.UtcNow) popupManager.ShowPopup(new WaitVotingResultPopupConfiguration());
        else if (!PageManager.IsChangingPage) PageManager.MoveNext(new VotingResultPageArgs(Task.Id, Task.Name));
    }
}
