namespace Engine;

/// <summary>Base of everything that can be destroyed. A destroyed object equals null wherever it is still referenced.</summary>
public abstract class EngineObject
{
    public virtual string Name { get; set; } = "";

    /// <summary>Marked by <see cref="Destroy"/>: still usable in this frame, but no longer laid out, drawn or hit.</summary>
    public bool IsDying { get; private set; }

    public bool IsDestroyed { get; private set; }

    public static bool operator ==(EngineObject? left, EngineObject? right)
    {
        if (left is null || left.IsDestroyed) return right is null || right.IsDestroyed;
        return ReferenceEquals(left, right);
    }

    public static bool operator !=(EngineObject? left, EngineObject? right) => !(left == right);

    public override bool Equals(object? other) => ReferenceEquals(this, other);

    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    public override string ToString() => $"{Name} ({GetType().Name})";

    /// <summary>Destroys the object at the end of this frame.</summary>
    public void Destroy()
    {
        if (IsDying || IsDestroyed) return;

        IsDying = true;
        OnDying();
        World.Current.DestroyLater(this);
    }

    /// <summary>Destroys the object before this call returns.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed) return;

        IsDying = true;
        Release();
        IsDestroyed = true;
    }

    private protected virtual void OnDying() { }

    /// <summary>Frees what the object holds; runs once.</summary>
    protected virtual void Release() { }
}
