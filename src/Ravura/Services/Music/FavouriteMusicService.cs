/*
 * Lists, adds and removes favourite sounds at one backend end point, where adding and removing a
 * sound use the same address and differ in the HTTP method, POST or DELETE.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Assets;

public interface IFavouriteMusicService
{
    Task<ArrayResult<FavouriteMusicInfo>> GetFavouriteSoundList(
        int take, int skip, bool commercialOnly = false, CancellationToken token = default);
    Task<Result<FavouriteMusicInfo>> AddSoundToFavouriteList(SoundType soundType, long id);
    Task<Result> RemoveSoundFromFavouriteList(SoundType soundType, long id);
}

public sealed class FavouriteMusicService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : AssetServiceBase(host, requestHelper, serializer), IFavouriteMusicService
{
    private const string END_POINT = "favorite-sound";

    public Task<ArrayResult<FavouriteMusicInfo>> GetFavouriteSoundList(
        int take, int skip, bool commercialOnly = false, CancellationToken token = default) =>
        SendRequestForListModels<FavouriteMusicInfo>(
            BuildUrl($"{END_POINT}?take={take}&skip={skip}&commercialOnly={commercialOnly}"), token);

    public Task<Result<FavouriteMusicInfo>> AddSoundToFavouriteList(SoundType soundType, long id)
    {
        var url = GetModifyFavouriteListUrl(soundType, id);
        // The address doubles as the key for SendInTurn, and removing passes the same one, so both
        // kinds of change to a sound share one turn. A different key in either method would part
        // them.
        return SendInTurn(url, () => SendPostRequest<FavouriteMusicInfo>(url));
    }

    public Task<Result> RemoveSoundFromFavouriteList(SoundType soundType, long id)
    {
        var url = GetModifyFavouriteListUrl(soundType, id);
        return SendInTurn(url, () => SendDeleteRequest(url));
    }

    /// <summary>
    /// The type goes out as its number: id 42 with a type of value 3 gives "favorite-sound/42/3",
    /// so renumbering SoundType would change the addresses.
    /// </summary>
    private string GetModifyFavouriteListUrl(SoundType soundType, long id) => BuildUrl($"{END_POINT}/{id}/{(int)soundType}");
}
