/*
 * Passes level requests to the server client and turns the answers into results that the editor
 * can use. Answers with one full level go through Convert, which sorts out cancelled and failed
 * requests, maps the level, enlarges old caption sizes and lists clips with lost sound. The level
 * for video messages is also kept in memory: the startup hook fetches it ahead, and later calls
 * get clones of it.
 */
using Common.ModelsMapping;
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Results;

namespace Common.RavuraAdapter;

public class LevelService(ILevelRavura levels, IMapper mapper) : ILevelService, IStartupPrefetch
{
    // The captions of older levels have their sizes in whole units.
    private const int SMALLEST_FONT_SIZE_IN_THOUSANDTHS = 1000;

    /// <summary>
    /// Null until a request for it has succeeded, so a failed one is tried again by the next call.
    /// It is handed out only as a clone.
    /// </summary>
    private Level? _cachedLevelForVideoMessage;

    public async Task<LevelResult> GetLevelAsync(long id, CancellationToken token = default) =>
        Convert(await levels.GetLevel(id, token));

    /// <summary>When it fails, whoever needs the level asks again and hears of it.</summary>
    public void FetchLevelForVideoMessage() => _ = GetLevelForVideoMessageAsync();

    public async Task<LevelResult> GetLevelForVideoMessageAsync(CancellationToken token = default)
    {
        if (_cachedLevelForVideoMessage is { } cached)
            return new LevelResult { IsSuccess = true, Level = await cached.CloneAsync() };

        var result = Convert(await levels.GetLevelTemplateForVideoMessage(token));
        // A copy, since whoever gets the level replaces its files and ids.
        if (result.Level is { } level) _cachedLevelForVideoMessage = await level.CloneAsync();
        return result;
    }

    public async Task<LevelResult> GetShuffledLevelAsync(long id, CancellationToken token = default) =>
        Convert(await levels.GetShuffledLevel(id, token));

    public async Task<LevelsResult> GetLevelDraftsAsync(int take, int skip, CancellationToken token = default)
    {
        var result = await levels.GetLevelDrafts(take, skip, token);
        // Asked before the error, so a cancelled request is reported as cancelled and carries no
        // message.
        if (result.IsRequestCanceled) return new LevelsResult { IsCancelled = true };
        if (result.IsError) return new LevelsResult { ErrorMessage = result.ErrorMessage };

        return new LevelsResult { IsSuccess = true, Levels = [.. result.Models.Select(mapper.Map)] };
    }

    public async Task<LevelResult> SaveLevelAsync(Level level)
    {
        var result = Convert(await levels.SaveLevel(mapper.Map(level), level.DraftKey));
        // The mapper does not set the draft key, so it is carried over from the level that was
        // saved. After a failed save there is no level and nothing is assigned.
        result.Level?.DraftKey = level.DraftKey;
        return result;
    }

    /// <summary>What was deleted on another device, or when only the answer got lost, is gone as the user wished.</summary>
    public async Task<Result> DeleteLevelAsync(long levelId, string? draftKey = null)
    {
        var result = await levels.DeleteLevel(levelId, draftKey);
        return result.IsGone ? new SuccessResult() : result;
    }

    void IStartupPrefetch.OnCriticalDataLoaded() => FetchLevelForVideoMessage();

    private static void EnlargeCaptions(Level level)
    {
        foreach (var caption in level.Event.SelectMany(ev => ev.Caption))
        {
            // A size of 24 becomes 24000, while 1000 and more stay as they are, so sizes already
            // in thousandths are not enlarged again.
            if (caption.FontSize < SMALLEST_FONT_SIZE_IN_THOUSANDTHS) caption.FontSize *= 1000;
        }
    }

    private LevelResult Convert(Result<LevelFullData> result)
    {
        if (result.IsRequestCanceled) return new LevelResult { IsCancelled = true };
        if (result.IsError) return new LevelResult { ErrorMessage = result.ErrorMessage, IsLost = result.IsLost };

        var level = mapper.Map(result.Model);
        EnlargeCaptions(level);
        // Read from the server's form, because the mapped event has no music controller in either
        // case. If the clips 3 and 1 have lost their sound, this gives 1, 3.
        int[] silent = [.. result.Model.Level.Event.Where(LevelFullDataToLevelMapper.HasLostSound).Select(ev => ev.LevelSequence).Order()];
        return new LevelResult { IsSuccess = true, Level = level, ClipsWithLostSound = silent };
    }
}
