/*
 * Holds the strip of a level's events and keeps its selection single. Initialize builds one item
 * per event and listens to each; an item reports its own change, and the model then deselects the
 * former one. Deleting an event rebuilds the whole strip, so items must not be kept across a
 * deletion.
 */
using Models;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The events of the current level as a strip of items, of which at most one is selected.</summary>
public sealed class EventsTimelineModel(ILevelEditor levelManager)
{
    public event Action? SelectedEventChanged;

    public event Action? Initialized;

    public EventTimelineItemModel[] EventTimelineItemModels { get; private set; } = [];

    public EventTimelineItemModel? SelectedEvent { get; private set; }

    public Level? LevelData { get; private set; }

    public bool IsInitialized { get; private set; }

    public void Initialize()
    {
        // Initialize runs again after each deletion; removing the handler first keeps it
        // subscribed once.
        levelManager.EventDeleted -= OnEventDeleted;
        levelManager.EventDeleted += OnEventDeleted;

        LevelData = levelManager.GetRequiredLevel();
        EventTimelineItemModels = [.. LevelData.Event.Select(ev => new EventTimelineItemModel(ev))];
        foreach (var item in EventTimelineItemModels) item.IsSelectedChanged += OnSelectedEventChanged;

        IsInitialized = true;
        Initialized?.Invoke();
    }

    /// <summary>Selects the first event when the target event is not part of the level.</summary>
    public void SelectTargetEvent()
    {
        // Without a target event the comparison with null matches nothing, and the first item is
        // taken; an empty strip selects nothing.
        var target = EventTimelineItemModels.FirstOrDefault(item => item.Event.Id == levelManager.TargetEvent?.Id);
        (target ?? EventTimelineItemModels.FirstOrDefault())?.SetIsSelected(true);
    }

    public void Cleanup()
    {
        levelManager.EventDeleted -= OnEventDeleted;
        EventTimelineItemModels = [];
    }

    private void OnEventDeleted()
    {
        Initialize();
        SelectTargetEvent();
    }

    private void OnSelectedEventChanged(EventTimelineItemModel item)
    {
        if (!item.IsSelected) return;

        // With A selected, selecting B calls this for B, which deselects A; that calls it again
        // for A, which returns above. SelectedEventChanged is thus raised once, when SelectedEvent
        // is already B.
        if (SelectedEvent != item) SelectedEvent?.SetIsSelected(false);
        SelectedEvent = item;
        SelectedEventChanged?.Invoke();
    }
}

public sealed class EventTimelineItemModel(Event ev)
{
    public event Action<EventTimelineItemModel>? IsSelectedChanged;

    public event Action? ThumbnailChanged;

    public Event Event { get; private set; } = ev;

    public bool IsSelected { get; private set; }

    /// <summary>The last time that it was selected, it could not be loaded.</summary>
    public bool HasFailed { get; set; }

    public void SetEvent(Event ev) => Event = ev;

    public void SetIsSelected(bool value)
    {
        // Setting the same value again raises nothing.
        if (IsSelected == value) return;

        IsSelected = value;
        IsSelectedChanged?.Invoke(this);
    }

    public void ReloadThumbnail() => ThumbnailChanged?.Invoke();

    public void CleanUp() => IsSelectedChanged = null;
}
