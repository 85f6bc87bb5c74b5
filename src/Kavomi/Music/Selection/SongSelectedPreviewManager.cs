/*
 * Plays the current sound of the level on request and swaps the play button for a stop button
 * meanwhile. The player field is the only state: it is set while a preview runs and null
 * otherwise. StopPreview is the one way out, whether by click, by the end of the sound, by a
 * change of event or by disabling the component.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.AssetPlayers;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Lets the user listen to the sound of the target event, from where the next take would begin.</summary>
public sealed class SongSelectedPreviewManager : Component
{
    [Expected] private Button _playButton = null!;
    [Expected] private Button _stopButton = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private IAssetPlayersProvider _assetPlayersProvider = null!;

    private IAudioAssetPlayer? _audioAssetPlayer;

    public void StopPreview()
    {
        // OnUpdate calls this on every update while no song is selected, so it must cost nothing
        // when no preview runs.
        if (_audioAssetPlayer is null) return;

        _audioAssetPlayer.Stop();
        // Cleared before the refresh, which chooses the button by this field.
        _audioAssetPlayer = null;
        RefreshButtons();
    }

    protected override void OnCreated()
    {
        _playButton.OnClick += PlayPreview;
        _stopButton.OnClick += StopPreview;
        _levelManager.EventDeleted += StopPreview;
        _levelManager.EventForRecordingSetup += StopPreview;
        RefreshButtons();
    }

    /// <summary>The stop button goes with the sound when the user takes that out of the event.</summary>
    protected override void OnUpdate()
    {
        // The pattern does not match null, so an absent player counts as neither playing nor
        // finished.
        if (_audioAssetPlayer is { IsPlaying: false } || !_levelManager.IsSongSelected) StopPreview();
    }

    protected override void OnDisabled() => StopPreview();

    protected override void OnDestroyed()
    {
        _levelManager.EventForRecordingSetup -= StopPreview;
        _levelManager.EventDeleted -= StopPreview;
    }

    private void PlayPreview()
    {
        // Without a sound, or with an asset whose player is not an audio player, the click changes
        // nothing.
        if (_levelManager.GetCurrentAudioAsset() is not { } asset) return;
        if (_assetPlayersProvider.CreateAssetPlayer(asset) is not IAudioAssetPlayer player) return;

        player.SetStartTime(_levelManager.GetMusicActivationCue().ToSeconds());
        player.SetVolume(_levelManager.GetMusicVolume());
        player.Play();
        _audioAssetPlayer = player;
        RefreshButtons();
    }

    private void RefreshButtons()
    {
        _playButton.SetActive(_audioAssetPlayer is null);
        _stopButton.SetActive(_audioAssetPlayer is not null);
    }
}
