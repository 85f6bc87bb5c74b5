namespace Modules.LevelManaging.Editing;

/// <summary>Ticks for all of playback. Tickables are made at the start, and playback is not needed until a level is opened.</summary>
public sealed class PlaybackTicker : ITickable
{
    public event Action? Ticked;

    public void Tick() => Ticked?.Invoke();
}
