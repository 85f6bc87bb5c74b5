using Engine.Rendering;

namespace Engine.Avatars;

/// <summary>What the last build of an avatar has made.</summary>
public sealed class AvatarData(Avatar avatar)
{
    /// <summary>After each build.</summary>
    public event Action<AvatarData>? CharacterCompleted;

    public Avatar Avatar { get; } = avatar;

    /// <summary>The body, and what is worn by slot.</summary>
    public List<AvatarSlot> Slots { get; } = [];

    public SkinnedMeshRenderer? Renderer => Avatar != null ? Avatar.GetComponentInChildren<SkinnedMeshRenderer>(true) : null;

    /// <summary>Whether there is a body that can still be changed.</summary>
    public bool IsValid => Avatar != null && Slots.Count > 0 && Renderer is not null;

    internal void Complete() => CharacterCompleted?.Invoke(this);
}

/// <param name="Name">The slot's name; "body" for the body itself.</param>
public sealed record AvatarSlot(string Name, IReadOnlyList<AvatarOverlay> Overlays);

/// <summary>Something that lies on the skin. It shows as long as its colour is not clear.</summary>
public sealed class AvatarOverlay(string name)
{
    public string Name { get; } = name;

    /// <summary>The colours of its three channels.</summary>
    public Color32[] Colors { get; } = [new(255, 255, 255), new(255, 255, 255), new(255, 255, 255)];

    internal bool IsVisible => Colors[0].A > 0;
}

/// <summary>One measure of a body, 0 to 1. The change shows with the avatar's next update.</summary>
public sealed class DnaSetter(string name, float value)
{
    public string Name { get; } = name;

    public float Value { get; private set; } = value;

    internal bool IsChanged { get; private set; } = true;

    public void Set(float value) => (Value, IsChanged) = (float.IsFinite(value) ? Math.Clamp(value, 0, 1) : 0.5f, true);

    internal float Apply()
    {
        IsChanged = false;
        return Value;
    }
}
