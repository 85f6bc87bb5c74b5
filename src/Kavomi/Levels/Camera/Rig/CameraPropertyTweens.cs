using System.Collections;
using static Modules.CameraSystem.CameraSystemCore.CameraSystemConstants.FreeLookCamera;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Moves values of the rig to a goal at an even pace, one tween for each property.</summary>
internal sealed class CameraPropertyTweens(FreeLookRigController rigController)
{
    private readonly Dictionary<CameraAnimationProperty, (Routine Routine, float Goal)> _running = [];

    public void Start(CameraAnimationProperty property, float value, float time, Action? onComplete)
    {
        RoutineSource.Instance.SafeStopRoutine(_running.GetValueOrDefault(property).Routine);
        _running[property] = (RoutineSource.Instance.StartRoutine(Run(property, value, time, onComplete)), value);
    }

    public void Finish()
    {
        // A change of the radius also sets the height, which therefore comes after it.
        foreach (var (property, (routine, goal)) in _running.OrderBy(tween => tween.Key).ToArray())
        {
            routine.Stop();
            rigController.Set(property, goal);
        }

        _running.Clear();
    }

    /// <summary>Where the property comes to rest: the end of a running tween, else its value now.</summary>
    public float GetGoal(CameraAnimationProperty property) =>
        _running.TryGetValue(property, out var tween) ? tween.Goal : rigController.GetValue(property);

    private IEnumerator Run(CameraAnimationProperty property, float value, float time, Action? onComplete)
    {
        var start = rigController.GetValue(property);
        var way = value - start;

        // The rig wraps this axis, so the shorter way may lead over 0.
        if (property == CameraAnimationProperty.AxisX) way = MathF.IEEERemainder(way, X_AXIS_MAX - X_AXIS_MIN);

        var elapsed = 0f;
        do
        {
            elapsed += Time.DeltaTime;
            rigController.Set(property, start + way * (elapsed < time ? elapsed / time : 1));
            yield return null;
        }
        while (elapsed < time);

        rigController.Set(property, value);
        _running.Remove(property);
        onComplete?.Invoke();
    }
}
