using Extensions;
using Ravura.Models.VideoServer;
using Ravura.Results;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Gathers the sounds of a video: its songs, its user sounds, and those licensed tracks that can still be had.</summary>
public sealed class UsedVideoSoundsLoader(IMusicRavura ravura, Video video) : IDisposable
{
    private readonly LatestAttempt _request = new();

    /// <summary>Null when the server has answered with an error.</summary>
    public async Task<List<UsedSoundItemModel>?> GetVideoSoundsAsync()
    {
        var token = _request.Begin();
        var songIds = (video.Songs ?? []).ToLookup(song => song.IsExternal, song => song.Id);
        long[] userSoundIds = [.. (video.UserSounds ?? []).Select(sound => sound.Id)];
        var result = await ravura.GetSounds([.. songIds[false]], userSoundIds, [.. songIds[true]], token);
        if (!result.IsSuccess) return result.IsError ? null : [];

        var sounds = result.Model;
        return
        [
            .. (sounds.Songs ?? []).Select(song => new UsedSoundItemModel(song, song.IsFavorite, song.UsageCount)),
            .. (sounds.UserSounds ?? []).Select(sound => new UsedSoundItemModel(sound, sound.IsFavorite, sound.UsageCount)),
            .. await GetTracks([.. (sounds.ExternalSongs ?? []).Where(song => song.IsAvailable)], token),
        ];
    }

    public void Dispose() => _request.Cancel();

    private async Task<IEnumerable<UsedSoundItemModel>> GetTracks(ExternalSongShortInfo[] songs, CancellationToken token)
    {
        if (songs.Length == 0) return [];

        var details = await ravura.GetBatchTrackDetails(songs.Select(song => song.Id), token);
        if (!details.IsSuccess) return [];

        // By id, since the provider leaves out the tracks that it refuses.
        return songs.Join(details.Models, song => song.Id, track => track.Id,
            (song, track) => new UsedSoundItemModel(track, song.IsFavorite, song.UsageCount));
    }
}
