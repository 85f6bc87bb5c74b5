/*
 * Holds the state of the post-record editor and passes its announcements between controls that do
 * not know each other. A control calls a method here, which raises an event, changes the state or
 * does both, and StateChanged tells the listeners what to show. The page fills in the history and
 * the ways out before it calls OpenPostRecordEditor; the editor and its exit read them from here.
 */
using Common;
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>What the post-record editor is busy with; each control knows in which states it shows.</summary>
public enum PostRecordEditorState
{
    None = 0,
    Default = 100,
    Preview = 200,

    /// <summary>A selector or the caption panel is open.</summary>
    AssetSelection = 300,
    PurchasableAssetSelection = 350,
    ShoppingCart = 400,
    CameraAngle = 500,
    SongSelection = 600,
    VolumeSettings = 700,
}

/// <summary>The hub of the post-record editor, with its state and its ways out.</summary>
public sealed class PostRecordEditorPageModel : BaseEditorPageModel
{
    private readonly SnackBarHelper _snackBarHelper;

    public PostRecordEditorPageModel(ILevelManager levelManager, IOutfitFeatureControl outfitFeatureControl, SnackBarHelper snackBarHelper)
        : base(levelManager, outfitFeatureControl)
    {
        _snackBarHelper = snackBarHelper;
        IsPostRecordEditorOpened = true;
        PostRecordEventsTimelineModel = new EventsTimelineModel(levelManager);
    }

    public event Action? PostRecordEditorOpened;
    public event Action? PostRecordEditorClosed;
    public event Action<PostRecordEditorState>? StateChanged;
    public event Action? OpenLevelAudioPanelClicked;
    public event Action? LevelAudioPanelOpened;
    public event Action? LevelAudioPanelClosed;
    public event Action? AssetSelectionViewOpened;
    public event Action? AssetSelectionViewClosed;
    public event Action? CaptionPanelClosed;
    public event Action? CaptionCreationRequested;
    public event Action? CreateNewEventRequested;

    public EventsTimelineModel PostRecordEventsTimelineModel { get; }

    /// <summary>A copy of the level as it was when the editor opened.</summary>
    public Level OriginalPostRecordLevel { get; set; } = null!;

    public LevelHistory History { get; set; } = new();

    public Action? OnMovingForward { get; set; }

    public Action<MovingBackData>? OnMovingBack { get; set; }

    public Action<Action>? AskBeforeMovingBack { get; set; }

    public bool CheckIfLevelWasModifiedBeforeExit { get; set; }

    /// <summary>
    /// Holds one step and not a stack. After AssetSelection and ShoppingCart, returning makes
    /// AssetSelection current again and ShoppingCart the previous state.
    /// </summary>
    public PostRecordEditorState PrevState { get; private set; }

    public PostRecordEditorState CurrentState { get; private set; } = PostRecordEditorState.Default;

    /// <summary>
    /// Both properties are set before the event, so listeners see the new state. Setting the
    /// current state again still raises the event, and makes PrevState equal to it.
    /// </summary>
    public void ChangeState(PostRecordEditorState state)
    {
        (PrevState, CurrentState) = (CurrentState, state);
        StateChanged?.Invoke(state);
    }

    public void ReturnToPrevState() => ChangeState(PrevState);

    /// <summary>
    /// The order matters: listeners attach to the timeline on the first call, the timeline is then
    /// filled, and the selection at the end makes them load the target event.
    /// </summary>
    public void OpenPostRecordEditor()
    {
        PostRecordEditorOpened?.Invoke();
        PostRecordEventsTimelineModel.Initialize();
        PostRecordEventsTimelineModel.SelectTargetEvent();
    }

    /// <summary>
    /// Can be raised more than once for one visit, since the exit and the page both call it;
    /// listeners have to bear that.
    /// </summary>
    public void ClosePostRecordEditor() => PostRecordEditorClosed?.Invoke();

    public void OnOpenLevelAudioPanelClicked() => OpenLevelAudioPanelClicked?.Invoke();

    public void OnLevelAudioPanelOpened() => Announce(LevelAudioPanelOpened, PostRecordEditorState.VolumeSettings);

    public void OnLevelAudioPanelClosed() => Announce(LevelAudioPanelClosed, PostRecordEditorState.Default);

    public void OnAssetSelectionViewOpened(bool isPurchasable) => Announce(
        AssetSelectionViewOpened, isPurchasable ? PostRecordEditorState.PurchasableAssetSelection : PostRecordEditorState.AssetSelection);

    /// <summary>
    /// Goes to the default state whatever was open before, unlike the shopping cart, which returns
    /// to the panel beneath it.
    /// </summary>
    public void OnAssetSelectionViewClosed() => Announce(AssetSelectionViewClosed, PostRecordEditorState.Default);

    public override void OnShoppingCartOpened() => ChangeState(PostRecordEditorState.ShoppingCart);

    public override void OnShoppingCartClosed() => ReturnToPrevState();

    public void TryToOpenNewCaptionAddingPanel()
    {
        // An event that already has the maximum gets no further caption: the state stays as it is
        // and only a message appears.
        if (LevelManager.GetRequiredTargetEvent().GetCaptionsCount() >= Constants.Captions.CAPTIONS_PER_EVENT_MAX)
        {
            _snackBarHelper.ShowFailSnackBar(Terms.Current.Get("CAPTION_LIMIT_REACHED"));
            return;
        }

        // The state changes before the request, so whoever answers it finds the editor in
        // AssetSelection.
        ChangeState(PostRecordEditorState.AssetSelection);
        CaptionCreationRequested?.Invoke();
    }

    public void OnCaptionPanelClosed() => CaptionPanelClosed?.Invoke();

    public void RequestCreationOfNewEvent() => CreateNewEventRequested?.Invoke();

    public override void OnChangeCameraAngleClicked()
    {
        // The state is set before the base reacts; for the song selection it is the other way
        // round.
        ChangeState(PostRecordEditorState.CameraAngle);
        base.OnChangeCameraAngleClicked();
    }

    protected override void OnSongSelectionOpened()
    {
        base.OnSongSelectionOpened();
        ChangeState(PostRecordEditorState.SongSelection);
    }

    protected override void OnSongSelectionCloseRequested()
    {
        base.OnSongSelectionCloseRequested();
        ChangeState(PostRecordEditorState.Default);
    }

    /// <summary>
    /// The announcement comes first, so its listeners still see the old state. When a selector
    /// closes, for example, they find AssetSelection as CurrentState, and Default follows only
    /// after them. An event without listeners is null, and then just the state changes.
    /// </summary>
    private void Announce(Action? announcement, PostRecordEditorState nextState)
    {
        announcement?.Invoke();
        ChangeState(nextState);
    }
}
