/*
 * Shows a row's state by comparing its sound with the two that SongSelectionController holds. It
 * listens to the controller only while enabled, and repaints on either change, on enabling and on
 * initialization.
 */
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Marks a row while its sound is the selected one, and shows whether it plays.</summary>
public sealed class SoundSelectionLook : BaseContextDataView<IPlayableMusic>
{
    [Expected] private SceneObject[] _selectedObjs = [];
    [Expected] private SceneObject _playingIcon = null!;
    [Expected] private SceneObject _stoppedIcon = null!;

    [Inject] private SongSelectionController _songSelectionController = null!;

    public bool IsSelected => ContextData.IsSameSound(_songSelectionController.SelectedSong);

    public bool IsPlayed => ContextData.IsSameSound(_songSelectionController.PlayedMusic);

    protected override void OnInitialized() => Refresh(null, null);

    protected override void OnEnabled()
    {
        _songSelectionController.SelectedSongChanged += Refresh;
        _songSelectionController.PlayedSongChanged += Refresh;
        // Changes made while the row was disabled were not heard, so the state is read afresh.
        Refresh(null, null);
    }

    protected override void OnDisabled()
    {
        _songSelectionController.PlayedSongChanged -= Refresh;
        _songSelectionController.SelectedSongChanged -= Refresh;
    }

    /// <summary>
    /// Ignores its arguments and reads the controller, which sets its new value before raising the
    /// event. That lets both events and the direct calls with nulls share it.
    /// </summary>
    private void Refresh(IPlayableMusic? previous, IPlayableMusic? current)
    {
        foreach (var mark in _selectedObjs) mark.SetActive(IsSelected);
        _playingIcon.SetActive(IsPlayed);
        _stoppedIcon.SetActive(!IsPlayed);
    }
}
