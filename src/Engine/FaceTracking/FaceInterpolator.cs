namespace Engine.FaceTracking;

/// <summary>
/// Gives another mesh in every frame, however the camera's pictures fall between them: it shows faces a moment late, between two sights.
/// </summary>
internal sealed class FaceInterpolator
{
    private const int KEPT = 4;
    private const double USUAL_INTERVAL = 1 / 30.0;
    private const double LONGEST_INTERVAL = 0.15;

    /// <summary>In intervals between two sights. One and a half leaves room for a sight that comes late.</summary>
    private const double DELAY = 1.5;

    private readonly TrackedFace[] _faces = [new(), new(), new(), new()];
    private readonly double[] _times = new double[KEPT];
    private double _interval = USUAL_INTERVAL;
    private int _count;

    public void Clear() => _count = 0;

    public void Add(TrackedFace face, double time)
    {
        if (_count > 0) _interval = double.Lerp(_interval, Math.Min(time - _times[0], LONGEST_INTERVAL), 0.1);

        // The newest stands first.
        var oldest = _faces[^1];
        Array.Copy(_faces, 0, _faces, 1, KEPT - 1);
        Array.Copy(_times, 0, _times, 1, KEPT - 1);
        (_faces[0], _times[0]) = (oldest, time);
        oldest.Blend(face, face, 0);
        _count = Math.Min(_count + 1, KEPT);
    }

    public bool TryRead(TrackedFace face, double now)
    {
        if (_count == 0) return false;

        var time = now - _interval * DELAY;
        var newer = 0;
        while (newer + 2 < _count && _times[newer + 1] > time) newer++;
        var older = Math.Min(newer + 1, _count - 1);
        var span = _times[newer] - _times[older];
        face.Blend(_faces[older], _faces[newer], span <= 0 ? 1 : (float)Math.Clamp((time - _times[older]) / span, 0, 1));
        return true;
    }
}
