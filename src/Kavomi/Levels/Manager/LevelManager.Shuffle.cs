/*
 * Runs and cancels shuffles through shuffler; the plain and the AI variant share one Run and
 * differ only in the prompt.
 */
namespace Modules.LevelManaging.Editing.LevelManagement;

// Another place and other moves by chance.
internal sealed partial class LevelManager
{
    public event Action? ShufflingBegun;
    public event Action? ShufflingDone;
    public event Action? ShufflingFailed;

    public bool IsShuffling => shuffler.IsShuffling;

    public void Shuffle(ShuffleModel shuffleModel, Action? callback = null) => shuffler.Run(shuffleModel, prompt: null, callback);

    public void CancelShuffling() => shuffler.Cancel();

    public void ShuffleAI(ShuffleModel shuffleModel, Action? callback = null)
    {
        // The model must be an AIShuffleModel, or the cast throws. An empty prompt becomes null,
        // which is what Shuffle passes.
        var prompt = ((AIShuffleModel)shuffleModel).Prompt;
        shuffler.Run(shuffleModel, string.IsNullOrEmpty(prompt) ? null : prompt, callback);
    }
}
