using Engine.Avatars;
using Ravura.Models.ClientServer.Assets;

namespace Modules.KavomiUMA.ViewManagement;

public enum ViewType
{
    /// <summary>Built here, from the character's recipe.</summary>
    GeneratedRuntime = 0,

    /// <summary>Came ready from the server.</summary>
    Baked = 1,
}

public readonly record struct SpawnedViewData(
    Avatar? Avatar, SceneObject? SceneObject, float HeelsHeight, float CharacterHeight, float CharacterWidth, ViewType ViewType);

/// <summary>The body of a character in one outfit.</summary>
public sealed class CharacterView(long characterId, OutfitFullInfo? outfit, SpawnedViewData data)
{
    /// <summary>Another outfit, or other measures.</summary>
    public event Action? Updated;

    public event Action<CharacterView>? Released;

    public event Action<CharacterView>? Destroyed;

    public long CharacterId { get; } = characterId;

    /// <summary>Null for a baked view.</summary>
    public Avatar? Avatar { get; } = data.Avatar;

    public SceneObject SceneObject { get; } = data.SceneObject!;

    public ViewType ViewType { get; } = data.ViewType;

    /// <summary>Null for the character's own clothes.</summary>
    public OutfitFullInfo? Outfit { get; private set; } = outfit;

    public long? OutfitId => Outfit?.Id;

    public float HeelsHeight { get; private set; } = data.HeelsHeight;

    public float Height { get; private set; } = data.CharacterHeight;

    public float Width { get; private set; } = data.CharacterWidth;

    public bool IsEditable => ViewType == ViewType.GeneratedRuntime && Avatar?.Data.IsValid == true;

    public bool IsDestroyed { get; private set; }

    public void ChangeData(OutfitFullInfo? outfit, float heelsHeight, float height, float width)
    {
        (Outfit, HeelsHeight, Height, Width) = (outfit, heelsHeight, height, width);
        Updated?.Invoke();
    }

    public void ReplaceOutfit(OutfitFullInfo? outfit)
    {
        Outfit = outfit;
        Updated?.Invoke();
    }

    /// <summary>Hides the view and keeps it for the next who asks.</summary>
    public void Release()
    {
        SceneObject.SetActive(false);
        SceneObject.Transform.SetParent(null);
        Released?.Invoke(this);
    }

    public void SetActive(bool isActive) => SceneObject.SetActive(isActive);

    internal void Destroy()
    {
        SceneObject.Destroy();
        IsDestroyed = true;
        Destroyed?.Invoke(this);
    }
}
