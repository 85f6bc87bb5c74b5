using Common.TimeManaging;

namespace Modules.LevelManaging.Editing.LevelManagement;

public interface IEventPreviewTimeSource;

/// <summary>The time into the event that is playing, as its player sets it.</summary>
public sealed class EventTimeSourceControl : TimeSourceControl, IEventPreviewTimeSource;
