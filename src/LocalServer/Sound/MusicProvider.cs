/*
 * Plays the part of a music service inside this server: it signs addresses, checks them when they
 * come back, and answers searches, track details and clips from LicensedTracks. Sign adds an
 * expiry time and a keyed hash over the path and the sorted parameters. RequireSignature computes
 * the same hash from the incoming request, and SoundArea runs it as a filter ahead of the
 * answering methods, which check no signature themselves. The key is static, so the instance that
 * checks an address accepts what another instance signed.
 */
using System.Security.Cryptography;
using System.Text;
using LocalServer.Files;
using LocalServer.Web;
using Microsoft.AspNetCore.WebUtilities;
using Ravura.Services._7Digital.Models;
using Ravura.Services._7Digital.Models.TrackModels;

namespace LocalServer.Sound;

/// <summary>
/// Stands for the outside provider of licensed music: its addresses answer only when they carry a signature that this server gave.
/// </summary>
public class MusicProvider(LicensedTracks tracks, RecordFiles files, Addresses addresses, TimeProvider clock)
{
    private const int PAGE_SIZE = 20;
    private static readonly TimeSpan VALID_FOR = TimeSpan.FromMinutes(10);

    /// <summary>Addresses are signed right before their use, so none has to outlast the server.</summary>
    private static readonly byte[] KEY = RandomNumberGenerator.GetBytes(32);

    /// <summary>
    /// AuthorizationHeader repeats the signature that Url already carries; RequireSignature reads
    /// it from the query alone.
    /// </summary>
    public record SignedAddress(string Url, string AuthorizationHeader);

    public record SignRequest(string BaseUrl, string HttpMethod, Dictionary<string, string>? QueryParameters);

    public SignedAddress Sign(SignRequest request)
    {
        // The client may know this machine by another name, such as "localhost".
        var provider = new Uri(addresses.MusicProvider);
        // The host may be any loopback name, so only the port and the start of the path are
        // compared with the configured address. TryCreate comes first because the other tests need
        // a parsed address.
        if (!Uri.TryCreate(request.BaseUrl, UriKind.Absolute, out var address) || !address.IsLoopback || address.Port != provider.Port
            || !address.AbsolutePath.StartsWith(provider.AbsolutePath, StringComparison.Ordinal))
            throw Refusal.NotAllowed("This address isn't the music provider's.");

        var parameters = new Dictionary<string, string?>();
        foreach (var (name, value) in request.QueryParameters ?? []) parameters[name] = value;
        // Set after the client's own parameters, so an "until" among them is overwritten and can't
        // stretch the ten minutes.
        parameters["until"] = (clock.GetUtcNow() + VALID_FOR).ToUnixTimeSeconds().ToString();
        // Computed before "signature" joins the parameters, because RequireSignature leaves that
        // one out when it computes the hash again.
        var signature = SignatureOf(address.AbsolutePath, parameters);
        parameters["signature"] = signature;
        return new SignedAddress(QueryHelpers.AddQueryString(request.BaseUrl, parameters), signature);
    }

    public void RequireSignature(HttpRequest request)
    {
        var parameters = request.Query.Where(item => item.Key != "signature")
            .Select(item => KeyValuePair.Create(item.Key, (string?)item.Value));
        // A missing signature reads as an empty text, whose length differs from the hash's, so the
        // comparison is false rather than an error.
        var isSigned = CryptographicOperations.FixedTimeEquals(
            Encoding.ASCII.GetBytes(SignatureOf(request.Path, parameters)), Encoding.ASCII.GetBytes(request.Query["signature"].ToString()));
        // "until" is covered by the signature, so a changed time already fails above. A missing or
        // unreadable one is refused too, and an address still counts in the very second that it
        // names.
        if (!isSigned || !long.TryParse(request.Query["until"], out var until) || until < clock.GetUtcNow().ToUnixTimeSeconds())
            throw Refusal.NotAllowed("This address isn't signed, or too old.");
    }

    public TrackSearchResponse Search(string text, int page)
    {
        // The client ends every search with this letter.
        var found = tracks.Search(text.TrimEnd('&')).ToArray();
        // totalItems counts the matches on all pages. With 45 matches, page 3 skips 40 and holds
        // the last 5; page 0 or below gives the first page's tracks, though the answer repeats the
        // number that was asked for.
        return new TrackSearchResponse
        {
            status = "ok",
            version = "1.2",
            searchResults = new SearchResults
            {
                page = page,
                pageSize = PAGE_SIZE,
                totalItems = found.Length,
                searchResult = [.. found.Skip((Math.Max(1, page) - 1) * PAGE_SIZE).Take(PAGE_SIZE)
                    .Select(track => new SearchResult { type = "track", score = 1, track = tracks.DescribeFully(track) })],
            },
        };
    }

    public TrackDetail GetDetails(long id) =>
        new() { Track = tracks.DescribeFully(tracks.FindAvailable(id) ?? throw Refusal.NotFound("This track")) };

    public BatchTracksDetails GetDetails(string ids)
    {
        // An entry that isn't a number becomes 0 and is looked up like the rest, so "12,x" asks
        // for 12 and 0. Repeated ids stay repeated.
        var asked = ids.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(id => long.TryParse(id, out var number) ? number : 0)
            .ToArray();
        // Both lists use the same lookup, so each asked id ends up in exactly one of them, and an
        // unknown id doesn't fail the whole batch.
        return new BatchTracksDetails
        {
            Items = new BatchItems
            {
                Tracks = [.. asked.Select(tracks.FindAvailable).OfType<LicensedTrack>().Select(tracks.DescribeFully)],
                Errors = [.. asked.Where(id => tracks.FindAvailable(id) is null)
                    .Select(id => new TrackError { ItemId = id, Code = 2001, Message = "Track not found" })],
            },
        };
    }

    /// <summary>
    /// The track has to be available, have a clip, and have that clip's file in the store;
    /// whichever is missing, the answer is the same refusal.
    /// </summary>
    public IResult GetClip(long id) =>
        tracks.FindAvailable(id) is not null && tracks.ClipOf(id) is { } clip && files.Find(clip.Version) is { } file
            ? FilesArea.Stream(file.Path, file.Extension)
            : throw Refusal.NotFound("This track");

    private string SignatureOf(string path, IEnumerable<KeyValuePair<string, string?>> parameters)
    {
        // Sorting by name makes the hash independent of the order in the query. For the path
        // "/music/clip/5" and until=600 the signed text is "/music/clip/5", a line break and
        // "until=600".
        var signed = parameters.OrderBy(item => item.Key, StringComparer.Ordinal).Select(item => $"{item.Key}={item.Value}").Prepend(path);
        return Convert.ToHexStringLower(HMACSHA256.HashData(KEY, Encoding.UTF8.GetBytes(string.Join('\n', signed))));
    }
}
