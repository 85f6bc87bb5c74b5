/*
 * Sends each lookup through GetSpawnPositions, which throws for a null set location. A search by
 * id or engine GUID gives null when nothing matches, and a group gives an empty array.
 */
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

/// <summary>Finds the places where characters stand in a set location.</summary>
public static class SetLocationExtensions
{
    public static List<CharacterSpawnPositionInfo> GetSpawnPositions(this SetLocationFullInfo setLocation)
    {
        if (setLocation is null) throw new InvalidOperationException(nameof(setLocation));
        return setLocation.CharacterSpawnPosition;
    }

    public static CharacterSpawnPositionInfo? GetSpawnPosition(this SetLocationFullInfo setLocation, long id) =>
        setLocation.GetSpawnPositions().FirstOrDefault(position => position.Id == id);

    public static CharacterSpawnPositionInfo? GetSpawnPosition(this SetLocationFullInfo setLocation, Guid engineGuid) =>
        setLocation.GetSpawnPositions().FirstOrDefault(position => position.EngineGuid == engineGuid);

    /// <summary>
    /// Positions without a group are left out, since null equals no index. The order follows
    /// SpawnOrderIndex, not the list.
    /// </summary>
    public static CharacterSpawnPositionInfo[] GetSpawnPositionsGroup(this SetLocationFullInfo setLocation, int groupIndex) =>
        setLocation.GetSpawnPositions()
            .Where(position => position.SpawnPositionGroupId == groupIndex)
            .OrderBy(position => position.SpawnOrderIndex)
            .ToArray();

    /// <summary>
    /// Falls back to the first position when none is marked as default, so the list must not be
    /// empty.
    /// </summary>
    public static CharacterSpawnPositionInfo GetDefaultSpawnPosition(this SetLocationFullInfo setLocation) =>
        setLocation.GetSpawnPositions().FirstOrDefault(position => position.IsDefault) ?? setLocation.GetSpawnPositions()[0];
}
