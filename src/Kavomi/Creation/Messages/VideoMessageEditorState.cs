using Models;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;

namespace Modules.UserScenarios.Implementation.LevelCreation.States;

public sealed class VideoMessageEditorState(PageManager pageManager, UnfinishedVideos unfinishedVideos) : LevelFlowState
{
    private VideoMessagePageArgs? _lastVisit;

    public ITransition? MoveBack { get; set; }
    public ITransition? MoveNext { get; set; }
    public ITransition? ExitToLevelCreation { get; set; }
    public ITransition? NonLevelVideoUploading { get; set; }

    public override ScenarioState Type => ScenarioState.VideoMessageEditor;

    public override ITransition[] Transitions => Filled(MoveBack, MoveNext, ExitToLevelCreation, NonLevelVideoUploading);

    public override void Run() => pageManager.MoveNext(_lastVisit = new VideoMessagePageArgs
    {
        Level = Context.LevelData!,
        Original = _lastVisit?.Original,
        CancelLoadingAction = () => Follow(MoveBack),
        OnMoveBackRequested = () => GiveUp(MoveBack),
        OnMoveNext = OnMoveNext,
        OnLevelCreationRequested = () => GiveUp(ExitToLevelCreation),
        OnNonLevelVideoUploadRequested = OnNonLevelVideoUploadRequested,
    });

    private void OnMoveNext(Level level)
    {
        Context.LevelData = level;
        unfinishedVideos.KeepMessage(level);
        Follow(MoveNext);
    }

    private void GiveUp(ITransition? way)
    {
        unfinishedVideos.ForgetMessage(Context.LevelData!.Id);
        Follow(way);
    }

    private void OnNonLevelVideoUploadRequested(NonLeveVideoData video)
    {
        Context.PublishContext.NonLevelVideoData = video;
        Follow(NonLevelVideoUploading);
    }
}
