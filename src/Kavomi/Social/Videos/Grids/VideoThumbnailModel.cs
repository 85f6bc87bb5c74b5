namespace Navigation.Args;

/// <summary>A clip that plays in place of a picture.</summary>
public class VideoThumbnailModel(string? videoUrl, string? pictureKey = null, IReadOnlyDictionary<string, string>? signedCookies = null)
{
    public string? VideoUrl => videoUrl;

    /// <summary>Names the first picture of the film on the server.</summary>
    public string? PictureKey => pictureKey;

    /// <summary>What the request for the clip carries; nothing for clips that are open to all.</summary>
    public IEnumerable<KeyValuePair<string, string>> HttpHeaders =>
        signedCookies is { Count: > 0 }
            ? [new("Cookie", string.Concat(signedCookies.Select(cookie => $"{cookie.Key}={cookie.Value}; ")))]
            : [];
}
