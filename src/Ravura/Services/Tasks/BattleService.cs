/*
 * Reads the video pairs of a voting task, sends the user's votes, and reads the results and
 * whether the reward has been claimed. Videos in the answers are swapped for the shared objects of
 * KnownVideos, so that a battle shows the same counts and hearts as other lists that use them. For
 * this the moment has to be read from KnownVideos before the request and handed over with the
 * answer.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Battles;
using Ravura.Modules.Serialization;
using Ravura.Results;
using Ravura.VideoServer;

namespace Ravura.ClientServer.Battles;

/// <summary>Pairs of videos of a voting task, between which other users decide.</summary>
public interface IBattleService
{
    Task<ArrayResult<Battle>> GetVotingBattlePairs(long taskId, CancellationToken token = default);
    Task<Result> Vote(long taskId, ICollection<BattleVoteModel> models);
    Task<ArrayResult<BattleResult>> GetVotingBattleResult(long taskId, CancellationToken token = default);
    Task<ClaimedStatusResult> GetBattleRewardStatus(long taskId, CancellationToken token = default);
}

public sealed class BattleService(string host, IRequestHelper requestHelper, ISerializer serializer, KnownVideos known)
    : ServiceBase(host, requestHelper, serializer), IBattleService
{
    private const string END_POINT = "battle";

    public async Task<ArrayResult<Battle>> GetVotingBattlePairs(long taskId, CancellationToken token = default)
    {
        // Read only after the answer, this moment could lie behind a change that the server took
        // meanwhile, and Update would overwrite the user's newer heart or access with older facts.
        var askedAt = known.Now;
        var answer = await SendRequestForListModels<Battle>(BuildUrl(taskId), token);
        // Without Models the loop has nothing to do, and the answer goes back as it came.
        foreach (var entry in answer.Models?.SelectMany(battle => battle.Videos) ?? []) entry.Video = known.Update(entry.Video, askedAt);
        return answer;
    }

    public Task<Result> Vote(long taskId, ICollection<BattleVoteModel> models) => SendPostRequest(BuildUrl(taskId, "/vote"), models);

    public async Task<ArrayResult<BattleResult>> GetVotingBattleResult(long taskId, CancellationToken token = default)
    {
        var askedAt = known.Now;
        var answer = await SendRequestForListModels<BattleResult>(BuildUrl(taskId, "/result"), token);
        // Update reads the video's id, so an entry without a video has to bypass it.
        foreach (var entry in answer.Models ?? []) entry.Video = entry.Video is null ? null : known.Update(entry.Video, askedAt);
        return answer;
    }

    public async Task<ClaimedStatusResult> GetBattleRewardStatus(long taskId, CancellationToken token = default)
    {
        var response = await SendAsync(HttpMethod.Get, BuildUrl(taskId, "/reward/claimed"), token: token);
        // Asked before the response is looked at, so a canceled token gives Cancelled even if an
        // answer or an error has arrived.
        if (token.IsCancellationRequested) return ClaimedStatusResult.Cancelled();

        return response.IsSuccess
            ? ClaimedStatusResult.Success(DeserializeJson<bool>(response.DataAsText))
            : ClaimedStatusResult.Error(response.DataAsText, response.StatusCode);
    }

    /// <summary>
    /// Task 42 with "/vote" gives battle/42/vote; the empty path gives battle/42, which lists the
    /// pairs.
    /// </summary>
    private string BuildUrl(long taskId, string path = "") => ConcatUrl(Host, $"{END_POINT}/{taskId}{path}");
}
