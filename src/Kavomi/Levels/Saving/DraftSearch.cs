using Models;

namespace Modules.LevelManaging.Editing.LevelManagement;

public static class DraftSearch
{
    /// <summary>For who has not heard whether a new level was saved, and must not save it as a second draft.</summary>
    /// <returns>The draft's id, or the level's own when there is no new one. Null when the server cannot be asked.</returns>
    public static async Task<long?> FindDraftOf(this ILevelRavura ravura, Level level, DateTime sentAfter, CancellationToken token = default)
    {
        var drafts = await ravura.GetLevelDrafts(take: 1, skip: 0, token);
        if (!drafts.IsSuccess) return null;
        if (drafts.Models is not [var newest] || newest.CreatedTime < sentAfter) return level.Id;

        var draft = await ravura.GetLevel(newest.Id, token);
        if (!draft.IsSuccess) return null;

        // Takes that were recorded at different times hardly ever agree in their milliseconds.
        var isSame = draft.Model.Level.Event.OrderBy(take => take.LevelSequence).Select(take => take.Length)
            .SequenceEqual(level.Event.OrderBy(take => take.LevelSequence).Select(take => take.Length));
        return isSame ? newest.Id : level.Id;
    }
}
