/*
 * Brings licensed tracks, covers, clips and playlists into the app's own models. A question to the
 * provider takes two steps: SignAsync has the backend sign the address and its parameters, then
 * the signed address is requested outside the backend. AskProvider does this for JSON answers,
 * DownloadExternalTrackClip by itself for sound. Covers are fetched directly, without signing.
 * Playlists start at the backend, which names them and their track ids, and the provider fills in
 * the tracks through the batch request.
 */
using Engine;
using Ravura.Files;
using Ravura.Http;
using Ravura.Models.ClientServer;
using Ravura.Modules.Serialization;
using Ravura.Results;
using Ravura.Services._7Digital.Models;
using Ravura.Services._7Digital.Models.PlaylistModels;
using Ravura.Services._7Digital.Models.TrackModels;

namespace Ravura.Services._7Digital;

/// <summary>The catalogue of licensed music, which an outside provider keeps.</summary>
public interface IMusicProviderService
{
    Task<ArrayResult<ExternalTrackInfo>> SearchExternalTracksAsync(string? search, int pageNumber, CancellationToken token = default);
    Task<Result<Texture>> DownloadExternalTrackThumbnail(string url, CancellationToken token = default);

    /// <summary>The first half minute of a track.</summary>
    Task<Result<AudioClip>> DownloadExternalTrackClip(long trackId, CancellationToken token = default);

    Task<Result<ExternalTrackInfo>> GetTrackDetails(long trackId, CancellationToken token = default);
    Task<TracksDetailsResult> GetBatchTrackDetails(IEnumerable<long> trackIds, CancellationToken token = default);

    /// <summary>The playlists that the backend has chosen, with their tracks.</summary>
    Task<ArrayResult<PlaylistInfo>> GetExternalPlaylists(
        string? targetId, int takePrevious, int takeNext, CancellationToken token = default);
}

/// <summary>The provider only answers what the backend has signed; this app holds no credential of its own.</summary>
public sealed class MusicProviderService(
    string url, IRequestHelper requestHelper, ISerializer serializer, string providerUrl, string previewClipsUrl)
    : ServiceBase(url, requestHelper, serializer), IMusicProviderService
{
    private const string USAGE_TYPE = "adsupportedstreaming";
    private const string BATCH = "1.2/track/details/batch";

    /// <summary>What every question about tracks says: for which use, and how large the covers are to be.</summary>
    private static readonly KeyValuePair<string, string>[] TERMS = [new("usageTypes", USAGE_TYPE), new("imageSize", "100")];

    public async Task<ArrayResult<ExternalTrackInfo>> SearchExternalTracksAsync(
        string? search, int pageNumber, CancellationToken token = default)
    {
        // An empty search gives an empty success without a request; a text of blanks does not
        // count as empty here.
        if (string.IsNullOrEmpty(search)) return ArrayResult<ExternalTrackInfo>.Success([]);

        var answer = await AskProvider("1.2/track/search", [.. TERMS, new("page", pageNumber.ToString()), new("q", search + "&")], token);
        if (!answer.IsSuccess) return ArrayResult<ExternalTrackInfo>.Error(answer.ErrorMessage, answer.HttpStatusCode);

        var page = DeserializeJson<TrackSearchResponse>(answer.Model)!;
        // The provider can report a failure within an HTTP success. The same body is then read a
        // second time, as an ErrorResponse, to get at the message.
        if (page.status == "error")
        {
            var reason = DeserializeJson<ErrorResponse>(answer.Model)?.Error?.message;
            return ArrayResult<ExternalTrackInfo>.Error("Searching for music tracks failed [Reason]: " + reason);
        }
        // A null at either level of the nested results gives an empty list.
        return ArrayResult<ExternalTrackInfo>.Success([.. (page.searchResults?.searchResult ?? []).Select(found => MapTrack(found.track))]);
    }

    public async Task<Result<ExternalTrackInfo>> GetTrackDetails(long trackId, CancellationToken token = default)
    {
        var answer = await AskProvider("1.2/track/details", [new("trackId", trackId.ToString()), .. TERMS], token);
        return answer.IsSuccess
            ? Result<ExternalTrackInfo>.Success(MapTrack(DeserializeJson<TrackDetail>(answer.Model)!.Track))
            : Result<ExternalTrackInfo>.Error(answer.ErrorMessage);
    }

    /// <summary>
    /// The ids 5 and 9 are asked for as "5,9". No ids make an empty text, which fails the length
    /// pattern and gives two empty lists without a request. The showErrors parameter goes along
    /// here and not for playlists, which use the tracks alone.
    /// </summary>
    public async Task<TracksDetailsResult> GetBatchTrackDetails(IEnumerable<long> trackIds, CancellationToken token = default) =>
        string.Join(',', trackIds) is { Length: > 0 } ids
            ? ReadTracks(await AskProvider(BATCH, [new("trackIds", ids), new("showErrors", "true"), .. TERMS], token))
            : TracksDetailsResult.Success([], []);

    public async Task<Result<AudioClip>> DownloadExternalTrackClip(long trackId, CancellationToken token = default)
    {
        // previewClipsUrl has to end with a slash, as the path is appended directly; the same
        // holds for providerUrl in AskProvider.
        var address = await SignAsync($"{previewClipsUrl}clip/{trackId}", [], token);
        if (!address.IsSuccess) return Result<AudioClip>.Error(address.ErrorMessage, address.HttpStatusCode);

        var request = RequestHelper.CreateOutsideRequest(address.Model.Url);
        request.AddHeader("Authorization", "Bearer " + address.Model.AuthorizationHeader);
        var response = await request.SendAsync(token);
        if (!response.IsSuccess) return Result<AudioClip>.Error(response.Message, response.StatusCode);

        // Decoding runs on a worker thread. Data that is no sound turns into an error whose status
        // code is still that of the successful download, so the message tells what went wrong.
        try
        {
            return Result<AudioClip>.Success(await Task.Run(() => AudioClip.Decode(response.Data), token));
        }
        catch (InvalidDataException exception)
        {
            return Result<AudioClip>.Error(exception.Message, response.StatusCode);
        }
    }

    public async Task<Result<Texture>> DownloadExternalTrackThumbnail(string url, CancellationToken token = default)
    {
        var response = await RequestHelper.CreateOutsideRequest(url).SendAsync(token);
        if (!response.IsSuccess) return Result<Texture>.Error(response.Message);

        // An HTTP success can still deliver something other than a picture, which DecodeAsync
        // tells by null.
        return await Pictures.DecodeAsync(response.Data) is { } picture
            ? Result<Texture>.Success(picture)
            : Result<Texture>.Error("The thumbnail is no picture");
    }

    public async Task<ArrayResult<PlaylistInfo>> GetExternalPlaylists(
        string? targetId, int takePrevious, int takeNext, CancellationToken token = default)
    {
        var list = await SendRequestForSingleModel<ExternalPlaylistInfo[]>(
            ConcatUrl(Host, "external-playlists"), token, body: new { Target = targetId, TakePrevious = takePrevious, TakeNext = takeNext },
            useProtobuf: false);
        if (!list.IsSuccess) return ArrayResult<PlaylistInfo>.Error(list.ErrorMessage, list.HttpStatusCode);

        // Sorts as text, character by character, so "10" comes before "2".
        var inOrder = list.Model.OrderBy(playlist => playlist.SortOrder, StringComparer.Ordinal);
        // The playlists load at the same time, yet WhenAll returns them in the order of its input,
        // so the sorting survives.
        var playlists = await Task.WhenAll(inOrder.Select(playlist => GetPlaylistInfo(playlist.ExternalPlaylistId, token)));
        // One failed playlist fails the whole list; with several, the first in sort order is
        // reported.
        return playlists.FirstOrDefault(playlist => playlist.IsError) is { } failed
            ? ArrayResult<PlaylistInfo>.Error(failed.ErrorMessage, failed.HttpStatusCode)
            : ArrayResult<PlaylistInfo>.Success([.. playlists.Select(playlist => playlist.Model)]);
    }

    private async Task<Result<PlaylistInfo>> GetPlaylistInfo(string id, CancellationToken token)
    {
        var answer = await SendRequestForSingleModel<PlaylistResponse>(ConcatUrl(Host, "music/playlist/" + id), token, useProtobuf: false);
        if (!answer.IsSuccess) return Result<PlaylistInfo>.Error(answer.ErrorMessage);

        var playlist = answer.Model.playlist;
        // A playlist whose tracks are empty or null gives an empty text here and skips the
        // provider.
        var ids = string.Join(',', (playlist.tracks ?? []).Select(track => track.trackId));
        var tracks = ids.Length > 0
            ? ReadTracks(await AskProvider(BATCH, [new("trackIds", ids), .. TERMS], token, isAuthorized: true)).Models
            : [];
        return Result<PlaylistInfo>.Success(new PlaylistInfo { Title = playlist.name, Tracks = tracks });
    }

    private TracksDetailsResult ReadTracks(Result<string> answer)
    {
        if (!answer.IsSuccess) return TracksDetailsResult.Error(answer.ErrorMessage);

        var items = DeserializeJson<BatchTracksDetails>(answer.Model)!.Items;
        // Null lists in the answer become empty ones. Tracks and errors can stand side by side in
        // one success.
        return TracksDetailsResult.Success([.. (items.Tracks ?? []).Select(MapTrack)], items.Errors ?? []);
    }

    /// <summary>Answers with the body that the provider sent.</summary>
    /// <param name="isAuthorized">The provider wants the signature of such requests in a header too.</param>
    private async Task<Result<string>> AskProvider(
        string path, KeyValuePair<string, string>[] parameters, CancellationToken token, bool isAuthorized = false)
    {
        // The parameters must be complete before signing, because the request below uses the
        // signed address exactly as it came back.
        var address = await SignAsync(providerUrl + path, parameters, token);
        if (!address.IsSuccess) return Result<string>.Error(address.ErrorMessage);

        var request = RequestHelper.CreateOutsideRequest(address.Model.Url);
        request.AddHeader("Accept", "application/json");
        if (isAuthorized) request.AddHeader("Authorization", "Bearer " + Uri.EscapeDataString(address.Model.AuthorizationHeader ?? ""));
        var response = await request.SendAsync(token);
        // Success here speaks for HTTP alone; what the body says is left to the caller, as in the
        // search.
        return response.IsSuccess ? Result<string>.Success(response.DataAsText) : Result<string>.Error(response.Message);
    }

    /// <summary>
    /// HttpMethod names the later request to the provider, not this one. The dictionary throws on a
    /// repeated name, so a caller that passes TERMS must not add a parameter of the same name.
    /// </summary>
    private Task<Result<UrlResult>> SignAsync(string baseUrl, KeyValuePair<string, string>[] parameters, CancellationToken token) =>
        SendRequestForSingleModel<UrlResult>(
            ConcatUrl(Host, "MusicProvider/SignUrl"), token, useProtobuf: false,
            body: new { BaseUrl = baseUrl, HttpMethod = "get", QueryParameters = new Dictionary<string, string>(parameters) });

    /// <summary>
    /// Duration is the clip length worked out from the track's own duration. A track without artist
    /// or release keeps null for the name or the cover.
    /// </summary>
    private static ExternalTrackInfo MapTrack(Track track) => new()
    {
        Id = track.id,
        Title = track.title,
        Duration = ExternalTrackInfo.GetClipLength(track.duration),
        ArtistName = track.artist?.name,
        ThumbnailUrl = track.release?.image,
        ExplicitContent = track.explicitContent,
    };
}
