/*
 * Tests the mapping of a level from the server's form to the one with assets attached, and back
 * again. One mapper holds both directions and picks by the type it is given. Tests start from a
 * fresh sample level, often take something away, and then look at the result.
 */
using Common.ModelsMapping;
using Extensions;
using Newtonsoft.Json;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace Kavomi.Tests.Foundation.Levels;

public class MapperTests
{
    private readonly Mapper _mapper = new(new LevelToLevelFullInfoMapper(), new LevelFullDataToLevelMapper());

    [Fact]
    public void A_level_comes_back_to_the_server_as_it_came()
    {
        var data = SampleLevel.Create();

        var returned = _mapper.Map(_mapper.Map(data));

        // The server finds the filter from its variant.
        data.Level.Event[0].CameraFilterController.CameraFilterId = 0;
        // Comparing the JSON text covers nested values without needing equality on the models.
        Assert.Equal(ToJson(data.Level), ToJson(returned));
    }

    [Fact]
    public void Controllers_hold_the_assets_that_travel_beside_the_level()
    {
        var data = SampleLevel.Create();

        var level = _mapper.Map(data);

        var ev = level.Event.First();
        var character = ev.CharacterController.Single();
        // The events keep the order in which they were sent and are not sorted by their sequence.
        Assert.Equal([2, 1], level.Event.Select(each => each.LevelSequence));
        Assert.Equal(("Ann", 41), (character.Character.Name, character.Outfit.Id));
        Assert.Equal("Wave", character.GetBodyAnimation()!.Name);
        Assert.Equal(("Waves", "Tide"), (ev.GetSong()!.Name, ev.GetSong()!.Artist.Name));
        // The sample song says 150, but the track comes out with 30,000, so its duration is not
        // carried over.
        Assert.Equal(("Shore", 30_000), (ev.GetExternalTrack()!.Title, ev.GetExternalTrack()!.Duration));
        Assert.Equal("Splash", ev.GetVfx()!.Name);
        Assert.Equal(51, ev.GetCameraFilterVariant()!.Id);
        // Set location and caption are the very objects of the data, not copies, so a change to
        // one is seen in both.
        Assert.Same(data.SetLocations[0], ev.GetSetLocation());
        Assert.Same(data.Level.Event[0].Caption[0], ev.Caption.First());
    }

    [Fact]
    public void Video_settings_without_a_video_are_dropped()
    {
        var data = SampleLevel.Create();
        data.Level.Event[0].SetLocationController.VideoClip = null;

        // With the clip gone, the cue of 500 and the volume of 70 have nothing to apply to.
        var controller = _mapper.Map(data).Event.First().GetSetLocationController()!;

        Assert.Null(controller.VideoActivationCue);
        Assert.Equal(0, controller.VideoSoundVolume);
    }

    [Fact]
    public void Only_a_missing_character_is_forgiven()
    {
        var data = SampleLevel.Create();
        data.Characters.Clear();
        Assert.Null(_mapper.Map(data).Event.First().CharacterController.First().Character);

        // An empty list lacks song 60, and the error names type and id. A list that is null is a
        // different error. Assert.Throws accepts only the exact type, so a subclass of
        // ArgumentException would not pass.
        data.Songs.Clear();
        var error = Assert.Throws<InvalidOperationException>(() => _mapper.Map(data));
        Assert.Contains($"{nameof(SongFullInfo)} 60", error.Message);

        data.Songs = null;
        Assert.Throws<ArgumentException>(() => _mapper.Map(data));
    }

    private static string ToJson(LevelFullInfo level) => JsonConvert.SerializeObject(level, Formatting.Indented);
}
