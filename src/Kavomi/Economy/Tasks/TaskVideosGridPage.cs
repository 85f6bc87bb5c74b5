/*
 * Reads a task by its id and shows its videos in a grid. Each display and each retry goes through
 * SetupUI, which switches between the loading, content and failed states and gives the grid a new
 * TaskModel as its loader. Hiding the page lets go of that loader.
 */
using Extensions;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;

namespace UIManaging.Pages.Tasks;

/// <summary>A task with all videos that were made for it.</summary>
public sealed class TaskVideosGridPage : GenericPage<TaskVideosGridPageArgs>
{
    [Expected] private TaskVideosGrid _videosGrid = null!;
    [Expected] private ContentStates _states = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private VideoManager _videoManager = null!;

    private readonly LatestAttempt _load = new();
    private TaskModel? _videoListLoader;

    public override PageId Id => PageId.TaskVideoGrid;

    public void GoBack() => Manager.MoveBack();

    protected override void OnCreated() => _states.RetryRequested += SetupUI;

    protected override void OnDisabled() => _load.Cancel();

    protected override void OnDisplayStart(TaskVideosGridPageArgs args)
    {
        base.OnDisplayStart(args);
        SetupUI();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _videosGrid.CleanUp();
        // Null if the page hides before the task was read, or after the read failed.
        _videoListLoader?.Reset();
        _videoListLoader = null;
        base.OnHidingBegin(onComplete);
    }

    private async void SetupUI()
    {
        var token = _load.Begin();
        _states.Show(ContentState.Loading);
        var result = await _ravura.GetTaskFullInfoAsync(OpenPageArgs.TaskId, token);
        // The page may have been disabled during the read; an outdated answer must not touch the
        // states or fill the grid.
        if (token.IsCancellationRequested) return;

        // Set before the return below, so that a failure ends the loading state and the user can
        // ask for a retry.
        _states.Show(result.IsSuccess ? ContentState.Content : ContentState.Failed);
        if (result.ModelOrNull($"Failed to get task {OpenPageArgs.TaskId}: ") is not { } task) return;

        _videoListLoader = new TaskModel(_videoManager, Manager, _ravura, task);
        _videosGrid.Initialize(_videoListLoader);
    }
}
