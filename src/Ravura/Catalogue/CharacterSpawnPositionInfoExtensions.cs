/*
 * Reads the optional ids of a character spawn position. HasGroup tells whether GetGroupId will
 * return or throw.
 */
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class CharacterSpawnPositionInfoExtensions
{
    public static bool HasGroup(this CharacterSpawnPositionInfo spawnPosition) => spawnPosition.SpawnPositionGroupId is not null;

    public static int GetGroupId(this CharacterSpawnPositionInfo spawnPosition) =>
        spawnPosition.SpawnPositionGroupId
        ?? throw new InvalidOperationException($"Character spawn position {spawnPosition.Name} has no group");

    public static bool HasDefaultBodyAnimation(this CharacterSpawnPositionInfo spawnPosition) =>
        spawnPosition.DefaultBodyAnimationId is not null;

    public static long[] GetAllSupportedMovementTypes(this CharacterSpawnPositionInfo spawnPosition)
    {
        // The main type goes last: secondary 4 and 5 with main 2 give 4, 5, 2. A position with
        // secondary types must have a main one too, or Value throws.
        if (spawnPosition.SecondaryMovementTypeIds is { Count: > 0 } secondary) return [.. secondary, spawnPosition.MovementTypeId!.Value];

        return spawnPosition.MovementTypeId is { } main ? [main] : [];
    }
}
