/*
 * Keeps one mark per event sequence and reuses removed marks from a pool, copying the template
 * only when the pool is empty.
 */
using System.Numerics;
using Extensions;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Puts a tick mark on the duration ring where each take ends.</summary>
public sealed class EventIndicatorSpawner : Component
{
    [Expected] private RectTransform _template = null!;

    private readonly Stack<Transform> _pool = [];
    private readonly Dictionary<long, Transform> _activeEventIndicators = [];

    public void PlaceIndicator(float levelDurationProgress, long eventSequence)
    {
        var mark = _pool.TryPop(out var idle) ? idle : _template.SceneObject.Copy(Transform).Transform;
        // Throws if the sequence already has a mark, so the old one must be removed first.
        _activeEventIndicators.Add(eventSequence, mark);
        // A progress of 0.25 turns the mark by a quarter, -90 degrees; 0 and 1 fall on the same
        // spot.
        mark.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.Tau * levelDurationProgress);
        mark.SetActive(true);
    }

    public void RemoveIndicator(long eventSequence)
    {
        if (!_activeEventIndicators.Remove(eventSequence, out var mark)) return;

        mark.SetActive(false);
        _pool.Push(mark);
    }

    public void DisposeActiveIndicators()
    {
        // Walks a copy of the keys, since RemoveIndicator takes entries out of the dictionary
        // meanwhile.
        foreach (var eventSequence in _activeEventIndicators.Keys.ToArray()) RemoveIndicator(eventSequence);
    }
}
