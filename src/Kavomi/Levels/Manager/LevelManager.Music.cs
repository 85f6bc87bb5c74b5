using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Modules.Sound;
using Ravura.Models.ClientServer;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing.LevelManagement;

// The music and the volumes of the target event, and what a licence allows.
internal sealed partial class LevelManager
{
    private const float FULL_VOLUME = 100;

    public event Action? SongChanged;

    public bool IsSongSelected => MusicController is not null;

    public int MusicVolume => MusicController?.LevelSoundVolume ?? 0;

    public int VoiceVolume =>
        eventEditor.TargetEvent?.GetFirstCharacterController()?.GetCharacterControllerFaceVoiceController()?.VoiceSoundVolume ?? 0;

    private MusicController? MusicController => eventEditor.TargetEvent?.GetMusicController();

    public float GetMusicVolume() => MusicController?.LevelSoundVolume / FULL_VOLUME ?? 1;

    public void SetMusicVolume(int volume)
    {
        MusicController?.LevelSoundVolume = volume;
        RefreshAssetsOnScene(DbModelType.Song, DbModelType.UserSound, DbModelType.ExternalTrack);
    }

    public void SetVoiceVolume(int volume)
    {
        if (!HasTargetEvent) return;

        foreach (var actor in TargetEvent.CharacterController) actor.GetCharacterControllerFaceVoiceController()?.VoiceSoundVolume = volume;
        RefreshAssetsOnScene(DbModelType.VoiceTrack);
    }

    public int GetMusicActivationCue() => activationCueManager.GetMusicActivationCue(TargetEvent);

    public void ChangeSong(IPlayableMusic? song, int activationCue = 0, Action<IAsset?>? onCompleted = null)
    {
        eventEditor.ChangeMusic(song, ev => musicApplier.ApplyMusicToEvent(ev, song, activationCue), OnChanged);

        void OnChanged(IAsset? asset)
        {
            onCompleted?.Invoke(asset);
            if (song is not null) SongChanged?.Invoke();
        }
    }

    public void ApplySongStartingFromTargetEvent(IPlayableMusic? playableMusic, int activationCue, Action? onApplied)
    {
        if (playableMusic is not null && !CanUseForReplacing(playableMusic, activationCue, out var reason))
            throw new InvalidOperationException(reason);

        musicApplier.ApplyMusicToLevel(CurrentLevel, playableMusic, TargetEvent.Id, activationCue);
        if (playableMusic is not null) assetManager.Load(playableMusic, _ => onApplied?.Invoke());
    }

    public bool CanUseForRecording(IPlayableMusic song, out string? reason)
    {
        reason = null;
        return !song.IsLicensed() || licensedMusicManager.CanUseForNewRecording(CurrentLevel, song.Id, out reason);
    }

    public float GetAllowedDurationForNextRecordingInSec(long externalSongId) =>
        licensedMusicManager.GetAllowedDurationForNextRecordingInSec(CurrentLevel, externalSongId);

    public bool CanUseForReplacing(IPlayableMusic song, int activationCue, out string? reason)
    {
        reason = null;
        if (song is not ExternalTrackInfo track) return true;

        var replacedId = TargetEvent.GetExternalTrackId();
        if (!licensedMusicManager.CanUseForReplacing(CurrentLevel, TargetEvent.Id, track.Id, activationCue, replacedId, out reason))
            return false;

        var limit = licensedMusicManager.MusicCountPerLevelLimit;
        if (musicApplier.GetExternalTracksCountAfterReplacing(CurrentLevel, track, TargetEvent.Id) <= limit) return true;

        reason = LicensedMusicUsageManager.TooManySongs;
        return false;
    }

    public void PreventUnloadingUsedLicensedSongs()
    {
        licensedMusicProvider.ClearAutoKeepInCacheRegister();
        var loaded = assetManager.GetAllLoadedAssets(DbModelType.ExternalTrack).OfType<IAudioAsset>().ToList();
        foreach (var id in GetUsedLicensedSongs().Where(id => !licensedMusicProvider.IsKeptByCache(id)))
        {
            if (loaded.Find(track => track.Id == id)?.Clip is { } clip) licensedMusicProvider.KeepClipInMemoryCache(id, clip);
            else licensedMusicProvider.KeepInCacheWhenLoaded(id);
        }
    }

    public void ReleaseNotUsedLicensedSongs()
    {
        var unused = licensedMusicProvider.KeptInMemoryClipIds.Except(GetUsedLicensedSongs()).ToArray();
        foreach (var track in assetManager.GetAllLoadedAssets(DbModelType.ExternalTrack).Where(track => unused.Contains(track.Id)))
            assetManager.Unload(track);

        foreach (var id in unused)
        {
            licensedMusicProvider.RemoveFromInMemoryCache(id);
            licensedMusicProvider.DontKeepAfterLoading(id);
        }
    }

    private IEnumerable<long> GetUsedLicensedSongs() =>
        CurrentLevel.GetUsedLicensedSongsIds().Union(MusicController?.ExternalTrackId is { } id ? [id] : []);
}
