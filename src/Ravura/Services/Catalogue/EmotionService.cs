/*
 * Fetches emotions page by page, and for one emotion the assets that belong to it, with both paths
 * built on the same END_POINT and sent by the helpers of ServiceBase.
 */
using Ravura.Http;
using Ravura.Models.ClientServer;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer;

/// <summary>Emotions, and the animation and song that act one out.</summary>
public interface IEmotionService
{
    Task<ArrayResult<Emotion>> GetEmotionsAsync(int take, int skip, CancellationToken token = default);
    Task<Result<EmotionAssetsSetup>> GetEmotionAssetsSetupAsync(long emotionId, CancellationToken token = default);
}

public sealed class EmotionService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), IEmotionService
{
    private const string END_POINT = "emotion";

    /// <summary>
    /// Paging is by offset: take 10 and skip 20 ask for the third page of ten.
    /// </summary>
    public Task<ArrayResult<Emotion>> GetEmotionsAsync(int take, int skip, CancellationToken token = default) =>
        SendRequestForListModels<Emotion>(ConcatUrl(Host, $"{END_POINT}?&take={take}&skip={skip}"), token);

    /// <summary>
    /// Emotion 4 gives the path "emotion/4/assets".
    /// </summary>
    public Task<Result<EmotionAssetsSetup>> GetEmotionAssetsSetupAsync(long emotionId, CancellationToken token = default) =>
        SendRequestForSingleModel<EmotionAssetsSetup>(ConcatUrl(Host, $"{END_POINT}/{emotionId}/assets"), token);
}
