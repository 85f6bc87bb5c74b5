using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

/// <summary>The library of songs that belong to the app.</summary>
public interface ISongService
{
    Task<Result<SongInfo>> GetSongAsync(long id, CancellationToken token = default);
    Task<ArrayResult<SongInfo>> GetSongsAsync(
        int take, int skip, string? filter = null, long? genreId = null, long[]? songIds = null, bool commercialOnly = false,
        long? emotionId = null, CancellationToken token = default);
}

public sealed class SongService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : AssetServiceBase(host, requestHelper, serializer), ISongService
{
    private const string END_POINT = "Song";

    public Task<Result<SongInfo>> GetSongAsync(long id, CancellationToken token = default) =>
        SendRequestForSingleModel<SongInfo>(BuildUrl($"{END_POINT}/{id}"), token);

    public Task<ArrayResult<SongInfo>> GetSongsAsync(
        int take, int skip, string? filter = null, long? genreId = null, long[]? songIds = null, bool commercialOnly = false,
        long? emotionId = null, CancellationToken token = default) =>
        SendRequestForListModels<SongInfo>(BuildUrl(END_POINT), token, new
        {
            Take = take,
            Skip = skip,
            Name = filter,
            GenreId = genreId,
            Ids = songIds,
            CommercialOnly = commercialOnly,
            EmotionId = emotionId,
        });
}
