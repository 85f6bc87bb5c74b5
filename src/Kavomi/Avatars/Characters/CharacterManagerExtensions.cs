/*
 * Turns a null from the character manager's fetches into an InvalidOperationException, so callers
 * can use the result without a null check.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.CharacterManagement;

/// <summary>For work that cannot go on without the character.</summary>
public static class CharacterManagerExtensions
{
    /// <summary>
    /// Only a null from the fetch gives this message; a failure while looking up the race's id
    /// surfaces as its own exception.
    /// </summary>
    public static async Task<CharacterFullInfo> GetMainCharacter(this CharacterManager manager, Race race) =>
        await manager.GetCharacterAsync(manager.RaceMainCharacters[race.Id])
        ?? throw new InvalidOperationException($"The main character of race {race.Id} could not be fetched");

    public static async Task<CharacterFullInfo> GetRequiredSelectedCharacter(this CharacterManager manager) =>
        await manager.GetSelectedCharacterFullInfo() ?? throw new InvalidOperationException("The selected character could not be fetched");
}
