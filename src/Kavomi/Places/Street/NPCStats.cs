using System.Collections;
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Lets somebody fall over when a car hits him, and has another one come in his place.</summary>
[Downloadable]
public sealed class NPCStats : Component
{
    private const float PUSH = 1.6f, LIFT = 1.4f, TIP = 5;

    [Optional] private bool _destroy;
    [Optional] private float _timeToDestroy = 5;

    /// <summary>The mass of each part of the body.</summary>
    [Optional] private float _boundsMass = 1;

    [Optional] private List<Rigidbody> _ragdollElements = [];

    /// <summary>Colliders that are taken away by a hit.</summary>
    [Optional] private Collider[] _col = [];

    private Passersby? _passersby;
    private bool _hit;

    protected override void OnCreated()
    {
        _passersby = GetComponent<Passersby>();
        _ragdollElements = [.. _ragdollElements, .. GetComponentsInChildren<Rigidbody>(includeInactive: true)];
        foreach (var element in _ragdollElements) element.Mass = _boundsMass;
        foreach (var area in GetComponentsInChildren<Collider>().Where(collider => collider.IsTrigger)) area.TriggerEntered += OnContact;
    }

    /// <summary>Hiding the place ended the wait for his removal.</summary>
    protected override void OnEnabled()
    {
        if (_hit && _destroy) StartRoutine(DestroyPeople());
    }

    private void OnContact(Collider other)
    {
        if (!_hit && other.SceneObject.Tag == "Car") EnableRagdoll(Transform.Position - other.Transform.Position);
    }

    private void EnableRagdoll(Vector3 awayFromCar)
    {
        _hit = true;
        foreach (var collider in _col) collider.Destroy();
        var own = GetComponent<Rigidbody>();
        own?.Destroy();
        var way = awayFromCar with { Y = 0 } is var flat && flat.Length() > 0 ? Vector3.Normalize(flat) : Transform.Forward;
        foreach (var element in _ragdollElements)
        {
            if (element == own) continue;

            // Cars are led by their objects, and such bodies have no speed that they could pass on.
            element.IsKinematic = false;
            element.Velocity = way * PUSH + Vector3.UnitY * LIFT;
            element.AngularVelocity = Vector3.Cross(Vector3.UnitY, way) * TIP;
        }

        if (GetComponent<Animator>() is { } animator) animator.Enabled = false;
        if (_passersby != null) _passersby.Enabled = false;
        if (GetComponent<PeopleController>() is { } standing) standing.Enabled = false;
        if (_destroy) StartRoutine(DestroyPeople());
    }

    private IEnumerator DestroyPeople()
    {
        yield return Wait.Seconds(_timeToDestroy);
        if (_passersby?.MovePath is { WalkPath: { } path } way) path.SpawnPoints[way.W].AddToSpawnQuery(new MovePathParams());
        SceneObject.Destroy();
    }
}
