using Models;
using Ravura.Models.ClientServer.Level;
using Ravura.Results;

namespace Modules.LevelManaging.Editing.LevelManagement;

public static class DraftSearch
{
    /// <summary>For who has not heard whether a new level was saved, and must not save it as a second draft.</summary>
    /// <returns>The draft's id, or the level's own when there is no new one.</returns>
    public static async Task<Result<long>> FindDraftOf(this ILevelRavura ravura, Level level, DateTime sentAfter)
    {
        var search = await ravura.FindNewDraftOf(level, sentAfter, CancellationToken.None);
        if (search.IsRequestCanceled) return Result<long>.Cancelled();

        return search.IsSuccess ? Result<long>.Success(search.Model?.Id ?? level.Id) : Result<long>.Error(search.ErrorMessage);
    }

    /// <returns>Null when there is none.</returns>
    public static async Task<Result<LevelShortInfo?>> FindNewDraftOf(
        this ILevelRavura ravura, Level level, DateTime sentAfter, CancellationToken token)
    {
        var drafts = await ravura.GetLevelDrafts(take: 1, skip: 0, token);
        if (!drafts.IsSuccess) return Fail(drafts);
        if (drafts.Models is not [var newest] || newest.CreatedTime < sentAfter) return Result<LevelShortInfo?>.Success(null);

        var draft = await ravura.GetLevel(newest.Id, token);
        if (!draft.IsSuccess) return Fail(draft);

        // Takes that were recorded at different times hardly ever agree in their milliseconds.
        var isSame = draft.Model.Level.Event.OrderBy(take => take.LevelSequence).Select(take => take.Length)
            .SequenceEqual(level.Event.OrderBy(take => take.LevelSequence).Select(take => take.Length));
        return Result<LevelShortInfo?>.Success(isSame ? newest : null);

        static Result<LevelShortInfo?> Fail(Result answer) =>
            answer.IsRequestCanceled ? Result<LevelShortInfo?>.Cancelled() : Result<LevelShortInfo?>.Error(answer.ErrorMessage);
    }
}
