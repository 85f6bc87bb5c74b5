namespace Navigation.Args;

/// <summary>A clip that plays in place of a picture.</summary>
public class VideoThumbnailModel(string? videoUrl, long? videoId = null, IReadOnlyDictionary<string, string>? signedCookies = null)
{
    public string? VideoUrl => videoUrl;

    /// <summary>The video that the clip is from, for its first picture.</summary>
    public long? VideoId => videoId;

    /// <summary>What the request for the clip carries; nothing for clips that are open to all.</summary>
    public IEnumerable<KeyValuePair<string, string>> HttpHeaders =>
        signedCookies is { Count: > 0 } ? [new("Cookie", string.Concat(signedCookies.Select(cookie => $"{cookie.Key}={cookie.Value}; ")))] : [];
}
