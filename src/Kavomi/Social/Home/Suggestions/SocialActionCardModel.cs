using Ravura.Services.UserProfile;

namespace Modules.SocialActions;

/// <summary>What the button of a suggestion does.</summary>
public interface ISocialAction
{
    void Execute();
}

/// <summary>A suggestion as its card shows it. Header and message are rich texts, whose links name users.</summary>
public sealed class SocialActionCardModel
{
    /// <summary>A colour of the look.</summary>
    public required string Background { get; init; }

    public Guid RecommendationId { get; set; }

    public long ActionId { get; set; }

    public required Action HeaderButtonClick { get; init; }

    public Action<Guid, long>? DeleteAction { get; set; }

    public Action<Guid, long>? ActionCompleted { get; set; }

    /// <summary>None for a suggestion that is about no user.</summary>
    public Profile? ThumbnailProfile { get; init; }

    public required string Header { get; init; }

    public required string Description { get; init; }

    public required string Message { get; init; }

    public required string PerformActionLabel { get; init; }

    /// <summary>A symbol of the look.</summary>
    public required string PerformActionIcon { get; init; }

    public required ISocialAction SocialAction { get; init; }

    /// <summary>False when what the button starts reports the end itself.</summary>
    public bool MarkInstantlyAsDone { get; init; } = true;

    /// <summary>The user may yet turn back on the way to the new video.</summary>
    public bool ComesBackAtOnce { get; init; }

    /// <summary>The user is done with it; it stays unseen until the server agrees.</summary>
    public bool IsLeaving { get; set; }

    public event Action? CameBack;

    /// <summary>Nothing has come of the tap, and the user can repeat it.</summary>
    public void ComeBack()
    {
        IsLeaving = false;
        CameBack?.Invoke();
    }

    public void ReportDone() => ActionCompleted?.Invoke(RecommendationId, ActionId);
}
