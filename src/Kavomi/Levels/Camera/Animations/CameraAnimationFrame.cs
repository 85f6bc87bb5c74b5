using System.Collections;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>The state of the camera at one moment. It need not hold every property.</summary>
public sealed class CameraAnimationFrame(IReadOnlyDictionary<CameraAnimationProperty, float> frameValues)
    : IEnumerable<KeyValuePair<CameraAnimationProperty, float>>
{
    /// <exception cref="KeyNotFoundException">The frame does not hold the property.</exception>
    public float GetValue(CameraAnimationProperty property) => frameValues[property];

    public bool Holds(CameraAnimationProperty property) => frameValues.ContainsKey(property);

    public IEnumerator<KeyValuePair<CameraAnimationProperty, float>> GetEnumerator() => frameValues.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
