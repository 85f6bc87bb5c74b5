/*
 * Fills a recycling scroller with one cell for each item of a timeline model, and scrolls it to a
 * given event. The view is the scroller's cell source: when the model has been initialized it
 * reloads the scroller, which then asks for the number, size and content of the cells. Subclasses
 * choose the model and the moment to scroll: the post-recording strip follows the selection, the
 * preview strip the event that is playing.
 */
using Engine.Tweens;
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Pages.LevelEditor;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>The events of a level as a strip of thumbnails.</summary>
public abstract class EventsTimelineView<T> : Component, ICellSource where T : EventTimelineItemView
{
    private const float CELL_OFFSET = -3;
    private const float SCROLLER_OFFSET = 0;
    private const float TWEEN_TIME = 0.1f;

    [Expected] protected RecyclingScroller RecyclingScroller = null!;
    [Expected] private CellView _cellViewTemplate = null!;
    [Optional] private float _cellSize = 128;

    [Inject] protected ILevelManager LevelManager = null!;
    [Inject] protected PostRecordEditorPageModel EditorPageModel = null!;

    /// <summary>
    /// Has to be available by OnCreated, which subscribes to it, so the page model must have been
    /// injected before that.
    /// </summary>
    protected abstract EventsTimelineModel TimelineModel { get; }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void RemoveEventViews() => RecyclingScroller.ClearAll();

    /// <summary>Takes the event's place in the sequence, which counts from 1.</summary>
    public void JumpTo(int eventIndex)
    {
        // In a level whose last event has place 5, that place gets no cell offset, while places 1
        // to 4 get CELL_OFFSET.
        var cellOffset = eventIndex == LevelManager.GetLastEvent()?.LevelSequence ? 0 : CELL_OFFSET;
        RecyclingScroller.JumpToDataIndex(eventIndex, SCROLLER_OFFSET, cellOffset, useSpacing: true, Ease.Linear, TWEEN_TIME);
    }

    public int GetNumberOfCells(RecyclingScroller scroller) => TimelineModel.EventTimelineItemModels.Length;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _cellSize;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        // The scroller may hand back a cell that showed another event, so name and model are set
        // at each request. The template must carry the component T, or the lookup gives null and
        // the call of Initialize throws.
        var cell = scroller.GetCellView(_cellViewTemplate);
        cell.SceneObject.Name = $"{_cellViewTemplate.Name}{dataIndex}";
        cell.GetComponent<T>()!.Initialize(TimelineModel.EventTimelineItemModels[dataIndex]);
        return cell;
    }

    /// <summary>The model belongs to the page, and ends with it.</summary>
    protected override void OnCreated()
    {
        // Set before any reload, which asks the source for its cells.
        RecyclingScroller.Source = this;
        TimelineModel.Initialized += () => RecyclingScroller.ReloadData();
    }
}

/// <summary>The strip in which the user picks the event to edit.</summary>
public sealed class EventTimelinePostRecordingView : EventsTimelineView<EventTimelinePostRecordingItemView>
{
    [Inject] private TaskCheckListController _taskCheckListController = null!;

    protected override EventsTimelineModel TimelineModel => EditorPageModel.PostRecordEventsTimelineModel;

    /// <summary>
    /// Looked up at each use, because the cells change as the strip scrolls. Hints therefore reach
    /// the views that are found at that moment, not those that appear later.
    /// </summary>
    private IEnumerable<EventTimelinePostRecordingItemView> EventViews => GetComponentsInChildren<EventTimelinePostRecordingItemView>();

    public void ShowHints()
    {
        foreach (var view in EventViews)
        {
            // A view without a model is passed over. The others get a hint when the task's check
            // list still reports at least one unchanged asset in their event.
            if (view.ContextData is { } item && _taskCheckListController.GetUnchangedAssetInEvent(item.Event).Length > 0) view.ShowHint();
        }
    }

    public void HideHints()
    {
        foreach (var view in EventViews) view.HideHint();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        TimelineModel.SelectedEventChanged += OnSelectedChanged;
    }

    private void OnSelectedChanged()
    {
        // The subscription lasts from OnCreated on, so the selection can also change while the
        // strip is hidden; it does not scroll then. A change heard while it is shown must come
        // with a selected event, since that is read without a check.
        if (IsActiveAndEnabled) JumpTo(TimelineModel.SelectedEvent!.Event.LevelSequence);
    }
}

/// <summary>The strip that scrolls along while the whole level plays.</summary>
public sealed class EventTimelinePreviewView : EventsTimelineView<EventTimelinePreviewItemView>
{
    protected override EventsTimelineModel TimelineModel => EditorPageModel.PreviewEventsTimelineModel;

    /// <summary>
    /// Bound to being enabled, so that a hidden strip does not scroll along with a preview.
    /// </summary>
    protected override void OnEnabled() => LevelManager.PlayingEventSwitched += OnNextEventPlaying;

    protected override void OnDisabled() => LevelManager.PlayingEventSwitched -= OnNextEventPlaying;

    private void OnNextEventPlaying() => JumpTo(LevelManager.GetRequiredTargetEvent().LevelSequence);
}
