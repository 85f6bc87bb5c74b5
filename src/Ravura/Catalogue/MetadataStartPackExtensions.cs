/*
 * Answers lookups by scanning the start pack afresh on each call. Full races with their genders
 * stand under the intellectual properties, while universes name races only by RaceId, so the way
 * from a gender to its universe leads through the race. ListedRaces and ListedUniverses turn
 * absent lists into empty ones for the methods that build on them.
 */
using Models;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Extensions;

/// <summary>Finds its way between the universes, races and genders of the avatar world.</summary>
public static class MetadataStartPackExtensions
{
    /// <summary>Each race once, though several intellectual properties can list it.</summary>
    public static IEnumerable<Race> GetRaces(this MetadataStartPack startPack) => startPack.ListedRaces().DistinctBy(race => race.Id);

    public static Race? GetRace(this MetadataStartPack startPack, long id) => startPack.GetRaces().FirstOrDefault(race => race.Id == id);

    /// <summary>
    /// Built on the races without repeats, so a race that two properties list doesn't yield its
    /// genders twice.
    /// </summary>
    public static IEnumerable<Gender> GetAllGenders(this MetadataStartPack startPack) =>
        startPack.GetRaces().SelectMany(race => race.Genders ?? []);

    public static Gender? GetGenderById(this MetadataStartPack startPack, long id) =>
        startPack.GetAllGenders().FirstOrDefault(gender => gender.Id == id);

    /// <summary>
    /// A null name is compared like any other and finds the first gender that has no key, if there
    /// is one.
    /// </summary>
    public static Gender? GetGenderByUmaRaceName(this MetadataStartPack startPack, string? umaGenderRace) =>
        startPack.GetAllGenders().FirstOrDefault(gender => gender.UmaRaceKey == umaGenderRace);

    public static string? GetUmaRaceNameByGenderId(this MetadataStartPack startPack, long genderId) =>
        startPack.GetGenderById(genderId)?.UmaRaceKey;

    /// <summary>
    /// Repeats needn't be removed here, as the search ends at the first match.
    /// </summary>
    public static Race? GetRaceByGenderId(this MetadataStartPack startPack, long genderId) =>
        startPack.ListedRaces().FirstOrDefault(race => race.HasGender(genderId));

    public static Universe? GetUniverseByRaceId(this MetadataStartPack startPack, long raceId) =>
        startPack.ListedUniverses().FirstOrDefault(universe => universe.Races?.Any(race => race.RaceId == raceId) == true);

    /// <summary>
    /// Null if either step fails: no race has the gender, or no universe names that race.
    /// </summary>
    public static Universe? GetUniverseByGenderId(this MetadataStartPack startPack, long genderId) =>
        startPack.GetRaceByGenderId(genderId) is { } race ? startPack.GetUniverseByRaceId(race.Id) : null;

    /// <summary>
    /// Only the universe's first race counts: one that names races 3 and 7 gives race 3. Null also
    /// when no intellectual property lists that race.
    /// </summary>
    public static Race? GetRaceByUniverseId(this MetadataStartPack startPack, long universeId) =>
        startPack.ListedUniverses().FirstOrDefault(universe => universe.Id == universeId)?.Races?.FirstOrDefault() is { } race
            ? startPack.GetRace(race.RaceId)
            : null;

    /// <summary>
    /// First can't miss, because the universe was chosen for naming this race. An unknown race
    /// makes the whole chain null, which compares as false.
    /// </summary>
    public static bool IsSelfieToAvatarSupportedByRace(this MetadataStartPack startPack, long raceId) =>
        startPack.GetUniverseByRaceId(raceId)?.Races.First(race => race.RaceId == raceId).Settings.SupportsSelfieToAvatar == true;

    /// <summary>The universes with a race whose characters the user can use.</summary>
    public static IEnumerable<Universe> GetActiveUniverses(this MetadataStartPack startPack) =>
        startPack.ListedUniverses().Where(universe => universe.Races?.Any(race => race.Settings.CanUseCharacters) == true);

    public static int GetActiveUniversesCount(this MetadataStartPack startPack) => startPack.GetActiveUniverses().Count();

    /// <summary>The one that the first character of the level belongs to.</summary>
    public static IntellectualProperty GetIntellectualPropertyForLevel(this MetadataStartPack startPack, Level level)
    {
        // The level must have a first event with a character controller, and some property must
        // list a race with that character's gender; otherwise this method throws.
        var genderId = level.GetFirstEvent()!.GetFirstCharacterController()!.Character.GenderId;
        return startPack.IntellectualProperty.First(property => property.Races?.Any(race => race.HasGender(genderId)) == true);
    }

    // An empty list is absent in what the server sends.
    private static IEnumerable<Universe> ListedUniverses(this MetadataStartPack startPack) => startPack.Universes ?? [];

    private static IEnumerable<Race> ListedRaces(this MetadataStartPack startPack) =>
        (startPack.IntellectualProperty ?? []).SelectMany(property => property.Races ?? []);

    private static bool HasGender(this Race race, long genderId) => race.Genders?.Any(gender => gender.Id == genderId) == true;
}
