namespace Engine;

/// <summary>
/// Preloads a film: opens it before the page with its player is there: starting a decoder is a good part of the way to the first picture.
/// </summary>
public sealed class FilmAhead : IDisposable
{
    private DecodingOrder? _order;
    private VideoPlayback? _film;

    /// <summary>In place of the one before, if no player has asked for that.</summary>
    public void Open(string address, IEnumerable<KeyValuePair<string, string>> headers, PictureSize size)
    {
        Dispose();
        try
        {
            _order = new DecodingOrder(MediaSource.Check(address, MediaLocation.Web, headers), size, WithSound: true);
            _film = new VideoPlayback(AudioEngine.Current, _order, loops: false);
        }
        catch (MediaException)
        {
            // The player will meet the same fault, and tell of it.
        }
    }

    public void Dispose()
    {
        _film?.Dispose();
        _film = null;
    }

    /// <summary>The film that the player wants, if it is this one. Another one was opened in vain.</summary>
    internal VideoPlayback? Take(DecodingOrder order)
    {
        if (_film is null) return null;

        var film = IsOrdered(order) ? _film : null;
        if (film is null) Dispose();
        _film = null;
        return film;
    }

    /// <summary>Headers may have been renewed meanwhile; it is the same film all the same.</summary>
    private bool IsOrdered(DecodingOrder order) =>
        _order is { } own && (own.Size, own.WithSound, own.Source.Address) == (order.Size, order.WithSound, order.Source.Address);
}
