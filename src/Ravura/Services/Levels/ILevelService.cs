using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Level.Shuffle;
using Ravura.Results;

namespace Ravura.ClientServer.Level;

/// <summary>Levels, the projects behind videos, and what the server can make of them.</summary>
public interface ILevelService
{
    const string DRAFT_KEY_HEADER = "Draft-Key";

    Task<ArrayResult<LevelShortInfo>> GetLevelDrafts(int take, int skip, CancellationToken token = default);
    Task<Result<LevelShortInfo>> GetLevelThumbnailInfo(long levelId, CancellationToken token = default);
    Task<Result<LevelFullData>> GetLevel(long levelId, CancellationToken token = default);
    Task<Result<LevelFullData>> GetLevelTemplateForVideoMessage(CancellationToken token = default);
    Task<Result<LevelFullData>> GetShuffledLevel(long levelId, CancellationToken token = default);
    Task<Result<ShuffleMLResult>> GetShuffledLevelRemixAI(MlRemixRequest model, CancellationToken token = default);
    Task<Result<LevelShuffleResult>> GetShuffledLevel(LevelShuffleInput levelData, CancellationToken token = default);
    Task<Result<LevelShuffleResult>> GetShuffledLevelAI(LevelShuffleInputAI levelData, CancellationToken token = default);

    /// <summary>Uploads the level's files and saves it; the answer carries the ids that the server gave.</summary>
    /// <param name="level">A draft that was saved since its <see cref="LevelFullInfo.ModifiedTime"/> stays, and this is another one.</param>
    /// <param name="draftKey">Whatever is saved with it becomes the same draft, also when no answer has told its id.</param>
    Task<Result<LevelFullData>> SaveLevel(LevelFullInfo level, string? draftKey = null);

    Task<Result> UpdateLevelDescription(long levelId, string description);
    Task<UpdateFilesResult> UpdateEventThumbnails(IDictionary<long, List<FileInfo>> eventThumbnailData);
    Task<UpdateFilesResult> UpdateEventCameraAnimations(IDictionary<long, List<FileInfo>> eventCameraAnimations);

    /// <param name="levelId">Any with a key, when no answer has told it.</param>
    /// <param name="draftKey">Only the draft that was last saved with it is deleted.</param>
    Task<Result> DeleteLevel(long levelId, string? draftKey = null);
}
