using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Navigation.Args;

namespace UIManaging.Common;

/// <summary>Begins a video message. Its receivers are chosen at the end, where it can also become a post.</summary>
public sealed class CreateNewVideoMessageButton : ScenarioButton
{
    [Inject] private IUniverseManager _universeManager = null!;

    protected override void OnClick() => _universeManager.SelectUniverse(universe =>
    {
        Interactable = false;
        ScenarioManager.ExecuteVideoMessageCreation(universe, openChatOnComplete: null, PublishingType.VideoMessage);
    });
}
