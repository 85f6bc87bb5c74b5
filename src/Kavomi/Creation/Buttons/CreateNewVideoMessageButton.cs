using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Navigation.Args;

namespace UIManaging.Common;

/// <summary>Begins a video message that is posted like a video. It takes no second tap until its page is shown again.</summary>
public sealed class CreateNewVideoMessageButton : ButtonBase
{
    [Inject] private IUniverseManager _universeManager = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Interactable = true;
    }

    protected override void OnClick() => _universeManager.SelectUniverse(universe =>
    {
        _scenarioManager.ExecuteVideoMessageCreation(universe, openChatOnComplete: null, PublishingType.Post);
        Interactable = false;
    });
}
