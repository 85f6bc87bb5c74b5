using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

internal static class SpawnPositionGroups
{
    /// <summary>The spawn positions that belong together with one, in their order; none when it stands alone.</summary>
    public static CharacterSpawnPositionInfo[] GetGroupOf(this SetLocationFullInfo setLocation, CharacterSpawnPositionInfo position) =>
        position.SpawnPositionGroupId is { } groupId ? setLocation.GetSpawnPositionsGroup(groupId) : [];

    public static CharacterSpawnPositionInfo[] GetSpawnPositionGroup(this Event ev) =>
        ev.GetSetLocation().GetGroupOf(ev.CurrentCharacterSpawnPosition());
}
