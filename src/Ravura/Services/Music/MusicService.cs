using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

public interface IMusicService
{
    /// <summary>Sounds of all three kinds by their ids, in one request.</summary>
    Task<Result<SoundsResult>> GetSounds(long[] songIds, long[] userSoundIds, long[] externalSongIds, CancellationToken token = default);
}

public sealed class MusicService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : AssetServiceBase(host, requestHelper, serializer), IMusicService
{
    public Task<Result<SoundsResult>> GetSounds(
        long[] songIds, long[] userSoundIds, long[] externalSongIds, CancellationToken token = default) =>
        SendRequestForSingleModel<SoundsResult>(
            BuildUrl("Sounds"), token, body: new { SongIds = songIds, UserSoundIds = userSoundIds, ExternalSongIds = externalSongIds });
}
