/*
 * Keeps samples in a ring of fixed length, where _first is the index of the oldest and _count
 * tells how many wait. Both count single floats, whereas callers give and get numbers of frames.
 * There is no lock in here; VideoStream calls it under its own.
 */
namespace Engine;

/// <summary>Stereo frames waiting to be heard.</summary>
internal sealed class SampleQueue(int capacity)
{
    private readonly float[] _ring = new float[capacity * AudioEngine.CHANNELS];
    private int _first;
    private int _count;

    public int Frames => _count / AudioEngine.CHANNELS;
    public int FreeFrames => (_ring.Length - _count) / AudioEngine.CHANNELS;

    public void Enqueue(ReadOnlySpan<float> stereo)
    {
        while (stereo.Length > 0)
        {
            // Callers stay within FreeFrames, as room is not checked here. With 8 places, _first 6
            // and _count 1, one sample goes to index 7 and the rest from 0.
            var at = (_first + _count) % _ring.Length;
            var part = stereo[..Math.Min(stereo.Length, _ring.Length - at)];
            part.CopyTo(_ring.AsSpan(at));
            _count += part.Length;
            stereo = stereo[part.Length..];
        }
    }

    /// <summary>Answers how many frames there were.</summary>
    public int Dequeue(Span<float> stereo)
    {
        var taken = 0;
        while (taken < stereo.Length && _count > 0)
        {
            var length = Math.Min(Math.Min(stereo.Length - taken, _count), _ring.Length - _first);
            _ring.AsSpan(_first, length).CopyTo(stereo[taken..]);
            _first = (_first + length) % _ring.Length;
            _count -= length;
            taken += length;
        }
        return taken / AudioEngine.CHANNELS;
    }

    /// <summary>Takes back what was queued last, as far as it still waits, and answers how much that was.</summary>
    public int DropLast(int frames)
    {
        var dropped = Math.Min(frames, Frames);
        _count -= dropped * AudioEngine.CHANNELS;
        return dropped;
    }

    public void DropFirst(int frames)
    {
        var dropped = Math.Clamp(frames, 0, Frames) * AudioEngine.CHANNELS;
        // With capacity 0 this leaves before the remainder below would divide by zero.
        if (dropped == 0) return;

        _first = (_first + dropped) % _ring.Length;
        _count -= dropped;
    }

    public void Clear() => _count = 0;
}
