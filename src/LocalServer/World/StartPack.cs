/*
 * Merges the catalogue from the tables at its first use and answers which genders, races and
 * universes belong together. The merged object is kept and handed to every caller, so a change to
 * it is seen by all.
 */
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace LocalServer.World;

/// <summary>The catalogue that every client reads at its start.</summary>
public class StartPack(WorldTables tables, ServerSettings settings)
{
    private readonly Lazy<MetadataStartPack> _metadata = new(() =>
    {
        var pack = tables.Merge<MetadataStartPack>("start-pack");
        pack.Genders = [.. pack.IntellectualProperty.SelectMany(property => property.Races).SelectMany(race => race.Genders)];
        // Just the first universe in the list keeps its races open for new characters; the others
        // stay in the catalogue.
        if (settings.OneUniverse)
            foreach (var race in pack.Universes.Skip(1).SelectMany(universe => universe.Races)) race.Settings.CanCreateCharacters = false;
        return pack;
    });

    public MetadataStartPack Metadata => _metadata.Value;

    /// <summary>The genders that live in a universe; without one, all.</summary>
    public List<long> GendersOf(long? universe)
    {
        // Null for an id that no universe has, too, and then no race is left out below.
        var races = Metadata.Universes.Find(other => other.Id == universe)?.Races.Select(race => race.RaceId).ToArray();
        return
        [
            .. Metadata.IntellectualProperty.SelectMany(property => property.Races)
                .Where(race => races?.Contains(race.Id) ?? true)
                .SelectMany(race => race.Genders).Select(gender => gender.Id),
        ];
    }

    /// <summary>
    /// Takes the first universe that has the gender, and throws when there is none.
    /// </summary>
    public long UniverseOf(long gender) => Metadata.Universes.First(universe => GendersOf(universe.Id).Contains(gender)).Id;

    public long RaceOf(long gender) => Metadata.IntellectualProperty.SelectMany(property => property.Races)
        .First(race => race.Genders.Any(other => other.Id == gender)).Id;
}
