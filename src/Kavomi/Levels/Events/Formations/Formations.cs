/*
 * Arranges characters around a point by fixed slots, each an offset and a turn relative to that
 * point. CharacterSpawnFormationChanger picks the formation by its Id and hands over the
 * characters in the order of their controllers' sequence numbers, so the first character takes the
 * first slot. It may shift them afterwards, for seats or joint moves.
 */
using System.Numerics;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing;

public interface IFormation
{
    long Id { get; }

    /// <summary>Characters for which the formation has no slot stay where they are.</summary>
    void Run(ICharacterAsset?[] characterAssets, Transform formationPoint);
}

/// <summary>Where one character stands, seen from the formation's point, and by how many degrees it is turned to the right.</summary>
internal readonly record struct FormationSlot(float Right = 0, float Forward = 0, float Yaw = 0)
{
    /// <summary>
    /// Overwrites position and rotation, so a repeated run gives the same result. With Right 0.5
    /// and Yaw -90, a point turned by 30 degrees puts the character half a unit to its right,
    /// turned to -60.
    /// </summary>
    public void Place(ICharacterAsset character, Transform point)
    {
        var transform = character.SceneObject.Transform;
        transform.Position = point.Position + point.Right * Right + point.Forward * Forward;
        transform.EulerAngles = point.EulerAngles + new Vector3(0, Yaw, 0);
    }
}

internal abstract class FormationBase(FormationType formationType, params FormationSlot[] slots) : IFormation
{
    public long Id => formationType.GetId();

    public void Run(ICharacterAsset?[] characterAssets, Transform formationPoint)
    {
        // Pairs by index up to the shorter list. A null still uses up its slot: for a TrioLine of
        // A, null, C, the middle stays empty and C stands at -1.
        foreach (var (character, slot) in characterAssets.Zip(slots))
        {
            if (character is not null) slot.Place(character, formationPoint);
        }
    }
}

internal sealed class SingleFormation() : FormationBase(FormationType.Single, new FormationSlot());

internal sealed class DuoForwardFormation() : FormationBase(FormationType.DuoForward, new(Right: 0.5f), new(Right: -0.5f));

/// <summary>
/// The one on the right turns left and the one on the left turns right, so they face each other;
/// DuoDuel swaps the signs and sets them back to back.
/// </summary>
internal sealed class DuoStoryFormation() : FormationBase(FormationType.DuoStory, new(Right: 0.5f, Yaw: -90), new(Right: -0.5f, Yaw: 90));

internal sealed class DuoDuelFormation() : FormationBase(FormationType.DuoDuel, new(Right: 0.5f, Yaw: 90), new(Right: -0.5f, Yaw: -90));

internal sealed class TrioLineFormation() : FormationBase(FormationType.TrioLine, new(Right: 1), new(), new(Right: -1));

internal sealed class TrioStoryFormation()
    : FormationBase(FormationType.TrioStory, new(Forward: -1), new(Right: 1, Yaw: -90), new(Right: -1, Yaw: 90));

internal sealed class TrioDanceFormation()
    : FormationBase(FormationType.TrioDance, new(), new(Right: 1, Forward: -1), new(Right: -1, Forward: -1));

internal sealed class TrioDuelFormation()
    : FormationBase(FormationType.TrioDuel, new(), new(Right: 1, Forward: -1, Yaw: 90), new(Right: -1, Forward: -1, Yaw: -90));

internal sealed class TrioQueueFormation() : FormationBase(FormationType.TrioQueue, new(), new(Forward: -1), new(Forward: -2));
