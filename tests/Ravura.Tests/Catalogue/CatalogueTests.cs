/*
 * Checks lookups over catalogue objects built in memory, with no server involved: races, genders
 * and universes of a start pack, wardrobes of an outfit, and spawn positions of a set location.
 * The objects refer to each other by id, and each test fills in just what its lookups read. The
 * tests share no state.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Ravura.Tests.Catalogue;

public class CatalogueTests
{
    [Fact]
    public void A_race_listed_twice_counts_once()
    {
        // Race 3 with gender 30 stands under both properties as separate objects, so the counts of
        // one below need repeats to be merged.
        var startPack = new MetadataStartPack
        {
            IntellectualProperty =
            [
                new IntellectualProperty { Id = 1, Races = [new Race { Id = 3, Genders = [new Gender { Id = 30, UmaRaceKey = "Man" }] }] },
                new IntellectualProperty { Id = 2, Races = [new Race { Id = 3, Genders = [new Gender { Id = 30 }] }] },
            ],
            Universes = [new Universe { Id = 5, Races = [new UniverseRace { RaceId = 3, Settings = new UniverseAndRaceSettings() }] }],
        };

        Assert.Single(startPack.GetRaces());
        Assert.Single(startPack.GetAllGenders());
        // Gender 30 leads to race 3, and race 3 to universe 5; gender 31 is in no race, so the
        // result is null.
        Assert.Equal(5, startPack.GetUniverseByGenderId(30)!.Id);
        Assert.Null(startPack.GetUniverseByGenderId(31));
        // The stored key is "Man", so the match is case-sensitive.
        Assert.Null(startPack.GetGenderByUmaRaceName("man"));
        Assert.Equal(0, startPack.GetActiveUniversesCount());
        Assert.Equal(0, new MetadataStartPack().GetActiveUniversesCount());
    }

    [Fact]
    public void An_outfit_shows_what_fits_the_gender()
    {
        var outfit = new OutfitFullInfo
        {
            Wardrobes = [new() { Id = 1 }, new() { Id = 2 }, new() { Id = 3 }],
            GenderWardrobes = new() { [7] = [3, 1] },
        };

        // The result follows the order of Wardrobes, not that of the id list [3, 1].
        Assert.Equal([1, 3], outfit.GetWardrobesForGender(7).Select(item => item.Id));
    }

    [Fact]
    public void Spawn_positions_of_a_group_come_in_their_order()
    {
        var place = new SetLocationFullInfo
        {
            CharacterSpawnPosition =
            [
                new() { Id = 1, SpawnPositionGroupId = 1, SpawnOrderIndex = 2 },
                new() { Id = 2, SpawnPositionGroupId = 2 },
                new() { Id = 3, SpawnPositionGroupId = 1, SpawnOrderIndex = 1 },
                new() { Id = 4, Name = "Left" },
            ],
        };

        // Position 3 has order index 1 and position 1 has index 2, so sorting reverses their order
        // in the list.
        Assert.Equal([3, 1], place.GetSpawnPositionsGroup(1).Select(position => position.Id));
        Assert.Equal(1, place.GetDefaultSpawnPosition().Id);
        var error = Assert.Throws<InvalidOperationException>(() => place.GetSpawnPosition(4)!.GetGroupId());
        Assert.Equal("Character spawn position Left has no group", error.Message);
    }
}
