/*
 * Turns the object towards its target once at the start, taking its own height for the target's so
 * that it does not tilt; without a target it keeps its direction.
 */
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Somebody who stands and looks at something.</summary>
[Downloadable]
public sealed class PeopleController : Component
{
    [Optional] private Transform? _target;

    protected override void OnStarted()
    {
        if (_target != null) Transform.LookAt(_target.Position with { Y = Transform.Position.Y });
    }
}
