using Ravura.Models.ClientServer.Level.Shuffle;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>What a shuffle may change.</summary>
public class ShuffleModel(ShuffleAssets assets)
{
    public ShuffleAssets Assets => assets;
}

/// <summary>A shuffle that follows the user's words.</summary>
public sealed class AIShuffleModel(ShuffleAssets assets, string? prompt) : ShuffleModel(assets)
{
    public string? Prompt => prompt;
}
