/*
 * Stores an object's place, rotation and scale relative to its parent and derives the world values
 * from them by walking up the tree. The world matrix is cached: a change flags the object and
 * those below it, and the next read of LocalToWorld rebuilds what is flagged. SetParent rehangs an
 * object through Disown and Adopt, or through the scene's root list, and then lets the scene
 * object update its scene and activity. RectTransform hooks in through the virtual members to keep
 * its anchored layout in step.
 */
using System.Numerics;

namespace Engine;

/// <summary>Place, turn and size of an object, and its position in the tree. y is up, z is forward.</summary>
[Downloadable]
public class Transform : Component
{
    private readonly List<Transform> _children = [];
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _localToWorld = Matrix4x4.Identity;
    /// <summary>
    /// True while the cached matrix is stale. The objects below a stale one are stale too, which
    /// lets the marking stop early. It starts true so that the first read builds the matrix.
    /// </summary>
    private bool _isMoved = true;

    public Transform? Parent { get; private set; }

    public IReadOnlyList<Transform> Children => _children;

    public int ChildCount => _children.Count;

    public Transform Root => Parent?.Root ?? this;

    /// <summary>Grows when this object or a parent of it has moved since <see cref="LocalToWorld"/> was last read.</summary>
    public int MoveCount { get; private set; }

    [Optional]
    public virtual Vector3 LocalPosition
    {
        get => _localPosition;
        set => Place(value);
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value) return;

            _localRotation = value;
            MarkMoved();
        }
    }

    [Optional]
    public Vector3 LocalEulerAngles
    {
        // Worked out from the quaternion, so the numbers may differ from those set: X = 100 reads
        // back as about (80, 180, 180), the same rotation.
        get => _localRotation.ToEuler();
        set => LocalRotation = Rotations.FromEuler(value);
    }

    [Optional]
    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value) return;

            _localScale = value;
            MarkMoved();
        }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        // Goes through the virtual LocalPosition, so that a RectTransform shifts its anchored
        // position as well.
        set => LocalPosition = Parent is null ? value : Parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? _localRotation : Parent.Rotation * _localRotation;
        // The right-hand quaternion is applied first, so the parent's turn is taken off on the
        // left: 90 degrees about Y below a parent turned by 30 gives a local 60.
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public Vector3 EulerAngles
    {
        get => Rotation.ToEuler();
        set => Rotation = Rotations.FromEuler(value);
    }

    /// <summary>The size in the world; exact as long as no parent is both turned and scaled unevenly.</summary>
    public Vector3 WorldScale => Parent is null ? _localScale : Parent.WorldScale * _localScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Matrix4x4 LocalToWorld
    {
        get
        {
            if (!_isMoved) return _localToWorld;

            // Row vectors meet the leftmost matrix first: scale, then rotation, then translation,
            // then the parent's matrix.
            var local = Matrix4x4.CreateScale(_localScale)
                * Matrix4x4.CreateFromQuaternion(_localRotation)
                * Matrix4x4.CreateTranslation(LocalPosition);
            // This read also refreshes stale parents, so none stays flagged above an object that
            // is up to date.
            _localToWorld = Parent is null ? local : local * Parent.LocalToWorld;
            _isMoved = false;
            return _localToWorld;
        }
    }

    /// <summary>
    /// A scale of 0 on an axis leaves no inverse; the identity then makes InverseTransformPoint
    /// return its input unchanged.
    /// </summary>
    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var inverse) ? inverse : Matrix4x4.Identity;

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            // The index counts after the removal: in A, B, C, setting A to 1 gives B, A, C.
            // Clamping lets int.MaxValue mean the end.
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            OnSiblingsReordered();
        }
    }

    internal RectTransform? ParentRect => Parent as RectTransform;

    /// <summary>
    /// This is the live list, of the parent or of the scene's roots, so the SiblingIndex setter
    /// reorders the tree itself.
    /// </summary>
    private List<Transform> Siblings => Parent?._children ?? SceneObject.Scene.RootTransforms;

    public Transform GetChild(int index) => _children[index];

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>Hangs the object below another one, or at the root of its scene.</summary>
    /// <param name="parent">The new parent; null for the root.</param>
    /// <param name="keepWorldPlace">False keeps the local numbers instead of the place in the world.</param>
    public void SetParent(Transform? parent, bool keepWorldPlace = true)
    {
        if (ReferenceEquals(parent, Parent)) return;
        // A loop in the tree would make the walks up and down it endless, so the new parent's
        // ancestors are checked before anything changes.
        for (var node = parent; node is not null; node = node.Parent)
        {
            if (ReferenceEquals(node, this)) throw new InvalidOperationException($"'{Name}' cannot hang below itself.");
        }

        // Must be read while the old parent is still attached, since all three are derived from
        // it.
        var (position, rotation, scale) = keepWorldPlace ? (Position, Rotation, WorldScale) : default;
        if (Parent is null) SceneObject.Scene.RemoveRoot(SceneObject);
        else Parent.Disown(this);

        if (parent is null) SceneObject.Scene.AddRoot(SceneObject);
        else parent.Adopt(this);
        // Adopt and Disown change only the links; without this the cached matrix would still hold
        // the old parent's place.
        MarkMoved();
        if (keepWorldPlace)
        {
            Rotation = rotation;
            LocalScale = parent is null ? scale : Divide(scale, parent.WorldScale);
            Position = position;
        }

        // Comes last, so that the callbacks it triggers see the final parent and place.
        // SceneObject.Scene is still the old scene until here.
        SceneObject.Reparented(parent?.SceneObject.Scene ?? SceneObject.Scene);
    }

    /// <summary>A child by name or by a path such as "Hips/Spine"; inactive ones count too.</summary>
    public Transform? Find(string path)
    {
        var node = this;
        foreach (var name in path.Split('/'))
        {
            // The first child of that name wins and there is no going back: if it lacks the rest
            // of the path, the result is null even if a namesake has it.
            node = node._children.Find(child => child.Name == name);
            if (node is null) return null;
        }

        return node;
    }

    /// <summary>The first object of this name below, depth first; inactive ones count too.</summary>
    public Transform? FindDeep(string name)
    {
        foreach (var child in _children)
        {
            if (child.Name == name) return child;
            // A child's whole subtree is searched before its next sibling, so a deep match can
            // come before a direct child further on.
            if (child.FindDeep(name) is { } found) return found;
        }

        return null;
    }

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    public Vector3 InverseTransformPoint(Vector3 world) => Vector3.Transform(world, WorldToLocal);

    /// <summary>
    /// Only rotates, so the length stays the same whatever the scale; Translate therefore moves by
    /// world units along the object's own axes.
    /// </summary>
    public Vector3 TransformDirection(Vector3 local) => Vector3.Transform(local, Rotation);

    public void LookAt(Vector3 target, Vector3? up = null) => Rotation = Rotations.LookAlong(target - Position, up ?? Vector3.UnitY);

    /// <summary>
    /// Multiplied on the right, the new turn is applied before the present one, and so is made
    /// about the object's own axes.
    /// </summary>
    public void Rotate(Vector3 eulerAngles) => LocalRotation *= Rotations.FromEuler(eulerAngles);

    public void Translate(Vector3 local) => Position += TransformDirection(local);

    /// <summary>
    /// The caller must first take the child out of its old list. Parent is set before Resolve,
    /// which reads the parent's size.
    /// </summary>
    internal void Adopt(Transform child)
    {
        child.Parent = this;
        _children.Add(child);
        (child as RectTransform)?.Resolve();
        OnChildrenChanged();
    }

    /// <summary>
    /// Leaves the child in neither a parent's list nor the scene's roots; the caller hangs it up
    /// again or destroys it.
    /// </summary>
    internal void Disown(Transform child)
    {
        child.Parent = null;
        _children.Remove(child);
        OnChildrenChanged();
    }

    internal virtual void CopyPlacement(Transform source)
    {
        // Writes the fields directly, because the LocalPosition setter of a RectTransform would
        // also shift its anchored position.
        _localPosition = source._localPosition;
        _localRotation = source._localRotation;
        _localScale = source._localScale;
        MarkMoved();
    }

    /// <summary>Children were added, removed, shown or hidden.</summary>
    internal virtual void OnChildrenChanged() { }

    private protected void Place(Vector3 localPosition)
    {
        if (_localPosition == localPosition) return;

        _localPosition = localPosition;
        MarkMoved();
    }

    private protected void MarkMoved()
    {
        // Until the matrix is read again, further changes neither raise OnMoved nor add to
        // MoveCount.
        if (_isMoved) return;

        OnMoved();
        SpreadMove();
    }

    /// <summary>This object itself was moved, not a parent of it.</summary>
    private protected virtual void OnMoved() { }

    private void SpreadMove()
    {
        // A stale child ends the descent, as those below it are flagged already.
        if (_isMoved) return;

        _isMoved = true;
        MoveCount++;
        foreach (var child in _children) child.SpreadMove();
    }

    /// <summary>
    /// An axis on which the parent's scale is 0 keeps its value instead of becoming infinite: 6 by
    /// 2 gives 3, 6 by 0 gives 6.
    /// </summary>
    private static Vector3 Divide(Vector3 value, Vector3 by) =>
        new(by.X == 0 ? value.X : value.X / by.X, by.Y == 0 ? value.Y : value.Y / by.Y, by.Z == 0 ? value.Z : value.Z / by.Z);

    private void OnSiblingsReordered() => Parent?.OnChildrenChanged();
}
