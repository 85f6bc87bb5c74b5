using System.Numerics;

namespace Engine.CameraRig;

/// <summary>Keeps its object in the weighted middle of its members, so that a rig can treat several targets as one.</summary>
[Order(AFTER_WHAT_MOVES_MEMBERS)]
public sealed class TargetGroup : Component
{
    private const int AFTER_WHAT_MOVES_MEMBERS = 1000;

    private readonly List<(Transform Target, float Weight)> _members = [];

    public IReadOnlyList<(Transform Target, float Weight)> Members => _members;

    public void AddMember(Transform target, float weight = 1) => _members.Add((target, weight));

    public void Clear() => _members.Clear();

    /// <summary>Without a living member the group stays where it is.</summary>
    public void UpdatePosition()
    {
        var (sum, total) = (Vector3.Zero, 0f);
        foreach (var (target, weight) in _members)
        {
            if (target == null) continue;

            sum += target.Position * weight;
            total += weight;
        }

        if (total > 0) Transform.Position = sum / total;
    }

    protected internal override void OnLateUpdate() => UpdatePosition();
}
