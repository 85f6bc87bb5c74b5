using Models;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>The level being edited, for services that the level manager itself depends on.</summary>
public interface IContext
{
    /// <summary>Null until an editing page has set one.</summary>
    Level? CurrentLevel { get; }
}

public interface IContextControl : IContext
{
    void SetCurrentLevel(Level level);
}

public sealed class Context : IContextControl
{
    public Level? CurrentLevel { get; private set; }

    public void SetCurrentLevel(Level level) => CurrentLevel = level;
}
