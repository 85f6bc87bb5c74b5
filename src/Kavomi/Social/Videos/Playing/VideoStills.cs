using System.Collections.Concurrent;

namespace UIManaging.Common;

/// <summary>One picture of each film that was seen lately, by the address of its clip: it stands where the film is still on its way.</summary>
public sealed class VideoStills
{
    private const int MOST_KEPT = 60;

    private readonly ConcurrentDictionary<string, byte[]> _pictures = new();
    private readonly ConcurrentQueue<string> _order = new();

    /// <summary>Copies the picture; packing it is left to another thread.</summary>
    public void Keep(string clip, Texture picture)
    {
        var copy = new Texture(picture.Width, picture.Height);
        copy.SetPixels(picture.GetPixels());
        Task.Run(() => Add(clip, copy.EncodeJpeg()));
    }

    /// <summary>A texture that belongs to the caller, or null.</summary>
    public Texture? Find(string? clip) => clip is not null && _pictures.TryGetValue(clip, out var file) ? Texture.Decode(file, hasMipmaps: false) : null;

    private void Add(string clip, byte[] file)
    {
        if (!_pictures.ContainsKey(clip)) _order.Enqueue(clip);
        _pictures[clip] = file;
        if (_order.Count > MOST_KEPT && _order.TryDequeue(out var oldest)) _pictures.TryRemove(oldest, out _);
    }
}
