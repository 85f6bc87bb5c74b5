using Extensions;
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

    /// <summary>Whether the scene has all that was chosen. Until a film has its first picture, what was there before it is seen.</summary>
    public static bool ShowsChoices(this ILevelManager levelManager) =>
        !levelManager.IsChangingAsset && levelManager.GetTargetEventSetLocationAsset() is not { IsVideoSeeking: true };

    /// <summary>For what has to show all that was chosen, such as a picture. Also ends when the token is cancelled.</summary>
    /// <param name="preparation">Of a choice that begins to change the scene only later.</param>
    /// <returns>False as soon as a choice has failed. The user is told of that elsewhere, and may want something else.</returns>
    public static async Task<bool> WaitForChoices(this ILevelManager levelManager, CancellationToken token, Task? preparation = null)
    {
        var hasAssetFailed = false;
        levelManager.AssetUpdateFailed += OnFailed;
        while (!HasFailed() && !token.IsCancellationRequested && !IsThere()) await Task.Yield();
        levelManager.AssetUpdateFailed -= OnFailed;
        return !HasFailed();

        bool HasFailed() => hasAssetFailed || preparation is { IsFaulted: true };

        bool IsThere() => preparation is not { IsCompleted: false } && levelManager.ShowsChoices();

        void OnFailed(DbModelType type) => hasAssetFailed = true;
    }

    private static Level Require(Level? level) => level ?? throw new InvalidOperationException("There is no level to work on yet.");
}
