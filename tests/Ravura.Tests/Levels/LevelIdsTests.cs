/*
 * Checks how ids are replaced throughout a level and the records it holds. Zero stands for an id
 * not given yet, negative ids are local ones and positive ids come from the server. The tests
 * start from NewLevel, which mixes empty and filled ids, then replace or reset them and look at
 * both a record's own id and the id fields that point to it. These two must change together, or a
 * reference would no longer lead to its record.
 */
using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace Ravura.Tests.Levels;

public class LevelIdsTests
{
    [Fact]
    public void Empty_ids_are_filled_from_the_level_down()
    {
        var level = NewLevel();
        var names = new List<string>();

        level.ReplaceEmptyIds(name =>
        {
            // The name is added before the count is read, so the first id is -1, the next -2 and
            // so on.
            names.Add(name);
            return -names.Count;
        });

        var ev = level.Event.Single();
        var camera = ev.GetCameraController()!;
        // The camera controller already has id 7 and keeps it without using up a number. Its
        // animation is therefore next with -3, and CameraAnimationId takes the same value.
        Assert.Equal((-1, -2, 7, -3, -3), (level.Id, ev.Id, camera.Id, camera.CameraAnimation.Id, camera.CameraAnimationId));
        // Parents must come before what they hold. The order after the third record is left open
        // here.
        Assert.Equal(["Level", "Event", "CameraAnimationFullInfo"], names[..3]);
    }

    [Fact]
    public void Both_ways_of_replacing_find_the_same_records()
    {
        var walked = NewLevel();
        var searched = NewLevel();

        // Each empty id gets the same -5, so the two results can be equal even if the algorithms
        // visit the records in a different order. Comparing the JSON covers the whole level.
        new ReplaceIdsIterationAlgorithm().ReplaceId(walked, id => id == 0, _ => -5);
        new ReplaceLevelIdsAlgorithm().ReplaceId(searched, id => id == 0, _ => -5);

        var serializer = new Ravura.Modules.Serialization.Serializer();
        Assert.Equal(serializer.SerializeToJson(walked), serializer.SerializeToJson(searched));
    }

    [Fact]
    public void Local_ids_are_taken_away_and_those_of_the_server_stay()
    {
        var level = NewLevel();
        var set = level.Event.Single().GetSetLocationController()!;
        level.Id = -4;
        set.VideoClip = new VideoClipFullInfo { Id = -5 };
        set.VideoClipId = -5;

        level.ResetLocalIds();

        Assert.Equal(0, level.Id);
        // The record and the field pointing to it were both -5, and the field must not keep an id
        // that has been taken away.
        Assert.Equal(0, set.VideoClipId);
        Assert.Equal((42, 42), (set.SetLocationId, set.SetLocation.Id));
    }

    [Fact]
    public void A_copied_level_is_new_but_keeps_its_assets()
    {
        var level = NewLevel();
        var ev = level.Event.Single();
        (level.Id, ev.Id, ev.LevelId) = (55, 9, 55);
        var set = ev.GetSetLocationController()!;
        set.Photo = new PhotoFullInfo { Id = 8 };
        set.PhotoId = 8;
        var faceVoice = ev.GetFirstCharacterController()!.GetCharacterControllerFaceVoiceController()!;
        faceVoice.VoiceTrackId = 12;
        faceVoice.VoiceFilterId = 3;
        ev.MusicController.Add(new MusicController { Id = 4, EventId = 9, SongId = 300 });
        ev.CameraFilterController.Add(new CameraFilterController { Id = 6, CameraFilterVariantId = 2 });

        // Unlike ResetLocalIds, this also clears positive ids. What belongs to the level is made
        // new: the photo gets id 0 and its reference null, and the voice track is dropped.
        // References to shared assets stay, such as song 300, voice filter 3, location 42 and
        // filter variant 2.
        level.ResetIds();

        var music = ev.GetMusicController()!;
        Assert.Equal((0, 0, 0), (level.Id, ev.Id, ev.LevelId));
        Assert.Equal((0, 0, 300), (music.Id, music.EventId, music.SongId));
        Assert.Equal((null, 3L), (faceVoice.VoiceTrackId, faceVoice.VoiceFilterId));
        Assert.Equal((0, null, 42), (set.Photo.Id, set.PhotoId, set.SetLocationId));
        Assert.Equal((0, 2), (ev.GetCameraFilterController()!.Id, ev.GetCameraFilterController()!.CameraFilterVariantId));
    }

    [Fact]
    public void Only_a_level_can_be_walked_as_one()
    {
        var error = Assert.Throws<InvalidOperationException>(
            () => new ReplaceIdsIterationAlgorithm().ReplaceId(new Event(), _ => true, _ => 1));

        Assert.Equal("Current entity type Event is not target type Level", error.Message);
    }

    /// <summary>
    /// Level, event, camera animation, face voice and caption have no id yet, while the camera
    /// controller, location, character and body animation do. Several tests depend on these exact
    /// numbers.
    /// </summary>
    private static Level NewLevel() => new()
    {
        Event =
        [
            new Event
            {
                CameraController = [new CameraController { Id = 7, CameraAnimation = new CameraAnimationFullInfo() }],
                SetLocationController =
                    [new SetLocationController { Id = 1, SetLocationId = 42, SetLocation = new SetLocationFullInfo { Id = 42 } }],
                CharacterController =
                [
                    new CharacterController
                    {
                        CharacterId = 3,
                        Character = new CharacterFullInfo { Id = 3 },
                        CharacterControllerBodyAnimation =
                            [new CharacterControllerBodyAnimation { BodyAnimationId = 2, BodyAnimation = new BodyAnimationInfo { Id = 2 } }],
                        CharacterControllerFaceVoice = [new CharacterControllerFaceVoice()],
                    },
                ],
                Caption = [new CaptionFullInfo()],
            },
        ],
    };
}
