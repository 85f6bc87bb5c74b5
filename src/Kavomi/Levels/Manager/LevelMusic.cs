/*
 * Changes the song and the volumes of the target event and answers whether a licensed song may be
 * used. ChangeSong alters the target event through audioChanger, while ApplyFromTargetEventOn
 * alters the level from that event on and checks the licence itself. KeepUsedLicensedSongs and
 * ReleaseUnusedLicensedSongs are a pair: both work out the songs in use with GetUsedLicensedSongs,
 * then keep those clips in memory or let the others go.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Modules.Sound;
using Ravura.Models.ClientServer;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>The music and the volumes of the target event, and what a licence allows.</summary>
internal sealed class LevelMusic(
    TargetEventScene scene, IContext context, IEventEditor eventEditor, AudioChanger audioChanger, IAssetManager assetManager,
    MusicApplier musicApplier,
    ActivationCueManager activationCueManager, ILicensedMusicUsageManager licensedMusicRules, ILicensedMusicProvider licensedMusicProvider)
{
    /// <summary>The song is in the event and has loaded.</summary>
    public event Action? SongChanged;

    public bool IsChanging => audioChanger.IsChanging;

    /// <summary>
    /// Looked up anew on each read, so it follows the target event; null without one, or when the
    /// event has no music.
    /// </summary>
    public MusicController? Controller => eventEditor.TargetEvent?.GetMusicController();

    /// <summary>
    /// Reads the first character only, which is enough as long as volumes are set through
    /// SetVoiceVolume, since that writes the same value to all. Gives 0 if any link is missing.
    /// </summary>
    public int VoiceVolume =>
        eventEditor.TargetEvent?.GetFirstCharacterController()?.GetCharacterControllerFaceVoiceController()?.VoiceSoundVolume ?? 0;

    public void SetVolume(int volume)
    {
        Controller?.LevelSoundVolume = volume;
        // The song may be any of these three kinds, so all are refreshed without asking which one
        // the event has. This also runs when there was no controller to write to.
        scene.Refresh(DbModelType.Song, DbModelType.UserSound, DbModelType.ExternalTrack);
    }

    public void SetVoiceVolume(int volume)
    {
        // Without a target event the loop has nothing to go through, and characters without a
        // voice are passed over.
        foreach (var actor in eventEditor.TargetEvent?.CharacterController ?? [])
            actor.GetCharacterControllerFaceVoiceController()?.VoiceSoundVolume = volume;
        scene.Refresh(DbModelType.VoiceTrack);
    }

    public int GetActivationCue() => activationCueManager.GetMusicActivationCue(scene.Event);

    /// <summary>
    /// Being async void, it can't be awaited, and the caller can't catch what goes wrong after the
    /// first wait; onCompleted is the only sign of the end.
    /// </summary>
    public async void ChangeSong(IPlayableMusic? song, int activationCue, Action<IAsset?>? onCompleted)
    {
        var (isWritten, asset) = await audioChanger.Run(song, ev => musicApplier.ApplyMusicToEvent(ev, song, activationCue));
        // When the change wasn't written, neither the callback nor the event follows, so a caller
        // can't count on onCompleted being called.
        if (!isWritten) return;

        onCompleted?.Invoke(asset);
        // Removing the song, with null, calls onCompleted but doesn't raise SongChanged.
        if (song is not null) SongChanged?.Invoke();
    }

    public void ApplyFromTargetEventOn(IPlayableMusic? music, int activationCue, Action? onApplied, int? volume)
    {
        // Checked before anything is written, so a refused song leaves the level as it was. Null
        // means no music and needs no licence.
        if (music is not null && !CanUseForReplacing(music, activationCue, out var reason)) throw new InvalidOperationException(reason);

        musicApplier.ApplyMusicToLevel(context.GetRequiredLevel(), music, scene.Event.Id, activationCue, volume);
        // onApplied is called from the load, so it comes after the level has been changed; with
        // null nothing is loaded and it isn't called.
        if (music is not null) assetManager.Load(music, _ => onApplied?.Invoke());
    }

    public bool CanUseForRecording(IPlayableMusic song, out string? reason)
    {
        reason = null;
        // For a song without a licence the right side isn't evaluated: the answer is true, reason
        // stays null and no level is asked for.
        return !song.IsLicensed() || licensedMusicRules.CanUseForNewRecording(context.GetRequiredLevel(), song.Id, out reason);
    }

    /// <summary>Below 0 when the licensed song may not be recorded any further.</summary>
    public float GetAllowedSecondsForNextRecording(long externalSongId) =>
        licensedMusicRules.GetAllowedDurationForNextRecordingInSec(context.GetRequiredLevel(), externalSongId);

    public bool CanUseForReplacing(IPlayableMusic song, int activationCue, out string? reason)
    {
        reason = null;
        // Only external tracks fall under the licence rules; any other kind passes at once, with
        // reason null.
        if (song is not ExternalTrackInfo track) return true;

        var (level, ev) = (context.GetRequiredLevel(), scene.Event);
        var isAllowed = licensedMusicRules.CanUseForReplacing(level, ev.Id, track.Id, activationCue, ev.GetExternalTrackId(), out reason);
        if (!isAllowed) return false;

        // Counts the tracks as they would be after the swap, not as they are now, because the new
        // track may push out one that is already counted.
        var count = musicApplier.GetExternalTracksCountAfterReplacing(level, track, ev.Id);
        // Reaching the limit is allowed: if it were 3, a count of 3 would pass and 4 would set
        // reason. The result below rests on reason alone.
        if (count > licensedMusicRules.MusicCountPerLevelLimit) reason = LicensedMusicUsageManager.TooManySongs;
        return reason is null;
    }

    public void KeepUsedLicensedSongs()
    {
        // Emptied before the loop registers songs again, so that marks from an earlier call don't
        // linger for songs no longer in use.
        licensedMusicProvider.ClearAutoKeepInCacheRegister();
        var loaded = assetManager.GetAllLoadedAssets(DbModelType.ExternalTrack).OfType<IAudioAsset>().ToList();
        foreach (var id in GetUsedLicensedSongs().Where(id => !licensedMusicProvider.IsKeptByCache(id)))
        {
            // A loaded clip is kept at once, and any other is marked to be kept when it loads.
            // With songs 5 and 8 in use and only 5 loaded, 5 is kept now and 8 later.
            if (loaded.Find(track => track.Id == id)?.Clip is { } clip) licensedMusicProvider.KeepClipInMemoryCache(id, clip);
            else licensedMusicProvider.KeepInCacheWhenLoaded(id);
        }
    }

    public void ReleaseUnusedLicensedSongs()
    {
        // Kept 4, 5 and 9 with 5 in use gives 4 and 9. ToArray fixes the result, as the last loop
        // removes clips from the cache that this query reads.
        var unused = licensedMusicProvider.KeptInMemoryClipIds.Except(GetUsedLicensedSongs()).ToArray();
        foreach (var track in assetManager.GetAllLoadedAssets(DbModelType.ExternalTrack).Where(track => unused.Contains(track.Id)))
            assetManager.Unload(track);

        // Goes through all unused ids, not just those with a loaded asset, so a clip that sits
        // only in the cache is let go too.
        foreach (var id in unused)
        {
            licensedMusicProvider.RemoveFromInMemoryCache(id);
            licensedMusicProvider.DontKeepAfterLoading(id);
        }
    }

    /// <summary>
    /// Prepares the provider when the container injects this class, ahead of the keep and release
    /// calls.
    /// </summary>
    [Inject]
    private void Construct() => licensedMusicProvider.Initialize();

    /// <summary>
    /// Union adds the target event's own song, which the level's list may lack, and drops doubles:
    /// 5 and 8 in the level with 8 in the event gives 5, 8, while 9 in the event gives 5, 8, 9.
    /// </summary>
    private IEnumerable<long> GetUsedLicensedSongs() =>
        context.GetRequiredLevel().GetUsedLicensedSongsIds().Union(Controller?.ExternalTrackId is { } id ? [id] : []);
}
