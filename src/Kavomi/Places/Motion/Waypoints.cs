using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>The active objects below a path, in the order of the tree, gone through round and round.</summary>
internal sealed class Waypoints(Transform path)
{
    private readonly Transform[] _points =
        [.. path.SceneObject.GetComponentsInChildren<Transform>(includeInactive: false).Where(point => !ReferenceEquals(point, path))];

    private int _currentNode;

    public Transform? Current => _points.Length > 0 ? _points[_currentNode] : null;

    /// <summary>Goes on to the next one when this one is nearer than a distance.</summary>
    public void PassWhenNear(Vector3 position, float distance)
    {
        if (Current is { } point && Vector3.Distance(position, point.Position) < distance)
            _currentNode = (_currentNode + 1) % _points.Length;
    }
}
