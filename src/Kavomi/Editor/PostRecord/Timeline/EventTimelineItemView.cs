/*
 * Binds the model of one event to its thumbnail and outline, and colours the outline by what
 * ShouldHighlight returns. The post-recording view goes by the selection and adds the edit and
 * delete buttons, the duration and a hint; the preview view goes by the event that is playing.
 * Model handlers are attached in OnInitialized and removed in BeforeCleanup, so a cleaned-up view
 * no longer reacts to its former model.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common;
using UIManaging.Pages.LevelEditor;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>One event in a timeline.</summary>
public abstract class EventTimelineItemView : BaseContextDataView<EventTimelineItemModel>
{
    [Expected] private EventThumbnail _eventThumbnail = null!;
    [Expected] private EventThumbnailOutline _outiline = null!;

    [Inject] protected ILevelManager LevelManager = null!;

    protected override void OnInitialized()
    {
        _eventThumbnail.Initialize(ContextData!.Event);
        ContextData.IsSelectedChanged += OnIsSelectedChanged;
        ContextData.ThumbnailChanged += _eventThumbnail.RefreshThumbnail;
        // The subscription tells only of later changes, so the present state is drawn by hand. The
        // call is virtual: in the post-recording view it sets the delete button's visibility
        // before that button has been given its event.
        OnIsSelectedChanged(ContextData);
    }

    protected override void BeforeCleanup()
    {
        ContextData?.ThumbnailChanged -= _eventThumbnail.RefreshThumbnail;
        ContextData?.IsSelectedChanged -= OnIsSelectedChanged;
    }

    protected virtual void OnIsSelectedChanged(EventTimelineItemModel item) => RefreshSelectionObject();

    protected virtual bool ShouldHighlight() => ContextData is { IsSelected: true };

    protected void RefreshSelectionObject() => _outiline.Switch(ShouldHighlight());
}

public sealed class EventTimelinePostRecordingItemView : EventTimelineItemView
{
    [Expected] private Button _editButton = null!;
    [Expected] private DeleteTargetEventButton _deleteTargetEventButton = null!;
    [Expected] private TaskEventHint _taskEventHint = null!;
    [Expected] private Label _durationText = null!;

    [Inject] private IDeleteEventFeatureControl _deleteEventFeatureControl = null!;

    public void ShowHint() => _taskEventHint.Show();

    public void HideHint() => _taskEventHint.Hide();

    /// <summary>
    /// Attached once for the life of the view. The model is looked up at the click, so a reused
    /// cell selects the event that it shows by then.
    /// </summary>
    protected override void OnCreated() => _editButton.OnClick += () => ContextData?.SetIsSelected(true);

    /// <summary>
    /// The hint goes with its cell, so that a cell enabled later, perhaps for another event, does
    /// not begin with it.
    /// </summary>
    protected override void OnDisabled() => HideHint();

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _deleteTargetEventButton.SetTargetEvent(ContextData!.Event.Id);
        _durationText.Text = $"{ContextData.Event.Length.ToSeconds():F1}s";
    }

    /// <summary>One that cannot be loaded does not stay selected, and can be deleted all the same.</summary>
    protected override void OnIsSelectedChanged(EventTimelineItemModel item)
    {
        base.OnIsSelectedChanged(item);
        // The only event of a level cannot be deleted, whatever the feature control says. This is
        // worked out when the view is bound and when the selection changes.
        var isDeletable = _deleteEventFeatureControl.CanDeleteEvent(item.Event) && LevelManager.GetRequiredLevel().Event.Count > 1;
        _deleteTargetEventButton.SetActive(isDeletable && (item.IsSelected || item.HasFailed));
    }
}

/// <summary>Lights up while its event plays.</summary>
public sealed class EventTimelinePreviewItemView : EventTimelineItemView
{
    protected override bool ShouldHighlight() => ContextData?.Event.Id == LevelManager.TargetEvent?.Id;

    /// <summary>
    /// Nothing tells this view that the playing event has switched, so the outline is worked out
    /// anew in each late update.
    /// </summary>
    protected override void OnLateUpdate() => RefreshSelectionObject();
}

public sealed class EventThumbnailOutline : Component
{
    [Expected] private Image _outlineImage = null!;
    [Optional] private Color _defaultColor = Color.WHITE;
    [Optional] private Color _highlightingColor = "#F8069D".HexToColor();

    public void Switch(bool highlight) => _outlineImage.BorderColor = highlight ? _highlightingColor : _defaultColor;
}
