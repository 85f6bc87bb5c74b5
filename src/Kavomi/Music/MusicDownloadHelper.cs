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

    private const string MUSIC_IS_NOT_AVAILABLE_ERROR_MESSAGE = "Unauthorized";

    /// <summary>A sound of any kind, from where that kind is kept.</summary>
    public void DownloadSound(IPlayableMusic sound, Action<AudioClip>? onSuccess, Action<string?>? onFail, CancellationToken token)
    {
        if (sound.GetKey().Type == SoundType.ExternalSong) DownloadMusic(sound.Id, onSuccess, onFail, token);
        else DownloadMusic(sound is FavouriteMusicInfo favourite ? favourite.GetSoundAsset() : sound.Unwrap(), onSuccess, onFail, token);
    }

    /// <summary>The same for playing from the start: a song that is on this device sounds before it has been decoded.</summary>
    public async void StreamSound(IPlayableMusic sound, Action<AudioClip> onSuccess, Action<string?>? onFail, CancellationToken token)
    {
        var file = (sound as SongInfo)?.Files?.Find(file => file is { FileType: FileType.MainFile, Extension: FileExtension.Ogg });
        var stored = file is not null && ravura.HasCached(sound, file) ? await ravura.FetchMainAssetAsync(sound, file, token) : null;
        if (token.IsCancellationRequested) return;

        if (TryStream(stored?.FilePath) is { } clip) onSuccess(clip);
        else DownloadSound(sound, onSuccess, onFail, token);
    }

    public async void DownloadMusic(
        IFilesAttachedEntity song, Action<AudioClip>? onSuccess = null, Action<string?>? onFail = null, CancellationToken token = default)
    {
        var result = await ravura.GetAssetAsync(song, cacheFile: true, token);
        if (result.IsRequestCanceled || token.IsCancellationRequested) Warn($"Song download has canceled # id: {song.Id}");
        else if (result.IsSuccess) onSuccess?.Invoke((AudioClip)result.Object);
        else onFail?.Invoke(result.ErrorMessage);
    }

    public async void DownloadMusic(
        long trackId, Action<AudioClip>? onSuccess = null, Action<string?>? onFail = null, CancellationToken token = default)
    {
        var response = await licensedMusicProvider.GetExternalTrackClip(trackId, token);
        if (response.RequestCancelled || token.IsCancellationRequested) return;

        if (response.AudioClip != null) onSuccess?.Invoke(response.AudioClip);
        else onFail?.Invoke(response.ErrorMessage);
    }

    public void KeepInCache(long externalTrackId, AudioClip clip) => licensedMusicProvider.KeepClipInMemoryCache(externalTrackId, clip);

    /// <summary>The cover of a sound of any kind; for a user sound that is its owner's portrait. The caller owns the texture.</summary>
    public void DownloadCover(IPlayableMusic sound, Action<Texture> onSuccess, Action<string?>? onFail, CancellationToken token)
    {
        switch (sound)
        {
            case SongInfo song:
                DownloadThumbnail(song, Resolution._128x128, onSuccess, onFail, token);
                break;
            case ExternalTrackInfo track:
                DownloadThumbnail(track, onSuccess, onFail, token);
                break;
            case FavouriteMusicInfo favourite:
                DownloadFavoriteSoundThumbnail(favourite, onSuccess, onFail, token);
                break;
            default:
                DownloadPortrait(sound.GetOwner(), onSuccess, onFail, token);
                break;
        }
    }

    public async void DownloadThumbnail(
        IFilesAttachedEntity song, Resolution resolution, Action<Texture>? onSuccess = null, Action<string?>? onFail = null,
        CancellationToken token = default)
    {
        var result = await ravura.GetThumbnailAsync(song, resolution, cacheFile: true, token);
        if (result.IsRequestCanceled) Warn($"Thumbnail loading has canceled # song id: {song.Id}");
        else if (result.IsSuccess) onSuccess?.Invoke((Texture)result.Object);
        else onFail?.Invoke(result.ErrorMessage);
    }

    public async void DownloadThumbnail(
        ExternalTrackInfo? trackInfo, Action<Texture>? onSuccess = null, Action<string?>? onFail = null, CancellationToken token = default)
    {
        if (trackInfo is null) return;

        if (string.IsNullOrEmpty(trackInfo.ThumbnailUrl))
        {
            var details = await ravura.GetTrackDetails(trackInfo.Id, token);
            if (details.IsError) Log.Error(details.ErrorMessage ?? "");
            if (string.IsNullOrEmpty(details.Model?.ThumbnailUrl)) return;

            trackInfo.ThumbnailUrl = details.Model.ThumbnailUrl;
        }

        var result = await ravura.DownloadExternalTrackThumbnail(trackInfo.ThumbnailUrl, token);
        if (result.IsRequestCanceled) Warn($"External track thumbnail download has canceled # id: {trackInfo.Id}");
        else if (result.IsSuccess) onSuccess?.Invoke(result.Model);
        else onFail?.Invoke(result.ErrorMessage);
    }

    public void DownloadFavoriteSoundThumbnail(
        FavouriteMusicInfo favourite, Action<Texture>? onSuccess = null, Action<string?>? onFail = null, CancellationToken token = default)
    {
        if (favourite.Type == SoundType.UserSound) DownloadPortrait(favourite.Owner, onSuccess, onFail, token);
        else if (favourite.Type == SoundType.ExternalSong) DownloadTrackThumbnail(favourite.Id, onSuccess, onFail, token);
        else DownloadThumbnail(favourite.GetSoundAsset(), Resolution._128x128, onSuccess, onFail, token);
    }

    /// <summary>Whether the provider lets this user play the track; true where there is none.</summary>
    public async Task<bool> CheckIfMusicAvailableAsync(long? externalTrackId, bool showSnackBar = true)
    {
        if (externalTrackId is not { } id) return true;

        var result = await ravura.GetTrackDetails(id);
        if (showSnackBar && result.IsError)
        {
            var isRefused = result.ErrorMessage == MUSIC_IS_NOT_AVAILABLE_ERROR_MESSAGE;
            snackBarHelper.ShowFailSnackBar(isRefused ? ExternalTrackIsNotAvailableMessage : Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        }

        return result.IsSuccess;
    }

    public Task<bool> CheckIfMusicAvailableAsync(Event? ev, bool showSnackBar = true) =>
        CheckIfMusicAvailableAsync(ev?.GetExternalTrackId(), showSnackBar);

    public async Task<bool> CheckIfMusicAvailableForLevelAsync(long levelId, bool showSnackBar = true)
    {
        var level = await ravura.GetLevel(levelId);
        if (showSnackBar) snackBarHelper.ShowIfFailed(level, $"Failed to get the level {levelId}: ", Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        return level.IsSuccess && await CheckIfAllMusicAvailableAsync(level.Model, showSnackBar);
    }

    /// <summary>Whether all the licensed tracks of a level may be played.</summary>
    public async Task<bool> CheckIfAllMusicAvailableAsync(LevelFullData level, bool showSnackBar = true)
    {
        var checks = (level.ExternalSongs ?? []).Select(song => CheckIfMusicAvailableAsync(song.ExternalTrackId, showSnackBar));
        return !(await Task.WhenAll(checks)).Contains(false);
    }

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

    private async void DownloadTrackThumbnail(long trackId, Action<Texture>? onSuccess, Action<string?>? onFail, CancellationToken token)
    {
        var details = await ravura.GetTrackDetails(trackId, token);
        if (details.IsSuccess) DownloadThumbnail(details.Model, onSuccess, onFail, token);
        else if (details.IsError) onFail?.Invoke(details.ErrorMessage);
    }

    private void DownloadPortrait(GroupShortInfo? owner, Action<Texture>? onSuccess, Action<string?>? onFail, CancellationToken token)
    {
        if (owner is null) return;

        characterThumbnailsDownloader.GetCharacterThumbnailByUserGroupId(owner.Id, Resolution._128x128, onSuccess, onFail, token);
    }
}
