using Models;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>For all that runs only while a level is being made.</summary>
public static class LevelEditorExtensions
{
    /// <exception cref="InvalidOperationException">No event has been set yet.</exception>
    public static Event GetRequiredTargetEvent(this ILevelEditor levelEditor) =>
        levelEditor.TargetEvent ?? throw new InvalidOperationException("There is no event to work on yet.");

    /// <exception cref="InvalidOperationException">No editing page has set a level yet.</exception>
    public static Level GetRequiredLevel(this ILevelEditor levelEditor) => Require(levelEditor.CurrentLevel);

    /// <inheritdoc cref="GetRequiredLevel(ILevelEditor)"/>
    public static Level GetRequiredLevel(this IContext context) => Require(context.CurrentLevel);

    private static Level Require(Level? level) => level ?? throw new InvalidOperationException("There is no level to work on yet.");
}
