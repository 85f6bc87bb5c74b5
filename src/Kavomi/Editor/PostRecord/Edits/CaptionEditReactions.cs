/*
 * Follows the captions panel from opening to closing. Opening stores the event's settings and
 * caption count as a baseline; closing compares with it, outdates the thumbnail if needed, saves
 * the event and freezes the picture again. The tip at the end shows its button only for an event
 * without a caption.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Pages.PostRecordEditor.Captions;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Ties the captions panel to the post-record editor: its state, its frozen picture and the event's thumbnail.</summary>
public sealed class CaptionEditReactions : Component
{
    [Expected] private PostRecordEditor _editor = null!;

    [Inject] private PostRecordEditorPageModel _pageModel = null!;
    [Inject] private ILevelEditor _levelManager = null!;
    [Inject] private SelectedEventPlayer _player = null!;
    [Inject] private EventSettingsStateChecker _stateChecker = null!;
    [Inject] private ICaptionFeatureControl _captionFeatureControl = null!;

    /// <summary>
    /// Needed beside the state checker, because CaptionStateComparer does not notice captions that
    /// were added.
    /// </summary>
    private int _captionsAtOpening;

    private CaptionsPanel CaptionsPanel => GetComponentInChildren<CaptionsPanel>(includeInactive: true)!;

    private CaptionPanelActivator Activator => GetComponentInChildren<CaptionPanelActivator>(includeInactive: true)!;

    private CaptionProjectionManager Projections => GetComponentInChildren<CaptionProjectionManager>(includeInactive: true)!;

    /// <summary>What is subscribed here belongs to the page, and ends with it.</summary>
    protected override void OnCreated()
    {
        _pageModel.CaptionCreationRequested += CaptionsPanel.StartNewCaptionCreation;
        // Both conditions are evaluated again at each state change, so the panel cannot be
        // activated from here while a selector is open.
        _pageModel.StateChanged += state => Activator.Enable(state == PostRecordEditorState.Default
            && _captionFeatureControl.IsFeatureEnabled);
        _player.EventShown += RefreshCaptionProjections;
        CaptionsPanel.CaptionPanelOpening += OnBeforeStartCaptionEditing;
        CaptionsPanel.Opened += _player.DrawOnce;
        CaptionsPanel.Closed += OnCaptionPanelClosed;
    }

    private void RefreshCaptionProjections() => Projections.SetupCaptionsProjection(_levelManager.GetRequiredTargetEvent().Caption);

    /// <summary>
    /// The baseline has to be taken before the user edits anything, since OnCaptionPanelClosed
    /// measures against it.
    /// </summary>
    private void OnBeforeStartCaptionEditing()
    {
        _stateChecker.StoreSettings(_levelManager.GetRequiredTargetEvent());
        _captionsAtOpening = _levelManager.GetRequiredTargetEvent().GetCaptionsCount();
        _pageModel.ChangeState(PostRecordEditorState.AssetSelection);
    }

    private void OnCaptionPanelClosed()
    {
        var ev = _levelManager.GetRequiredTargetEvent();
        // With 1 caption at opening and 2 at closing, 2 > 1 outdates the thumbnail. Fewer or
        // altered captions are left to the checker. The flag is set before the event is saved and
        // before the thumbnail is refreshed.
        if (ev.GetCaptionsCount() > _captionsAtOpening || _stateChecker.HasAssetChanged(DbModelType.Caption)) ev.HasActualThumbnail = false;
        _levelManager.SaveEditingEvent();
        _pageModel.ChangeState(PostRecordEditorState.Default);
        _pageModel.OnCaptionPanelClosed();
        // Projections and thumbnail wait for the callback of the freeze, and the thumbnail comes
        // last.
        _player.Freeze(() =>
        {
            RefreshCaptionProjections();
            _editor.RefreshThumbnailForEventIfNeeded();
        });
    }
}

/// <summary>Offers to add a caption while the selected event has none.</summary>
public sealed class OpenCaptionsPanelTip : Component
{
    [Expected] private SceneObject _targetGroup = null!;
    [Expected] private Button _activateButton = null!;

    [Inject] private PostRecordEditorPageModel _pageModel = null!;
    [Inject] private ILevelEditor _levelManager = null!;

    protected override void OnCreated()
    {
        _activateButton.OnClick += _pageModel.TryToOpenNewCaptionAddingPanel;
        // An event can gain or lose its caption while it stays selected, so closing the panel has
        // to update the tip as well as a new selection.
        _pageModel.CaptionPanelClosed += () => _targetGroup.SetActive(!_levelManager.GetRequiredTargetEvent().HasCaption());
        _pageModel.PostRecordEditorEventSelectionChanged += ev => _targetGroup.SetActive(!ev.HasCaption());
    }
}
