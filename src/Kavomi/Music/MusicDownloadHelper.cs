/*
 * Gets audio clips, covers and licence answers for sounds of different kinds, choosing the source
 * by the kind. Sound downloads return at once and answer through callbacks, whereas covers and
 * checks are awaited. StreamSound tries the file on the device and falls back to DownloadSound,
 * which leads to one of the two DownloadMusic overloads. DownloadCover likewise branches to a song
 * thumbnail, a track cover or the owner's portrait. The one state kept here is the set of tracks
 * known to have no cover.
 */
using Extensions;
using Models;
using Modules.Sound;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;
using SoundType = Ravura.Models.ClientServer.Assets.SoundType;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Fetches sounds and their covers for the UI. A cancelled download calls neither callback.</summary>
public sealed class MusicDownloadHelper(
    IRavura ravura,
    ILicensedMusicProvider licensedMusicProvider,
    SnackBarHelper snackBarHelper,
    CharacterThumbnailsDownloader characterThumbnailsDownloader)
{
    public static string ExternalTrackIsNotAvailableMessage => Terms.Current.Get("TRACK_NOT_IN_COUNTRY");

    /// <summary>
    /// Compared with the whole error message of a track request to tell a refusal from other
    /// failures.
    /// </summary>
    private const string MUSIC_IS_NOT_AVAILABLE_ERROR_MESSAGE = "Unauthorized";

    /// <summary>Their provider has said so, and need not be asked again.</summary>
    private readonly HashSet<long> _tracksWithoutCover = [];

    /// <summary>A sound of any kind, from where that kind is kept.</summary>
    public void DownloadSound(IPlayableMusic sound, Action<AudioClip>? onSuccess, Action<string?>? onFail, CancellationToken token)
    {
        // The key's type is asked first, so a favourite that stands for a licensed track also goes
        // by its id. Other favourites are turned into their asset before the download.
        if (sound.GetKey().Type == SoundType.ExternalSong) DownloadMusic(sound.Id, onSuccess, onFail, token);
        else DownloadMusic(sound is FavouriteMusicInfo favourite ? favourite.GetSoundAsset() : sound.Unwrap(), onSuccess, onFail, token);
    }

    /// <summary>The same for playing from the start: a song that is on this device sounds before it has been decoded.</summary>
    public async void StreamSound(IPlayableMusic sound, Action<AudioClip> onSuccess, Action<string?>? onFail, CancellationToken token)
    {
        // Only a SongInfo with an Ogg main file can be streamed; for anything else this is null
        // and the ordinary download runs.
        var file = (sound as SongInfo)?.Files?.Find(file => file is { FileType: FileType.MainFile, Extension: FileExtension.Ogg });
        // HasCached is asked first, so a song that is not on the device is not fetched here but
        // left to DownloadSound.
        var stored = file is not null && ravura.HasCached(sound, file) ? await ravura.FetchMainAssetAsync(sound, file, token) : null;
        // The token may have been cancelled during the await, and neither callback may run then.
        if (token.IsCancellationRequested) return;

        if (TryStream(stored?.FilePath) is { } clip) onSuccess(clip);
        else DownloadSound(sound, onSuccess, onFail, token);
    }

    /// <summary>
    /// Returns before the clip is there, so the outcome reaches the caller only through the
    /// callbacks. The entity must be a sound, since the loaded object is cast to AudioClip.
    /// </summary>
    public async void DownloadMusic(
        IFilesAttachedEntity song, Action<AudioClip>? onSuccess = null, Action<string?>? onFail = null, CancellationToken token = default)
    {
        var result = await ravura.GetAssetAsync(song, cacheFile: true, token);
        // The token is checked besides the result, because a cancellation can come when the
        // request has already succeeded. Such a clip is dropped.
        if (result.IsRequestCanceled || token.IsCancellationRequested) Warn($"Song download has canceled # id: {song.Id}");
        else if (result.IsSuccess) onSuccess?.Invoke((AudioClip)result.Object);
        else onFail?.Invoke(result.ErrorMessage);
    }

    /// <summary>
    /// The overload for licensed tracks, which come from their own provider by id rather than as an
    /// entity with files.
    /// </summary>
    public async void DownloadMusic(
        long trackId, Action<AudioClip>? onSuccess = null, Action<string?>? onFail = null, CancellationToken token = default)
    {
        var response = await licensedMusicProvider.GetExternalTrackClip(trackId, token);
        if (response.RequestCancelled || token.IsCancellationRequested) return;

        if (response.AudioClip != null) onSuccess?.Invoke(response.AudioClip);
        else onFail?.Invoke(response.ErrorMessage);
    }

    public void KeepInCache(long externalTrackId, AudioClip clip) => licensedMusicProvider.KeepClipInMemoryCache(externalTrackId, clip);

    /// <summary>The cover of a sound of any kind, or null; that of a user sound is its owner's portrait. The caller owns it.</summary>
    public Task<Texture?> DownloadCover(IPlayableMusic sound, CancellationToken token) => sound switch
    {
        SongInfo song => DownloadThumbnail(song, Resolution._128x128, token),
        ExternalTrackInfo track => DownloadThumbnail(track, token),
        FavouriteMusicInfo favourite => DownloadFavoriteSoundThumbnail(favourite, token),
        _ => DownloadPortrait(sound.GetOwner(), token),
    };

    public async Task<Texture?> DownloadThumbnail(IFilesAttachedEntity song, Resolution resolution, CancellationToken token = default) =>
        (await ravura.GetThumbnailAsync(song, resolution, cacheFile: true, token)).Object as Texture;

    public async Task<Texture?> DownloadThumbnail(ExternalTrackInfo track, CancellationToken token = default)
    {
        // Tracks built from a favourite carry only an id, so their address is looked up first.
        // FindCover writes it into the track, and a later call with the same object skips the
        // lookup.
        if (string.IsNullOrEmpty(track.ThumbnailUrl) && !_tracksWithoutCover.Contains(track.Id)) await FindCover(track, token);
        if (string.IsNullOrEmpty(track.ThumbnailUrl)) return null;

        return (await ravura.DownloadExternalTrackThumbnail(track.ThumbnailUrl, token)).Model;
    }

    /// <summary>
    /// A favourite holds no cover address. For a licensed track with id 7, a new track with just
    /// that id is passed on, and DownloadThumbnail looks up the rest.
    /// </summary>
    public Task<Texture?> DownloadFavoriteSoundThumbnail(FavouriteMusicInfo favourite, CancellationToken token = default) =>
        favourite.Type switch
        {
            SoundType.UserSound => DownloadPortrait(favourite.Owner, token),
            SoundType.ExternalSong => DownloadThumbnail(new ExternalTrackInfo { Id = favourite.Id }, token),
            _ => DownloadThumbnail(favourite.GetSoundAsset(), Resolution._128x128, token),
        };

    /// <summary>Whether the provider lets this user play the track; true where there is none.</summary>
    public async Task<bool> CheckIfMusicAvailableAsync(long? externalTrackId, bool showSnackBar = true)
    {
        // Without a licensed track there is nothing to ask, so no request is sent.
        if (externalTrackId is not { } id) return true;

        var result = await ravura.GetTrackDetails(id);
        if (showSnackBar && result.IsError)
        {
            var isRefused = result.ErrorMessage == MUSIC_IS_NOT_AVAILABLE_ERROR_MESSAGE;
            snackBarHelper.ShowFailSnackBar(isRefused ? ExternalTrackIsNotAvailableMessage : Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        }

        // Any failed request counts as not available, not just a refusal; the two differ only in
        // the message shown.
        return result.IsSuccess;
    }

    public Task<bool> CheckIfMusicAvailableAsync(Event? ev, bool showSnackBar = true) =>
        CheckIfMusicAvailableAsync(ev?.GetExternalTrackId(), showSnackBar);

    /// <summary>
    /// Loads the level first. If that fails the answer is false and no track is checked.
    /// </summary>
    public async Task<bool> CheckIfMusicAvailableForLevelAsync(long levelId, bool showSnackBar = true)
    {
        var level = await ravura.GetLevel(levelId);
        if (showSnackBar) snackBarHelper.ShowIfFailed(level, $"Failed to get the level {levelId}: ", Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        return level.IsSuccess && await CheckIfAllMusicAvailableAsync(level.Model, showSnackBar);
    }

    /// <summary>Whether all the licensed tracks of a level may be played.</summary>
    public async Task<bool> CheckIfAllMusicAvailableAsync(LevelFullData level, bool showSnackBar = true)
    {
        // The checks run side by side, and each failing one shows its own message when
        // showSnackBar is set.
        var checks = (level.ExternalSongs ?? []).Select(song => CheckIfMusicAvailableAsync(song.ExternalTrackId, showSnackBar));
        // Answers of true, false, true give false. A level without licensed tracks gives an empty
        // array and therefore true.
        return !(await Task.WhenAll(checks)).Contains(false);
    }

    /// <summary>
    /// Null stands both for no path and for a file that can't be read or decoded, so StreamSound
    /// has one fallback for both.
    /// </summary>
    private static AudioClip? TryStream(string? path)
    {
        try
        {
            return path is null ? null : AudioClip.Stream(File.ReadAllBytes(path));
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException)
        {
            return null; // the download replaces a damaged file
        }
    }

    private static void Warn(string text) => Log.Warning($"[{nameof(MusicDownloadHelper)}] {text}");

    private async Task FindCover(ExternalTrackInfo track, CancellationToken token)
    {
        var details = await ravura.GetTrackDetails(track.Id, token);
        track.ThumbnailUrl = details.Model?.ThumbnailUrl;
        // Only a successful answer without an address is remembered. After a failed or cancelled
        // request the track stays out of the set and is asked about again next time.
        if (details.IsSuccess && string.IsNullOrEmpty(track.ThumbnailUrl)) _tracksWithoutCover.Add(track.Id);
    }

    /// <summary>
    /// A sound without an owner has no portrait, and gets null without a request.
    /// </summary>
    private async Task<Texture?> DownloadPortrait(GroupShortInfo? owner, CancellationToken token) => owner is null
        ? null
        : await characterThumbnailsDownloader.GetCharacterThumbnailByUserGroupId(owner.Id, Resolution._128x128, token);
}
