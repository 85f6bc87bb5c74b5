/*
 * Forwards requests about songs, users' sounds, favourites, external tracks and promoted songs to
 * seven services. Each method picks one service field and passes it to Ask with a lambda that
 * makes the call, so the methods hold no state of their own. BuildMusicServices fills the fields
 * from one host provider and the current request helper, and has to run again after a new login so
 * that the services use the new helper.
 */
using Engine;
using Ravura.Authorization;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer;
using Ravura.Results;
using Ravura.Services._7Digital;
using Ravura.Services._7Digital.Models;
using Ravura.Services._7Digital.Models.PlaylistModels;
using Ravura.Services.Advertising;

namespace Ravura;

/// <summary>Songs, users' sounds and licensed music.</summary>
public sealed partial class ServerRavura
{
    /// <summary>
    /// This field and the six below are nullable because they have no value until
    /// BuildMusicServices has run. Ask takes them as they are.
    /// </summary>
    private ISongService? _songService;
    private IUserSoundsService? _userSoundsService;
    private IMusicService? _musicService;
    private IFavouriteMusicService? _favouriteMusicService;
    private IMusicProviderService? _musicProviderService;
    private IExternalTrackSearchService? _externalTrackSearchService;
    private IAdvertisingService? _advertisingService;

    public Task<Result<SongInfo>> GetSongAsync(long id, CancellationToken token = default) =>
        Ask(_songService, service => service.GetSongAsync(id, token), token);

    /// <summary>
    /// The optional filters are passed on unchanged, null included. Callers should name them,
    /// because genreId and emotionId are both long? and stand far apart in the list.
    /// </summary>
    public Task<ArrayResult<SongInfo>> GetSongsAsync(
        int take, int skip, string? filter = null, long? genreId = null, long[]? songIds = null, bool commercialOnly = false,
        long? emotionId = null, CancellationToken token = default) =>
        Ask(_songService, service => service.GetSongsAsync(take, skip, filter, genreId, songIds, commercialOnly, emotionId, token), token);

    public Task<Result<UserSoundFullInfo>> GetUserSoundAsync(long id, CancellationToken token = default) =>
        Ask(_userSoundsService, service => service.GetUserSoundAsync(id, token), token);

    public Task<ArrayResult<UserSoundFullInfo>> GetUserSoundsAsync(int take, int skip, CancellationToken token = default) =>
        Ask(_userSoundsService, service => service.GetUserSoundsAsync(take, skip, token), token);

    public Task<ArrayResult<TrendingUserSound>> GetTrendingUserSoundsAsync(
        string? searchQuery, int take, int skip, CancellationToken token = default) =>
        Ask(_userSoundsService, service => service.GetTrendingUserSoundsAsync(searchQuery, take, skip, token), token);

    /// <summary>
    /// Offers no cancellation, so a caller cannot give up on a sound while it is being created.
    /// </summary>
    public Task<Result<UserSoundFullInfo>> CreateUserSoundAsync(CreateUserSoundModel model) =>
        Ask(_userSoundsService, service => service.CreateUserSoundAsync(model));

    /// <summary>
    /// Can be cancelled although it changes something. A cancelled call does not prove that the old
    /// name is still there, since the server may have received the request before.
    /// </summary>
    public Task<Result<UserSoundFullInfo>> UpdateUserSoundNameAsync(long id, string name, CancellationToken token = default) =>
        Ask(_userSoundsService, service => service.UpdateUserSoundNameAsync(id, name, token), token);

    /// <summary>
    /// Three arrays of ids of the same type, told apart only by position: songs, then users'
    /// sounds, then external songs. A swap compiles and asks for the wrong kind.
    /// </summary>
    public Task<Result<SoundsResult>> GetSounds(
        long[] songIds, long[] userSoundIds, long[] externalSongIds, CancellationToken token = default) =>
        Ask(_musicService, service => service.GetSounds(songIds, userSoundIds, externalSongIds, token), token);

    public Task<ArrayResult<FavouriteMusicInfo>> GetFavouriteSoundList(
        int take, int skip, bool commercialOnly = false, CancellationToken token = default) =>
        Ask(_favouriteMusicService, service => service.GetFavouriteSoundList(take, skip, commercialOnly, token), token);

    /// <summary>
    /// The id alone does not say which kind of sound is meant, so soundType goes with it. Removal
    /// needs the same pair.
    /// </summary>
    public Task<Result<FavouriteMusicInfo>> AddSoundToFavouriteList(SoundType soundType, long id) =>
        Ask(_favouriteMusicService, service => service.AddSoundToFavouriteList(soundType, id));

    public Task<Result> RemoveSoundFromFavouriteList(SoundType soundType, long id) =>
        Ask(_favouriteMusicService, service => service.RemoveSoundFromFavouriteList(soundType, id));

    /// <summary>
    /// Counts in pages and asks _musicProviderService. SearchExternalTracks, which differs in name
    /// only by the missing Async, goes to _externalTrackSearchService, counts with takeNext and
    /// skip and returns TrackInfo, so the two cannot stand in for each other.
    /// </summary>
    public Task<ArrayResult<ExternalTrackInfo>> SearchExternalTracksAsync(
        string? search, int pageNumber, CancellationToken token = default) =>
        Ask(_musicProviderService, service => service.SearchExternalTracksAsync(search, pageNumber, token), token);

    public Task<Result<Texture>> DownloadExternalTrackThumbnail(string url, CancellationToken token = default) =>
        Ask(_musicProviderService, service => service.DownloadExternalTrackThumbnail(url, token), token);

    public Task<Result<AudioClip>> DownloadExternalTrackClip(long trackId, CancellationToken token = default) =>
        Ask(_musicProviderService, service => service.DownloadExternalTrackClip(trackId, token), token);

    public Task<Result<ExternalTrackInfo>> GetTrackDetails(long trackId, CancellationToken token = default) =>
        Ask(_musicProviderService, service => service.GetTrackDetails(trackId, token), token);

    /// <summary>
    /// The sequence is passed on without being enumerated here, so a lazy query runs only when the
    /// service reads it. Hand over a list if its source may change meanwhile.
    /// </summary>
    public Task<TracksDetailsResult> GetBatchTrackDetails(IEnumerable<long> trackIds, CancellationToken token = default) =>
        Ask(_musicProviderService, service => service.GetBatchTrackDetails(trackIds, token), token);

    /// <summary>
    /// Unlike the other lists here it can reach both ways from targetId, with one count for each
    /// direction. Both counts are ints, takePrevious first.
    /// </summary>
    public Task<ArrayResult<PlaylistInfo>> GetExternalPlaylists(
        string? targetId, int takePrevious, int takeNext, CancellationToken token = default) =>
        Ask(_musicProviderService, service => service.GetExternalPlaylists(targetId, takePrevious, takeNext, token), token);

    public Task<ArrayResult<TrackInfo>> SearchExternalTracks(
        string? searchQuery, int takeNext, int skip, CancellationToken token = default) =>
        Ask(_externalTrackSearchService, service => service.SearchExternalTracks(searchQuery, takeNext, skip, token), token);

    public Task<ArrayResult<PromotedSong>> GetPromotedSongs(int take, int skip, CancellationToken token = default) =>
        Ask(_advertisingService, service => service.GetPromotedSongs(take, skip, token), token);

    /// <summary>
    /// _filesUploader and _assetsCache have to be set before this runs, because the users' sounds
    /// service receives both and nothing here checks them for null.
    /// </summary>
    private void BuildMusicServices(IHostProvider hosts)
    {
        _songService = new SongService(hosts.ClientServerHost, _requestHelper, _serializer);
        _userSoundsService = new UserSoundsService(hosts.ClientServerHost, _requestHelper, _serializer, _filesUploader!, _assetsCache!);
        _musicService = new MusicService(hosts.ClientServerHost, _requestHelper, _serializer);
        _favouriteMusicService = new FavouriteMusicService(hosts.ClientServerHost, _requestHelper, _serializer);
        // Besides the host it gets two settings of the backend, one for the provider and one for
        // the clips. The other services here manage with the host and the shared helpers.
        _musicProviderService = new MusicProviderService(
            hosts.ClientServerHost, _requestHelper, _serializer, _options.Backend.MusicProvider, _options.Backend.MusicClips);
        _externalTrackSearchService = new ExternalTrackSearchService(hosts.ClientServerHost, _requestHelper, _serializer);
        _advertisingService = new AdvertisingService(hosts.ClientServerHost, _requestHelper, _serializer);
    }
}
