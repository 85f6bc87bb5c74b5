namespace Engine;

/// <summary>Where a film may come from.</summary>
public enum MediaLocation
{
    Web,
    File,
}

/// <summary>A checked address of a film.</summary>
internal sealed record MediaSource(string Address, MediaLocation Location, IReadOnlyList<KeyValuePair<string, string>> Headers)
{
    private static readonly TimeSpan CONNECTION_LIMIT = TimeSpan.FromSeconds(10);

    /// <exception cref="MediaException">The address leads elsewhere, or a header would smuggle in another one.</exception>
    public static MediaSource Check(string address, MediaLocation location, IEnumerable<KeyValuePair<string, string>> headers)
    {
        if (location == MediaLocation.File) return new(Path.GetFullPath(address), location, []);

        var isWeb = Uri.TryCreate(address, UriKind.Absolute, out var uri)
            && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps);
        if (!isWeb) throw new MediaException(MediaError.AddressNotAllowed, $"Only web addresses can be opened: {address}");

        KeyValuePair<string, string>[] checkedHeaders = [.. headers];
        if (Array.Exists(checkedHeaders, IsAmbiguous))
            throw new MediaException(MediaError.AddressNotAllowed, "A request header holds a line break.");
        return new(uri!.AbsoluteUri, location, checkedHeaders);
    }

    /// <summary>The decoder opens nothing but this kind of address, also where a film or a redirect names another.</summary>
    public IEnumerable<string> ToArguments()
    {
        if (Location == MediaLocation.File) return [.. FFmpegProcess.ONLY_MEDIA, "-protocol_whitelist", "file", "-i", "file:" + Address];

        return
        [
            .. FFmpegProcess.ONLY_MEDIA,
            "-protocol_whitelist", "http,https,tcp,tls,httpproxy",
            "-rw_timeout", ((long)CONNECTION_LIMIT.TotalMicroseconds).ToString(),
            "-headers", string.Concat(Headers.Select(header => $"{header.Key}: {header.Value}\r\n")),
            "-i", Address,
        ];
    }

    /// <summary>The decoder takes all headers as one text, in which such a one would read as several.</summary>
    private static bool IsAmbiguous(KeyValuePair<string, string> header) =>
        header.Key.Contains(':') || (header.Key + header.Value).AsSpan().ContainsAny('\r', '\n', '\0');
}
