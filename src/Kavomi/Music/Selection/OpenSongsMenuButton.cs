/*
 * Opens the music page of the surrounding editor and passes on whether the sound is for a new
 * event or replaces one.
 */
using Modules.Amplitude;
using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Pages.MusicSelection;

public enum SelectionPurpose
{
    ForRecordingNewEvent = 0,
    ForReplacing = 1,
}

public sealed class MusicSelectionPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.MusicSelection;

    public SelectionPurpose SelectionPurpose { get; set; }
}

/// <summary>Opens the music page that stands in the same editor, without the page manager.</summary>
public sealed class OpenSongsMenuButton : Component
{
    [Expected] private Button _button = null!;
    [Optional] private SelectionPurpose _selectionPurpose;

    [Inject] private AmplitudeManager _amplitudeManager = null!;

    public bool HasMusicPage => MusicSelectionPage is not null;

    /// <summary>
    /// Looked up anew at each read: from a Page found among the parents, down to the first page
    /// below it with the right id. Null when either is missing.
    /// </summary>
    private Page? MusicSelectionPage =>
        GetComponentInParent<Page>(true)?.GetComponentsInChildren<Page>(true).FirstOrDefault(page => page.Id == PageId.MusicSelection);

    public void SetInteractable(bool isInteractable) => _button.Interactable = isInteractable;

    /// <summary>
    /// Without a music page nothing opens, though OnClick still logs the event.
    /// </summary>
    public void OpenMusicSelection() =>
        MusicSelectionPage?.Display(new MusicSelectionPageArgs { SelectionPurpose = _selectionPurpose }, () => { }, () => { });

    protected override void OnCreated() => _button.OnClick += OnClick;

    private void OnClick()
    {
        OpenMusicSelection();
        _amplitudeManager.LogEvent("song_menu_button_clicked");
    }
}
