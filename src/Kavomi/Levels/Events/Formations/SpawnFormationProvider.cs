/*
 * Reads the formations from the metadata and picks a default by the number of characters.
 * EventSetupAlgorithm asks for that default when an event has no formation yet. Events with a
 * multi-character animation are counted by unique characters, and three of them get a formation
 * found by name; the others get the one with the lowest SortOrder for their count.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing;

public interface ISpawnFormationProvider
{
    int MaxCharacterCount { get; }

    long GetDefaultSpawnFormationId(Event ev);

    CharacterSpawnPositionFormation[] GetSpawnPositionFormations(int characterCount);
}

/// <summary>The formations of the catalogue, and which of them an event starts with.</summary>
public sealed class SpawnFormationProvider(IMetadataProvider metadata) : ISpawnFormationProvider
{
    // Animations for three are made for characters that stand in a line.
    private const int TRIO = 3;
    /// <summary>
    /// Must match the name in the metadata exactly, since the lookup by First throws when no
    /// formation bears it.
    /// </summary>
    private const string TRIO_ANIMATION_FORMATION = "Trio line";

    public IReadOnlyCollection<CharacterSpawnPositionFormation> AllSpawnFormations => metadata.CharacterSpawnPositionFormations;

    public int MaxCharacterCount => AllSpawnFormations.Max(formation => formation.CharacterCount);

    public long GetDefaultSpawnFormationId(Event ev)
    {
        if (!ev.HasSetupMultiCharacterAnimation()) return GetDefaultSpawnFormation(ev.CharactersCount()).Id;

        var count = ev.GetUniqueCharactersCount();
        return count == TRIO
            ? AllSpawnFormations.First(formation => formation.Name == TRIO_ANIMATION_FORMATION).Id
            : GetDefaultSpawnFormation(count).Id;
    }

    /// <summary>
    /// Gives an empty array for a count that no formation has.
    /// </summary>
    public CharacterSpawnPositionFormation[] GetSpawnPositionFormations(int characterCount) =>
        [.. AllSpawnFormations.Where(formation => formation.CharacterCount == characterCount)];

    public CharacterSpawnPositionFormation? GetSpawnPositionFormation(long id) =>
        AllSpawnFormations.FirstOrDefault(formation => formation.Id == id);

    private CharacterSpawnPositionFormation GetDefaultSpawnFormation(int charactersCount)
    {
        if (charactersCount > MaxCharacterCount)
        {
            throw new InvalidOperationException(
                $"Can't provide spawn formation for characters count {charactersCount}. Reason: max allowed count is {MaxCharacterCount}");
        }

        // A count within the maximum still needs a formation of exactly that size: for 0
        // characters, First throws unless the metadata holds a formation for 0.
        return GetSpawnPositionFormations(charactersCount).OrderBy(formation => formation.SortOrder).First();
    }
}
