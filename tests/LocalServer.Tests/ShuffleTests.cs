/*
 * Sends wishes in plain words to the level shuffle, through the app's own client, and checks which
 * place or dance comes back. Each test starts a server of its own, signs in the sample user and
 * shuffles one event with character 1002 in it. The wishes stand in the inline data or are read
 * from the level editor's texts, so a reworded hint is tested without a change here.
 */
using System.Globalization;
using Extensions;
using Ravura.Models.ClientServer.Level.Shuffle;

namespace LocalServer.Tests;

public class ShuffleTests
{
    private const long PIER = 5;
    private const long LAGOON = 101;
    private const long PEBBLE_GENDER = 4;
    private const long DANCES = 2;

    /// <summary>
    /// The row is split at each comma and its first two columns are skipped, which leaves the
    /// hints. So a hint must hold no comma, and just one line may start with this key, or Single
    /// throws.
    /// </summary>
    public static TheoryData<string> SuggestedWishes =>
    [
        .. File.ReadLines(Path.Combine(Engine.WorldSettings.FindContent(), "texts/level-editor.csv"))
            .Single(line => line.StartsWith("SHUFFLE_PROMPT_HINT", StringComparison.Ordinal)).Split(',')[2..],
    ];

    [Theory]
    [InlineData(false, PIER)]
    [InlineData(true, LAGOON)]
    public async Task The_pier_is_only_given_to_those_who_can_stand_on_it(bool bringsPebble, long beach)
    {
        await using var server = await TestServer.StartAsync();
        var sunny = await server.OpenClientOfSampleUserAsync();
        var people = (await sunny.GetCharacters([.. Enumerable.Range(1002, 50).Select(id => (long)id)])).Models;
        // The comparisons run from left to right: whether the gender is PEBBLE_GENDER, then
        // whether that equals bringsPebble. So true picks the first pebble among characters 1002
        // to 1051, and false the first who is none.
        var friend = people.First(character => character.GenderId == PEBBLE_GENDER == bringsPebble);
        var take = new InputEventInfo { Id = 1, Characters = [new() { CharacterId = 1002 }, new() { CharacterId = friend.Id }] };

        var result = await sunny.GetShuffledLevelAI(
            new LevelShuffleInputAI { Text = "beach", ShuffleAssets = ShuffleAssets.SetLocation, Events = [take] });

        Assert.Equal(beach, result.Model.Events[0].SetLocationId);
    }

    [Theory]
    [MemberData(nameof(SuggestedWishes))]
    public async Task What_the_field_suggests_can_be_had_in_every_language(string wish)
    {
        await using var server = await TestServer.StartAsync();
        var sunny = await server.OpenClientOfSampleUserAsync();

        var result = await sunny.GetShuffledLevelAI(new LevelShuffleInputAI
        {
            Text = wish, ShuffleAssets = ShuffleAssets.SetLocation | ShuffleAssets.BodyAnimation,
            Events = [new InputEventInfo { Id = 1, Characters = [new() { CharacterId = 1002 }] }],
        });

        Assert.Equal((PIER, DANCES), (result.Model.Events[0].SetLocationId, result.Model.BodyAnimations[0].BodyAnimationCategoryId));
    }

    [Theory]
    [InlineData("en", "deep sea stage", "Deep sea stage")]
    [InlineData("de", "Auf der Tiefseebühne!", "Deep sea stage")]
    [InlineData("pt", "no estudio", "Studio")]
    [InlineData("en", "Back at the beach", "Pier")]
    [InlineData("en", "At the beach after school", "Pier")]
    [InlineData("fr", "Un grand concert", "Club stage")]
    [InlineData("fr", "À la plage avant la pluie, un jour d'été", "Pier")]
    [InlineData("es", "Entre amigos en la playa", "Pier")]
    public async Task A_place_can_be_wished_by_the_name_that_the_user_reads(string language, string wish, string place)
    {
        await using var server = await TestServer.StartAsync();
        // The culture flows along with the async calls of this test and does not leak into others.
        // It is set before the client opens.
        CultureInfo.CurrentUICulture = new CultureInfo(language);
        var sunny = await server.OpenClientOfSampleUserAsync();

        var result = await sunny.GetShuffledLevelAI(new LevelShuffleInputAI
        {
            Text = wish, ShuffleAssets = ShuffleAssets.SetLocation,
            Events = [new InputEventInfo { Id = 1, Characters = [new() { CharacterId = 1002 }] }],
        });

        // The expected name is the English one in each case, though the wish may be German,
        // French, Spanish or Portuguese.
        Assert.Equal(place, Assert.Single(result.Model.SetLocations).Name);
    }
}
