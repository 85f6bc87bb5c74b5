using Models;
using Ravura.Results;

namespace Common.RavuraAdapter;

/// <summary>Loads, saves and deletes levels in the form that the editor works on.</summary>
public interface ILevelService
{
    Task<LevelResult> GetLevelAsync(long id, CancellationToken token = default);

    /// <summary>Loads the level of video messages ahead, so that it is there when the user begins one.</summary>
    void FetchLevelForVideoMessage();

    Task<LevelResult> GetLevelForVideoMessageAsync(CancellationToken token = default);

    Task<LevelResult> GetShuffledLevelAsync(long id, CancellationToken token = default);

    Task<LevelsResult> GetLevelDraftsAsync(int take, int skip, CancellationToken token = default);

    Task<LevelResult> SaveLevelAsync(Level level);

    /// <inheritdoc cref="Ravura.ClientServer.Level.ILevelService.DeleteLevel"/>
    Task<Result> DeleteLevelAsync(long levelId, string? draftKey = null);
}

/// <summary>How a request ended: with success, with an error message, or cancelled.</summary>
public class ResultBase
{
    public bool IsSuccess { get; init; }

    public string? ErrorMessage { get; init; }

    public bool IsCancelled { get; init; }
}

public class LevelResult : ResultBase
{
    public Level? Level { get; init; }

    /// <inheritdoc cref="Result.IsLost"/>
    public bool IsLost { get; init; }

    /// <summary>Numbers of the clips whose sound is gone, since its maker has left.</summary>
    public int[] ClipsWithLostSound { get; init; } = [];

    /// <summary>The request failed because the level uses something that the user can't have any more.</summary>
    public bool AreAssetsGone => ErrorMessage?.Contains(Constants.ErrorMessage.ASSET_INACCESSIBLE_IDENTIFIER) == true;
}

public class LevelsResult : ResultBase
{
    public Level[]? Levels { get; init; }
}
