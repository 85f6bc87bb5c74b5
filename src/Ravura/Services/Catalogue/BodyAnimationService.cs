/*
 * Fetches body animations from the backend, as lists or one by its id. The overloads with separate
 * parameters pack them into a BodyAnimationFilterModel and call the overload that takes a model;
 * that one builds the address from the common end point and leaves the request to the inherited
 * send methods. The outcome comes back as an ArrayResult or a Result, so callers check its state
 * before they use the models.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

/// <summary>Which body animations are asked for.</summary>
public class BodyAnimationFilterModel
{
    /// <summary>
    /// Not nullable, so it is 0 in a model where nobody sets it, while the optional filters are
    /// null.
    /// </summary>
    public long RaceId { get; set; }
    public long? BodyAnimationCategoryId { get; set; }
    public long[]? MovementTypeIds { get; set; }
    public string? Name { get; set; }
    public long? TaskId { get; set; }
    /// <summary>
    /// No overload with separate parameters sets this; to filter by tags, build the model yourself.
    /// </summary>
    public long[]? TagIds { get; set; }
    public long? EmotionId { get; set; }
    /// <summary>
    /// The overloads with separate parameters fill this in. Whoever builds the model himself has to
    /// set it, or it stays null.
    /// </summary>
    public string? EngineVersion { get; set; }
    public long? Target { get; set; }
    public int TakePrevious { get; set; }
    /// <summary>
    /// The 20 counts only for a model built by hand; the overloads with separate parameters
    /// overwrite it with their takeNext.
    /// </summary>
    public int TakeNext { get; set; } = 20;
    public int? CharacterCount { get; set; }
    /// <summary>
    /// Can be set only through the model, too. GetBodyAnimationGroupAsync doesn't use it, but puts
    /// its id into the address.
    /// </summary>
    public long? BodyAnimationGroupId { get; set; }
}

public interface IBodyAnimationService
{
    Task<ArrayResult<BodyAnimationInfo>> GetBodyAnimationListAsync(
        long? target, int takeNext, int takePrevious, long raceId, string? filter = null, long? categoryId = null, long? taskId = null,
        int? characterCount = null, long? emotionId = null, long[]? movementTypeIds = null, CancellationToken token = default);
    Task<ArrayResult<BodyAnimationInfo>> GetBodyAnimationListAsync(BodyAnimationFilterModel filterModel, CancellationToken token = default);

    /// <summary>Those that suit a movement and a number of characters.</summary>
    Task<ArrayResult<BodyAnimationInfo>> GetRecommendedBodyAnimationListAsync(
        long? target, int takeNext, int takePrevious, long movementTypeId, int characterCount, long raceId, string? filter = null,
        long? taskId = null, CancellationToken token = default);
    Task<ArrayResult<BodyAnimationInfo>> GetRecommendedBodyAnimationListAsync(
        BodyAnimationFilterModel filterModel, CancellationToken token = default);

    Task<ArrayResult<BodyAnimationInfo>> GetMyBodyAnimationListAsync(
        long? target, int takeNext, int takePrevious, CancellationToken token = default);
    Task<ArrayResult<BodyAnimationInfo>> GetBodyAnimationGroupAsync(long id, CancellationToken token = default);
    Task<ArrayResult<BodyAnimationInfo>> GetBodyAnimationByIdsAsync(long[] ids, CancellationToken token = default);
    Task<Result<BodyAnimationInfo>> GetBodyAnimationAsync(long id, CancellationToken token = default);
}

public sealed class BodyAnimationService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : AssetServiceBase(host, requestHelper, serializer), IBodyAnimationService
{
    private const string END_POINT = "BodyAnimation";

    /// <summary>
    /// Only repacks its arguments: filter becomes Name, and filters left out go on as null. A new
    /// parameter has to be copied into the model here, or it is lost on the way.
    /// </summary>
    public Task<ArrayResult<BodyAnimationInfo>> GetBodyAnimationListAsync(
        long? target, int takeNext, int takePrevious, long raceId, string? filter = null, long? categoryId = null, long? taskId = null,
        int? characterCount = null, long? emotionId = null, long[]? movementTypeIds = null, CancellationToken token = default) =>
        GetBodyAnimationListAsync(new BodyAnimationFilterModel
        {
            Target = target,
            TakeNext = takeNext,
            TakePrevious = takePrevious,
            RaceId = raceId,
            Name = filter,
            BodyAnimationCategoryId = categoryId,
            TaskId = taskId,
            CharacterCount = characterCount,
            EmotionId = emotionId,
            MovementTypeIds = movementTypeIds,
            EngineVersion = EngineConstants.EngineVersion,
        }, token);

    /// <summary>
    /// Goes to the bare end point and passes the model on as it is, without filling gaps such as a
    /// missing EngineVersion.
    /// </summary>
    public Task<ArrayResult<BodyAnimationInfo>> GetBodyAnimationListAsync(
        BodyAnimationFilterModel filterModel, CancellationToken token = default) =>
        SendRequestForListModels<BodyAnimationInfo>(BuildUrl(END_POINT), token, filterModel);

    /// <summary>
    /// Movement and number of characters are required here. The one movement id is wrapped into an
    /// array, as the model takes several: 7 becomes [7]. Category and emotion have no parameter and
    /// stay null; to set them, use the overload with the model.
    /// </summary>
    public Task<ArrayResult<BodyAnimationInfo>> GetRecommendedBodyAnimationListAsync(
        long? target, int takeNext, int takePrevious, long movementTypeId, int characterCount, long raceId, string? filter = null,
        long? taskId = null, CancellationToken token = default) =>
        GetRecommendedBodyAnimationListAsync(new BodyAnimationFilterModel
        {
            Target = target,
            TakeNext = takeNext,
            TakePrevious = takePrevious,
            RaceId = raceId,
            Name = filter,
            TaskId = taskId,
            CharacterCount = characterCount,
            MovementTypeIds = [movementTypeId],
            EngineVersion = EngineConstants.EngineVersion,
        }, token);

    public Task<ArrayResult<BodyAnimationInfo>> GetRecommendedBodyAnimationListAsync(
        BodyAnimationFilterModel filterModel, CancellationToken token = default) =>
        SendRequestForListModels<BodyAnimationInfo>(BuildUrl($"{END_POINT}/recommended"), token, filterModel);

    /// <summary>
    /// Passes only the three paging values, without the race or the engine version.
    /// </summary>
    public Task<ArrayResult<BodyAnimationInfo>> GetMyBodyAnimationListAsync(
        long? target, int takeNext, int takePrevious, CancellationToken token = default) =>
        SendRequestForListModels<BodyAnimationInfo>(
            BuildUrl($"{END_POINT}/my"), token, new { Target = target, TakeNext = takeNext, TakePrevious = takePrevious });

    /// <summary>
    /// The id goes into the path and no paging values are passed, so a caller can't ask for just a
    /// part of the group.
    /// </summary>
    public Task<ArrayResult<BodyAnimationInfo>> GetBodyAnimationGroupAsync(long id, CancellationToken token = default) =>
        SendRequestForListModels<BodyAnimationInfo>(BuildUrl($"{END_POINT}/group/{id}"), token);

    /// <summary>
    /// The bare array takes the place of the filter model; an empty one is passed on as well.
    /// </summary>
    public Task<ArrayResult<BodyAnimationInfo>> GetBodyAnimationByIdsAsync(long[] ids, CancellationToken token = default) =>
        SendRequestForListModels<BodyAnimationInfo>(BuildUrl($"{END_POINT}/by-ids"), token, ids);

    /// <summary>
    /// Gives a Result with one model instead of an ArrayResult; an id of 42 leads to the path
    /// BodyAnimation/42.
    /// </summary>
    public Task<Result<BodyAnimationInfo>> GetBodyAnimationAsync(long id, CancellationToken token = default) =>
        SendRequestForSingleModel<BodyAnimationInfo>(BuildUrl($"{END_POINT}/{id}"), token);
}
