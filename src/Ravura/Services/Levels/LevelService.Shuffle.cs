/*
 * Asks the server for shuffled levels. Three of the methods get their result from a single
 * request, while GetShuffledLevelRemixAI starts a job, takes its id from the answer and polls with
 * it until the remix is ready, the caller cancels or the polls run out.
 */
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Level.Shuffle;
using Ravura.Results;

namespace Ravura.ClientServer.Level;

/// <summary>Levels and events that the server arranges anew.</summary>
internal sealed partial class LevelService
{
    /// <summary>
    /// Limits the number of requests, not the time: the longest wait is 31 times what one answer
    /// takes.
    /// </summary>
    private const int MAX_POLLS = 31;

    public Task<Result<LevelFullData>> GetShuffledLevel(long levelId, CancellationToken token = default) =>
        SendRequestForSingleModel<LevelFullData>(UrlOf($"remix/{levelId}/shuffle"), token);

    public Task<Result<LevelShuffleResult>> GetShuffledLevel(LevelShuffleInput levelData, CancellationToken token = default) =>
        SendRequestForSingleModel<LevelShuffleResult>(UrlOf("shuffle"), token, body: levelData);

    public Task<Result<LevelShuffleResult>> GetShuffledLevelAI(LevelShuffleInputAI levelData, CancellationToken token = default) =>
        SendRequestForSingleModel<LevelShuffleResult>(UrlOf("shuffle/level/ai"), token, body: levelData);

    public async Task<Result<ShuffleMLResult>> GetShuffledLevelRemixAI(MlRemixRequest model, CancellationToken token = default)
    {
        var start = await SendPostRequest<ShuffledMlResponse>(UrlOf("shuffle/ai"), model);
        if (start.IsError) return Result<ShuffleMLResult>.Error(start.ErrorMessage);

        // No pause in between: the server holds each answer back until it knows more.
        for (var poll = 0; poll < MAX_POLLS; poll++)
        {
            // The token is not passed to the requests, so a cancellation takes effect only between
            // polls and comes back as a result, not as an exception.
            if (token.IsCancellationRequested) return Result<ShuffleMLResult>.Cancelled();

            // A poll that fails or finds the remix unfinished just uses up one of the turns, so a
            // brief error does not end the wait.
            var remix = await SendPostRequest<ShuffleMLResult>(UrlOf($"shuffle/ai/poll-status/{start.Model.RemixRequestId}"));
            if (remix is { IsSuccess: true, Model.IsReady: true }) return remix;
        }
        return Result<ShuffleMLResult>.Error("Time out");
    }

    private sealed record ShuffledMlResponse(string RemixRequestId);
}
