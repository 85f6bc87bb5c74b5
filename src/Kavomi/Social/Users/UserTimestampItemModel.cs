/*
 * Pairs a user's group id with a UTC time, and lets the view that shows it report the start and
 * end of the move to a profile, which subscribers hear as events.
 */
using Extensions;

namespace UIManaging.Common;

/// <summary>Something that a user did, and when.</summary>
public abstract class UserTimestampItemModel(long groupId, DateTime utcTimestamp)
{
    public event Action? MovingToProfileStart;
    public event Action? MovingToProfileFinished;

    public long GroupId => groupId;

    public DateTime TimeStamp => utcTimestamp;

    /// <summary>
    /// Worked out at each read, so a text that was read earlier does not age by itself.
    /// </summary>
    public string TimeStampText => TimeStamp.ElapsedTimeText();

    public void OnMovingToProfileStart() => MovingToProfileStart?.Invoke();

    public void OnMovingToProfileFinished() => MovingToProfileFinished?.Invoke();
}
