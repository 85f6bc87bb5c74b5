/*
 * Registers the flow controller, the progress and tracker of both guided steps, the music player,
 * the two tap signals and the analytics emitters with the container. The check list for the stage
 * is written out in code, while the one for dressing up is made from the configured infos.
 */
namespace UIManaging.Pages.LevelEditor;

/// <summary>The services of the guided steps. A step's progress and its tracker share one check list.</summary>
public sealed class EditingFlowInstaller : Installer
{
    [Expected] private EditingStepsFlowController _editingStepsFlowController = null!;
    [Expected] private List<WardrobeStepInfo> _wardrobeStepInfos = [];

    public override void InstallBindings()
    {
        // Optional items are left out of the count, so StepsCount is 1 here. As SetLocation starts
        // completed, the list counts as completed from the beginning, 1 of 1, before the user has
        // picked a sound.
        List<SelectAssetProgressStep> templateSetupSteps =
        [
            new(AssetSelectionProgressStepType.SetLocation, isCompleted: true),
            new(AssetSelectionProgressStepType.Sound, isCompleted: false) { IsOptional = true },
        ];
        // The items are created once and handed to both services below. With separate items, a
        // Complete from the tracker would not reach DressUpStepProgress, and its count would stand
        // still.
        var dressUpSteps = _wardrobeStepInfos.ConvertAll(info => new SelectWardrobeProgressStep(info.WardrobeCategory, info.IsOptional));

        Container.BindInstance(_editingStepsFlowController);
        Container.Bind<TemplateSetupStepProgress>().WithArguments(templateSetupSteps);
        Container.Bind<TemplateSetupProgressTracker>().WithArguments(templateSetupSteps);
        Container.Bind<DressUpStepProgress>().WithArguments(dressUpSteps);
        Container.Bind<DressUpStepProgressTracker>().WithArguments(dressUpSteps);
        Container.Bind<BackgroundMusicPlayer>();

        Container.Signals.Declare<AssetSelectionButtonClickedSignal>();
        Container.Signals.Declare<WardrobeSelectionButtonClickedSignal>();
        Container.Bind<TemplateSetupStepAmplitudeEventSignalEmitter>();
        Container.Bind<DressUpStepAmplitudeEventSignalEmitter>();
        Container.Bind<EditingFlowPageChangedAmplitudeEventSignalEmitter>();
    }
}

/// <summary>One item of the check list for dressing up.</summary>
public sealed class WardrobeStepInfo
{
    [Expected] public WardrobeSelectionCategoryData WardrobeCategory { get; set; } = null!;

    /// <summary>The user may go on without it.</summary>
    [Optional] public bool IsOptional { get; set; }
}
