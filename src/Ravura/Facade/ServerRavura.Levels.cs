/*
 * Forwards requests for levels, their shuffled variants and their event files to one level
 * service. Each method hands _levelService and a lambda to Ask, which supplies the service to the
 * lambda and returns its result. BuildLevelServices creates that service from the current request
 * helper, so it has to run again whenever the helper is replaced.
 */
using Ravura.Authorization;
using Ravura.ClientServer.Level;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Level.Shuffle;
using Ravura.Results;

namespace Ravura;

/// <summary>Levels and their events.</summary>
public sealed partial class ServerRavura
{
    /// <summary>
    /// Set by BuildLevelServices and nullable until then, which is why the methods pass it to Ask
    /// instead of calling it directly.
    /// </summary>
    private ILevelService? _levelService;

    /// <summary>
    /// The token goes to the service call and to Ask. Leaving it off Ask still compiles, so check
    /// both when adding a read. Take comes before skip, and both are ints, so a swap goes unnoticed
    /// too.
    /// </summary>
    public Task<ArrayResult<LevelShortInfo>> GetLevelDrafts(int take, int skip, CancellationToken token = default) =>
        Ask(_levelService, service => service.GetLevelDrafts(take, skip, token), token);

    public Task<Result<LevelShortInfo>> GetLevelThumbnailInfo(long levelId, CancellationToken token = default) =>
        Ask(_levelService, service => service.GetLevelThumbnailInfo(levelId, token), token);

    public Task<Result<LevelFullData>> GetLevel(long levelId, CancellationToken token = default) =>
        Ask(_levelService, service => service.GetLevel(levelId, token), token);

    public Task<Result<LevelFullData>> GetLevelTemplateForVideoMessage(CancellationToken token = default) =>
        Ask(_levelService, service => service.GetLevelTemplateForVideoMessage(token), token);

    public Task<Result<LevelFullData>> GetShuffledLevel(long levelId, CancellationToken token = default) =>
        Ask(_levelService, service => service.GetShuffledLevel(levelId, token), token);

    public Task<Result<ShuffleMLResult>> GetShuffledLevelRemixAI(MlRemixRequest model, CancellationToken token = default) =>
        Ask(_levelService, service => service.GetShuffledLevelRemixAI(model, token), token);

    /// <summary>
    /// Shares its name with the overload for a level id; the argument type decides. This one sends
    /// the level data itself and returns a LevelShuffleResult instead of LevelFullData.
    /// </summary>
    public Task<Result<LevelShuffleResult>> GetShuffledLevel(LevelShuffleInput levelData, CancellationToken token = default) =>
        Ask(_levelService, service => service.GetShuffledLevel(levelData, token), token);

    public Task<Result<LevelShuffleResult>> GetShuffledLevelAI(LevelShuffleInputAI levelData, CancellationToken token = default) =>
        Ask(_levelService, service => service.GetShuffledLevelAI(levelData, token), token);

    /// <summary>
    /// Takes no cancellation token, like the other methods here that change something, so a caller
    /// cannot withdraw a save halfway.
    /// </summary>
    public Task<Result<LevelFullData>> SaveLevel(LevelFullInfo level, string? draftKey = null) =>
        Ask(_levelService, service => service.SaveLevel(level, draftKey));

    public Task<Result> UpdateLevelDescription(long levelId, string description) =>
        Ask(_levelService, service => service.UpdateLevelDescription(levelId, description));

    public Task<UpdateFilesResult> UpdateEventThumbnails(IDictionary<long, List<FileInfo>> eventThumbnailData) =>
        Ask(_levelService, service => service.UpdateEventThumbnails(eventThumbnailData));

    public Task<UpdateFilesResult> UpdateEventCameraAnimations(IDictionary<long, List<FileInfo>> eventCameraAnimations) =>
        Ask(_levelService, service => service.UpdateEventCameraAnimations(eventCameraAnimations));

    public Task<Result> DeleteLevel(long levelId, string? draftKey = null) =>
        Ask(_levelService, service => service.DeleteLevel(levelId, draftKey));

    /// <summary>
    /// Run it after _filesUploader and _assetsCache are set: the null-forgiving marks only silence
    /// the compiler, and a null would be passed on to the service.
    /// </summary>
    private void BuildLevelServices(IHostProvider hosts) =>
        _levelService = new LevelService(hosts.ClientServerHost, _requestHelper, _serializer, _filesUploader!, _assetsCache!);
}
