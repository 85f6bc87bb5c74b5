using Ravura.Authorization;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;

namespace Ravura;

/// <summary>Songs, users' sounds and licensed music.</summary>
public sealed partial class ServerRavura
{
    private ISongService? _songService;
    private IMusicService? _musicService;
    private IFavouriteMusicService? _favouriteMusicService;

    public Task<Result<SongInfo>> GetSongAsync(long id, CancellationToken token = default) =>
        Ask(_songService, service => service.GetSongAsync(id, token), token);

    public Task<ArrayResult<SongInfo>> GetSongsAsync(
        int take, int skip, string? filter = null, long? genreId = null, long[]? songIds = null, bool commercialOnly = false,
        long? emotionId = null, CancellationToken token = default) =>
        Ask(_songService, service => service.GetSongsAsync(take, skip, filter, genreId, songIds, commercialOnly, emotionId, token), token);

    public Task<Result<SoundsResult>> GetSounds(
        long[] songIds, long[] userSoundIds, long[] externalSongIds, CancellationToken token = default) =>
        Ask(_musicService, service => service.GetSounds(songIds, userSoundIds, externalSongIds, token), token);

    public Task<ArrayResult<FavouriteMusicInfo>> GetFavouriteSoundList(
        int take, int skip, bool commercialOnly = false, CancellationToken token = default) =>
        Ask(_favouriteMusicService, service => service.GetFavouriteSoundList(take, skip, commercialOnly, token), token);

    public Task<Result<FavouriteMusicInfo>> AddSoundToFavouriteList(SoundType soundType, long id) =>
        Ask(_favouriteMusicService, service => service.AddSoundToFavouriteList(soundType, id));

    public Task<Result> RemoveSoundFromFavouriteList(SoundType soundType, long id) =>
        Ask(_favouriteMusicService, service => service.RemoveSoundFromFavouriteList(soundType, id));

    private void BuildMusicServices(IHostProvider hosts)
    {
        _songService = new SongService(hosts.ClientServerHost, _requestHelper, _serializer);
        _musicService = new MusicService(hosts.ClientServerHost, _requestHelper, _serializer);
        _favouriteMusicService = new FavouriteMusicService(hosts.ClientServerHost, _requestHelper, _serializer);
    }
}
