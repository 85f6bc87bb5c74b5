/*
 * Passes character dressing on to dressingStage; all but ReleaseEditingAnimations return its task,
 * so a caller can await loading the animations, entering and leaving.
 */
namespace Modules.LevelManaging.Editing.LevelManagement;

// The characters lined up for dressing.
internal sealed partial class LevelManager
{
    public Task LoadAndKeepEditingAnimations() => dressingStage.LoadAndKeepAnimations();

    public void ReleaseEditingAnimations() => dressingStage.ReleaseAnimations();

    public Task SetupCharactersForEditing(CancellationToken token = default) => dressingStage.Enter(token);

    public Task StopCharacterEditingMode() => dressingStage.Leave();
}
