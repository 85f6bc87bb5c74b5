/*
 * Copies the avatar prefab, sets the copy's race and parks it far off until its user moves it.
 */
using System.Numerics;
using Engine.Avatars;
using Engine.Rendering;

namespace Modules.KavomiUMA;

/// <summary>Makes new avatars, out of every camera's sight.</summary>
public sealed class UMACharacterSource : Component
{
    private static readonly Vector3 OUT_OF_SIGHT = new(999, 999, 999);

    [Expected]
    public SceneObject AvatarPrefab { get; set; } = null!;

    public Avatar SpawnCharacter(string race)
    {
        var avatar = AvatarPrefab.Copy().GetComponent<Avatar>()!;
        avatar.ActiveRace = race;
        avatar.Transform.Position = OUT_OF_SIGHT;
        // Done at each update, so a renderer that an update brings in casts a shadow too.
        avatar.CharacterUpdated += _ =>
        {
            if (avatar.GetComponentInChildren<SkinnedMeshRenderer>() is { } renderer) renderer.CastsShadow = true;
        };
        return avatar;
    }
}
