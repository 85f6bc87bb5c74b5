using Common;
using Models;
using Ravura.Models.ClientServer.Level;
using Ravura.Results;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>What a level was like when it was sent to become a draft, which can be found by that when the answer never came.</summary>
/// <param name="DraftId">0 when it was none before.</param>
/// <param name="TakeLengths">In milliseconds. Takes that were recorded at different times hardly ever agree in them.</param>
/// <param name="CopiedAt">What was edited later isn't in it.</param>
/// <param name="EndedAt">When it was no longer on its way. A younger draft is another video: all remixes of one are equally long.</param>
public sealed record SentDraft(long DraftId, int[] TakeLengths, DateTime CopiedAt, DateTime? EndedAt = null)
{
    /// <summary>The server's clock may be a little ahead.</summary>
    private static readonly TimeSpan TOLERANCE = TimeSpan.FromSeconds(10);

    public static SentDraft Of(Level level, DateTime copiedAt) => new(
        Math.Max(0, level.Id), [.. level.Event.OrderBy(take => take.LevelSequence).Select(take => take.Length)], copiedAt);

    public bool MayHaveBecome(LevelShortInfo draft) => draft.CreatedTime >= CopiedAt && !(draft.CreatedTime > EndedAt + TOLERANCE);
}

public static class DraftSearch
{
    /// <summary>The user may have made others since.</summary>
    private const int RECENT_DRAFTS = 10;

    /// <summary>For who has not heard whether a level was saved, and must not save it as a second draft.</summary>
    /// <returns>The draft's id, or the one that it had before when there is no new one.</returns>
    public static async Task<Result<long>> FindDraftOf(this ILevelRavura ravura, SentDraft sent, CancellationToken token = default)
    {
        var drafts = await ravura.GetLevelDrafts(RECENT_DRAFTS, skip: 0, token);
        if (!drafts.IsSuccess) return Fail(drafts);

        // The oldest one first: a later remix of the same video is equally long.
        foreach (var recent in drafts.Models.Where(sent.MayHaveBecome).Reverse())
        {
            var draft = await ravura.GetLevel(recent.Id, token);
            if (draft.FailedWith(Constants.ErrorMessage.ASSET_INACCESSIBLE_IDENTIFIER)) continue; // nobody can ever open it
            if (!draft.IsSuccess) return Fail(draft);

            var lengths = draft.Model.Level.Event.OrderBy(take => take.LevelSequence).Select(take => take.Length);
            if (lengths.SequenceEqual(sent.TakeLengths)) return Result<long>.Success(recent.Id);
        }

        return Result<long>.Success(sent.DraftId);

        static Result<long> Fail(Result answer) =>
            answer.IsRequestCanceled ? Result<long>.Cancelled() : Result<long>.Error(answer.ErrorMessage);
    }
}
