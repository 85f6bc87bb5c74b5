namespace Modules.LevelManaging.Editing.LevelManagement;

// Another place and other moves by chance.
internal sealed partial class LevelManager
{
    public event Action? ShufflingBegun { add => shuffler.Begun += value; remove => shuffler.Begun -= value; }

    public event Action? ShufflingDone { add => shuffler.Done += value; remove => shuffler.Done -= value; }

    public event Action? ShufflingFailed { add => shuffler.Failed += value; remove => shuffler.Failed -= value; }

    public bool IsShuffling => shuffler.IsShuffling;

    public void Shuffle(ShuffleModel shuffleModel, Action? callback = null) => shuffler.Run(shuffleModel, prompt: null, callback);

    public void CancelShuffling() => shuffler.Cancel();

    public void ShuffleAI(ShuffleModel shuffleModel, Action? callback = null)
    {
        var prompt = ((AIShuffleModel)shuffleModel).Prompt;
        shuffler.Run(shuffleModel, string.IsNullOrEmpty(prompt) ? null : prompt, callback);
    }
}
