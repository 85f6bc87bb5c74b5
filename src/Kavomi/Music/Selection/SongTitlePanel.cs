/*
 * Shows the name of the sound in use, or a panel for adding one, and keeps it up to date as songs
 * are applied and events load. SetAppliedSong is where the two panels are switched.
 * EditPageSongTitlePanel adds removal and follows the level preview, during which
 * SongSelectedPanel hides its preview object and disables its menu button.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Names the sound of the target event, or offers to add one.</summary>
public abstract class SongTitlePanel : Component
{
    [Expected] protected SceneObject NoSongSelectedPanel = null!;
    [Expected] protected SongSelectedPanel SongSelectedPanel = null!;

    [Inject] protected ILevelManager LevelManager = null!;
    [Inject] private SongSelectionController _songSelectionController = null!;

    /// <summary>
    /// The cue plays no part in the display; with it the method matches SongApplied and can be
    /// subscribed directly.
    /// </summary>
    public void SetAppliedSong(IPlayableMusic? selected, int activationCue = 0)
    {
        NoSongSelectedPanel.SetActive(selected is null);
        SongSelectedPanel.SetActive(selected is not null);
        if (selected is not null) SongSelectedPanel.UpdateSongTitle(selected);
    }

    public void DisplayNoSongSelectedPanel() => SetAppliedSong(null);

    public void ShowSongPlayingUI()
    {
        // The refresh comes first because it may bring up the panel for adding a sound, which the
        // next line hides. For an event without a sound both panels are then hidden.
        RefreshState();
        NoSongSelectedPanel.SetActive(false);
        SongSelectedPanel.DisplayPlayingUI();
    }

    public void ShowSongSelectionUI() => SongSelectedPanel.DisplaySelectionUI();

    protected override void OnCreated()
    {
        _songSelectionController.SongApplied += SetAppliedSong;
        LevelManager.EventLoadingCompleted += OnEventLoaded;
    }

    protected override void OnDestroyed()
    {
        LevelManager.EventLoadingCompleted -= OnEventLoaded;
        _songSelectionController.SongApplied -= SetAppliedSong;
    }

    private void RefreshState() => SetAppliedSong(LevelManager.GetRequiredTargetEvent().GetMusic());

    private void OnEventLoaded()
    {
        // A running preview or a recording loads events too, and these must not change the panel
        // through this handler.
        if (!LevelManager.IsRunningLevelPreview && LevelManager.CurrentPlayMode != PlayMode.Recording) RefreshState();
    }
}

/// <summary>In the post-record editor the sound can also be taken away, and its name follows a preview from event to event.</summary>
public sealed class EditPageSongTitlePanel : SongTitlePanel
{
    [Expected] private Button _removeButton = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _removeButton.OnClick += RemoveSong;
        LevelManager.LevelPreviewStarted += ShowSongPlayingUI;
        // A preview crosses several events, so the name is read again at each switch.
        LevelManager.PlayingEventSwitched += ShowSongPlayingUI;
        LevelManager.LevelPreviewCompleted += ShowSongSelectionUI;
        LevelManager.PreviewCancelled += ShowSongSelectionUI;
    }

    protected override void OnDestroyed()
    {
        LevelManager.PreviewCancelled -= ShowSongSelectionUI;
        LevelManager.LevelPreviewCompleted -= ShowSongSelectionUI;
        LevelManager.PlayingEventSwitched -= ShowSongPlayingUI;
        LevelManager.LevelPreviewStarted -= ShowSongPlayingUI;
        base.OnDestroyed();
    }

    /// <summary>
    /// The panel changes and the event is saved only after the song has been changed, so that the
    /// saved event no longer holds it.
    /// </summary>
    private void RemoveSong() => LevelManager.ChangeSong(null, onCompleted: _ =>
    {
        DisplayNoSongSelectedPanel();
        LevelManager.SaveEditingEvent();
    });
}

/// <summary>The name of a sound with its controls, which give way while the sound plays in a preview.</summary>
public sealed class SongSelectedPanel : Component
{
    [Expected] private SceneObject _previewSongSceneObject = null!;
    [Expected] private OpenSongsMenuButton _songsMenuButton = null!;
    [Expected] private ScrollableSongNamePanel _songNamePanel = null!;

    public void DisplayPlayingUI() => ShowControls(false);

    public void DisplaySelectionUI() => ShowControls(true);

    /// <summary>
    /// A sound without a name gives an empty title rather than null.
    /// </summary>
    public void UpdateSongTitle(IPlayableMusic current) => SetSongTitleText(current.GetName() ?? "");

    public void SetSongTitleText(string title) => _songNamePanel.Initialize(new SongTextModel(title));

    private void ShowControls(bool areShown)
    {
        _previewSongSceneObject.SetActive(areShown);
        _songsMenuButton.SetInteractable(areShown);
    }
}
