/*
 * Checks the extension methods that read and change an Event: its music, camera filter,
 * characters, animation groups and formation. The tests build events in memory and change them
 * through the setters, then read them back through the getters, so a setter and its getter are
 * checked as a pair. Characters come from one helper, which gives them a sequence number, an id
 * and optionally an animation group. The order in the list often differs from the sequence numbers
 * on purpose, to show which of the two a method goes by.
 */
using Extensions;
using Models;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;

namespace Ravura.Tests.Levels;

public class EventExtensionsTests
{
    [Fact]
    public void An_asset_and_its_id_change_together()
    {
        var ev = new Event();
        ev.SetMusicController(new MusicController());
        ev.SetExternalTrack(new ExternalTrackInfo { Id = 8 });
        ev.SetSong(new SongInfo { Id = 3 });
        // Song and external track are both set here, and the song wins. Once it is taken away, the
        // track with id 8 is still there.
        Assert.Equal(3, ev.GetMusic()!.Id);

        ev.SetSong(null);

        Assert.Null(ev.GetMusicController()!.SongId);
        Assert.True(ev.HasMusic(new ExternalTrackInfo { Id = 8 }));
        // The id 8 matches, but it belongs to an external track, so the kind of music has to be
        // compared too.
        Assert.False(ev.HasMusic(new SongInfo { Id = 8 }));
    }

    [Fact]
    public void A_filter_without_the_variant_is_refused_and_changes_nothing()
    {
        var ev = new Event();
        var filter = new CameraFilterInfo { Id = 8, CameraFilterVariants = [new() { Id = 1 }, new() { Id = 2 }] };

        var error = Assert.Throws<InvalidOperationException>(() => ev.SetCameraFilter(filter, 3));
        Assert.Equal("Filter 8 doesn't contain filter variant 3", error.Message);
        // The variant must be checked before anything is written, or a refused call would leave a
        // filter behind.
        Assert.False(ev.HasCameraFilter());

        ev.SetCameraFilter(filter, 2);
        Assert.Equal(2, ev.GetCameraFilterVariant()!.Id);
    }

    [Fact]
    public void Characters_are_numbered_again_in_their_order()
    {
        var ev = new Event { CharacterController = [Character(5, 50), Character(0, 10), Character(2, 20)] };

        ev.UpdateCharacterSequenceNumbers();

        Assert.Equal([10, 20, 50], ev.GetOrderedCharacterControllers().Select(c => c.CharacterId));
        // The list itself is not sorted. Old numbers 5, 0, 2 become 2, 0, 1 in the same places,
        // which closes the gaps and keeps the playing order.
        Assert.Equal([2, 0, 1], ev.CharacterController.Select(c => c.ControllerSequenceNumber));
    }

    [Theory]
    [InlineData(-1, 50)]
    [InlineData(0, 10)]
    [InlineData(2, null)]
    public void The_camera_follows_the_target_or_all(int target, int? characterId)
    {
        // Target -1 gives character 50, the first in the list, although 10 has the lower sequence
        // number. Target 0 is looked up by number and finds 10, and 2 matches nobody.
        var ev = new Event { TargetCharacterSequenceNumber = target, CharacterController = [Character(1, 50), Character(0, 10)] };

        Assert.Equal(characterId, (int?)ev.GetTargetCharacterController()?.CharacterId);
    }

    [Fact]
    public void One_animation_for_several_characters_is_recognised()
    {
        var ev = new Event { CharacterController = [Character(0, 1, group: 7), Character(1, 2, group: 7)] };
        Assert.Equal(7, ev.GetMultiCharacterAnimationGroupId());
        Assert.True(ev.CharacterController.HaveTheSameMultiCharacterAnimation());

        // The third character has no group, so two still share group 7, but there is no longer one
        // group for the whole event and asking for it throws.
        ev.CharacterController.Add(Character(2, 3));

        Assert.Equal(2, ev.GetCharacterCountUsedTheSameMultiCharacterAnimation());
        Assert.Throws<InvalidOperationException>(() => ev.GetMultiCharacterAnimationGroupId());
        Assert.False(ev.CharacterController.HaveTheSameMultiCharacterAnimation());
    }

    [Fact]
    public void A_formation_needs_several_characters_on_one_position()
    {
        var ev = new Event { CharacterController = [Character(0, 1)] };
        Assert.False(ev.IsFormationApplied());

        ev.CharacterController.Add(Character(1, 2));
        // Neither character was given a spawn position, so both have the same default and count as
        // standing together. Moving one of them to 9 ends the formation.
        Assert.True(ev.IsFormationApplied());

        ev.GetFirstCharacterController()!.CharacterSpawnPositionId = 9;
        Assert.False(ev.IsFormationApplied());
    }

    private static CharacterController Character(int number, long id, long? group = null)
    {
        var controller = new CharacterController { ControllerSequenceNumber = number, CharacterId = id };
        controller.SetBodyAnimationController(
            new CharacterControllerBodyAnimation { BodyAnimation = new BodyAnimationInfo { BodyAnimationGroupId = group } });
        return controller;
    }
}
