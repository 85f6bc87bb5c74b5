using Models;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.PublishPage;

namespace Modules.UserScenarios.Implementation.LevelCreation.States;

public sealed class VideoMessageEditorState(
    PageManager pageManager, UnsentVideoMessages messages, UnfinishedVideos unfinishedVideos, DraftChoices draftChoices) : LevelFlowState
{
    private VideoMessagePageArgs? _lastVisit;

    /// <summary>Under which the device keeps the message; saving it changes its id. None once it is given up.</summary>
    private long? _keptId;

    public ITransition? MoveBack { get; set; }
    public ITransition? MoveNext { get; set; }
    public ITransition? ExitToLevelCreation { get; set; }
    public ITransition? NonLevelVideoUploading { get; set; }

    public override ScenarioState Type => ScenarioState.VideoMessageEditor;

    public override ITransition[] Transitions => Filled(MoveBack, MoveNext, ExitToLevelCreation, NonLevelVideoUploading);

    public override void Run()
    {
        unfinishedVideos.Forget(); // a video that was given up for the message, but not before this editor opens
        _keptId = Context.LevelData!.Id;
        draftChoices.Begin(Context.LevelData, Context.PublishContext.VideoPublishSettings);
        pageManager.MoveNext(_lastVisit = new VideoMessagePageArgs
        {
            Level = Context.LevelData,
            Original = _lastVisit?.Original,
            IsKept = messages.Holds(Context.LevelData.Id),
            OnChanged = Keep,
            CancelLoadingAction = StopWaiting,
            OnMoveBackRequested = () => GiveUp(MoveBack),
            OnMoveNext = OnMoveNext,
            OnLevelCreationRequested = () => GiveUp(ExitToLevelCreation),
            OnNonLevelVideoUploadRequested = OnNonLevelVideoUploadRequested,
        });
    }

    /// <summary>He will be asked whether he wants to go on with it.</summary>
    private void StopWaiting()
    {
        if (_keptId is { } id) messages.Leave(id);
        Follow(MoveBack);
    }

    private void OnMoveNext(Level level)
    {
        Context.LevelData = level;
        Keep(level);
        Follow(MoveNext);
    }

    /// <summary>A full disk must not stop the editing.</summary>
    private void Keep(Level level) => Guarded.Run(() =>
    {
        if (_keptId is not { } formerId) return;

        messages.Keep(level, formerId);
        _keptId = level.Id;
    });

    private void GiveUp(ITransition? way)
    {
        if (_keptId is { } id) messages.Forget(id);
        _keptId = null;
        Follow(way);
    }

    private void OnNonLevelVideoUploadRequested(NonLeveVideoData video)
    {
        Context.PublishContext.NonLevelVideoData = video;
        Follow(NonLevelVideoUploading);
    }
}
