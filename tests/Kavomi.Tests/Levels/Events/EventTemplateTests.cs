/*
 * Checks how a fresh event is made from a template and how the next take is made from the last
 * one. The template tests go through one manager with five build steps. xUnit makes a new instance
 * of the class for each case, so LastMadeEvent carries nothing over from another test. The events
 * are plain records from TestEvents.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;

namespace Kavomi.Tests;

public class EventTemplateTests
{
    private readonly EventTemplateManager _manager = new(
    [
        new EventDataTemplateBuildStep(), new SetLocationControllerBuildStep(), new MusicControllerBuildStep(),
        new CharacterControllerBuildStep(), new CameraControllerBuildStep(),
    ]);

    /// <summary>
    /// Characters 1 and 2 are replaced by 11 and 12, in that order. With target -1 or 0 the cast
    /// stays 11, 12; with target 1 the first replacement takes the second place, which gives 12,
    /// 11.
    /// </summary>
    [Theory]
    [InlineData(-1, 11, 12)]
    [InlineData(0, 11, 12)]
    [InlineData(1, 12, 11)]
    public void The_first_replacement_stands_where_the_camera_looks(int target, long first, long second)
    {
        // Outfit 400 is worn here so that the empty outfit list below shows that it was left
        // behind.
        var template = TestEvents.Of(cast: [(1, 400), (2, null)]);
        template.TargetCharacterSequenceNumber = target;

        var made = _manager.CreateFreshEventBasedOnTemplate(template, [Replace(1, by: 11), Replace(2, by: 12)]);

        Assert.Equal([first, second], made.GetUniqueCharacterIds());
        Assert.Empty(made.GetOutfitIds());
        Assert.Same(made, _manager.LastMadeEvent);
    }

    [Fact]
    public void One_character_cannot_take_two_parts()
    {
        var template = TestEvents.Of(cast: [(1, null), (2, null)]);

        Assert.Throws<UniqueCharacterMismatchTemplateValidationException>(() =>
            _manager.CreateFreshEventBasedOnTemplate(template, [Replace(1, by: 11), Replace(2, by: 11)]));
        // A refused cast must not count as a made event.
        Assert.Null(_manager.LastMadeEvent);
    }

    [Fact]
    public void The_photo_of_a_template_is_copied_by_the_server()
    {
        var template = TestEvents.Of(cast: [(1, null)]);
        template.SetPhoto(new PhotoFullInfo { Id = 70, Files = [new FileInfo(FileType.MainFile, "v3")] });

        var photo = _manager.CreateFreshEventBasedOnTemplate(template, [Replace(1, by: 11)]).GetPhoto()!;

        var file = Assert.Single(photo.Files);
        // The copy has id 0, and its file names photo 70 and version v3 as the source.
        Assert.Equal((0, FileState.ShouldBeCopiedFromSource), (photo.Id, file.State));
        Assert.Equal((70, "v3"), (file.Source.CopyFrom.Id, file.Source.CopyFrom.Version));
    }

    [Fact]
    public void The_next_take_starts_where_the_last_ended_and_has_nothing_recorded()
    {
        using var world = new AppWorld();
        var take = TestEvents.Of(cast: [(1, null)]);
        var character = take.GetFirstCharacterController()!;
        (take.Id, character.Id, character.GetBodyAnimationController()!.EndCue) = (5, 6, 2300);
        take.GetSetLocationController()!.VideoEndCue = 900;
        take.SetCameraAnimation(new CameraAnimationFullInfo { Id = 7 });
        take.SetCaptions([new CaptionFullInfo { Id = 8 }]);
        character.SetFaceVoiceController(new CharacterControllerFaceVoice { VoiceTrackId = 9, VoiceTrack = new VoiceTrackFullInfo() });

        var next = NextTake.After(take);

        // The body animation goes on from its end cue, 2300, and the set location's video from its
        // own, 900.
        Assert.Equal(2300, next.GetCharacterBodyAnimationControllers()[0].ActivationCue);
        Assert.Equal(900, next.GetSetLocationController()!.VideoActivationCue);
        Assert.Equal((0, 0, 0), (next.Id, next.GetFirstCharacterController()!.Id, next.GetCameraAnimationId()));
        Assert.False(next.HasVoiceTrack());
        // The caption is carried over, but under an id below zero instead of 8.
        Assert.True(next.Caption.Single().Id < 0);
        // The finished take must keep its voice, so the next one may not be made by stripping it.
        Assert.True(take.HasVoiceTrack());
    }

    private static ReplaceCharacterData Replace(long id, long by) => new(id, new CharacterFullInfo { Id = by });
}
