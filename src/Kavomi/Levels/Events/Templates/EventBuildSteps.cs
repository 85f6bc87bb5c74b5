/*
 * Builds a new event out of a template, one part per step. EventTemplateManager runs the steps
 * over the same BuildStepArgs, and each reads the template and writes to TargetEvent. Controllers
 * are created anew and not shared, because the template may be the instance that
 * TemplatesContainer caches, and a change to it would show in each later event. Their ids are not
 * copied, so the result counts as unsaved. A property that no step names is lost, so a new one
 * must be added to its step.
 */
using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>
/// The struct is copied on each call, but TargetEvent is a reference, so what one step writes is
/// there for the next.
/// </summary>
public readonly record struct BuildStepArgs(Event Template, ReplaceCharacterData[] ReplaceCharactersData, Event TargetEvent);

/// <summary>Takes one part of a template over into a new event.</summary>
public interface IEventBuildStep
{
    void Run(BuildStepArgs args);
}

internal sealed class EventDataTemplateBuildStep : IEventBuildStep
{
    public void Run(BuildStepArgs args)
    {
        var (template, _, target) = args;
        target.CharacterSpawnPositionId = template.CharacterSpawnPositionId;
        target.CharacterSpawnPositionFormationId = template.CharacterSpawnPositionFormationId;
        target.CharacterSpawnPositionFormation = template.CharacterSpawnPositionFormation;
        // Stays valid because the character step keeps each ControllerSequenceNumber.
        // EventTemplateManager swaps the characters instead of changing this number.
        target.TargetCharacterSequenceNumber = template.TargetCharacterSequenceNumber;
    }
}

internal sealed class SetLocationControllerBuildStep : IEventBuildStep
{
    public void Run(BuildStepArgs args)
    {
        // A template must have a set location controller; the operator only silences the compiler,
        // and null would throw below.
        var source = args.Template.GetSetLocationController()!;
        var target = args.TargetEvent;
        target.SetSetLocationController(new SetLocationController
        {
            ActivationCue = source.ActivationCue,
            EndCue = source.EndCue,
            TimeOfDay = source.TimeOfDay,
            WeatherId = source.WeatherId,
            TimelapseSpeed = source.TimelapseSpeed,
            VideoActivationCue = source.VideoActivationCue,
            VideoEndCue = source.VideoEndCue,
        });
        // Set location, photo and clip are kept in the controller, so it has to be set on the
        // event first.
        target.SetSetLocation(source.SetLocation);
        if (source.Photo is { } photo) target.SetPhoto(Copy(photo));
        if (source.VideoClip is { } clip) target.SetVideo(Copy(clip));
    }

    /// <summary>
    /// Makes a new photo without the template's id, whose one file is built from the template's
    /// photo and its first file. Files must not be empty.
    /// </summary>
    private static PhotoFullInfo Copy(PhotoFullInfo photo) => new()
    {
        ResolutionWidth = photo.ResolutionWidth,
        ResolutionHeight = photo.ResolutionHeight,
        Files = [new FileInfo(photo, photo.Files[0])],
    };

    /// <summary>
    /// Works as for photos, and takes the duration along. Files after the first are left out.
    /// </summary>
    private static VideoClipFullInfo Copy(VideoClipFullInfo clip) => new()
    {
        ResolutionWidth = clip.ResolutionWidth,
        ResolutionHeight = clip.ResolutionHeight,
        Duration = clip.Duration,
        Files = [new FileInfo(clip, clip.Files[0])],
    };
}

internal sealed class MusicControllerBuildStep : IEventBuildStep
{
    public void Run(BuildStepArgs args)
    {
        // A template without music leaves the new event without a music controller.
        if (args.Template.GetMusicController() is not { } source) return;

        var controller = new MusicController
        {
            ActivationCue = source.ActivationCue,
            EndCue = source.EndCue,
            LevelSoundVolume = source.LevelSoundVolume,
        };
        // All three are handed on, so nobody has to ask here which of them holds the music.
        controller.SetSong(source.Song);
        controller.SetUserSound(source.UserSound);
        controller.SetExternalTrack(source.ExternalTrack);
        args.TargetEvent.SetMusicController(controller);
    }
}

internal sealed class VfxControllerBuildStep : IEventBuildStep
{
    public void Run(BuildStepArgs args)
    {
        // The pattern fails for a missing controller and also for one without an effect, so no
        // empty controller is made.
        if (args.Template.GetVfxController() is not { Vfx: not null } source) return;

        var controller = new VfxController
        {
            Looping = source.Looping,
            AnimationSpeed = source.AnimationSpeed,
            ActivationCue = source.ActivationCue,
            EndCue = source.EndCue,
        };
        controller.SetVfx(source.Vfx);
        args.TargetEvent.VfxController = [controller];
    }
}

internal sealed class CameraFilterControllerBuildStep : IEventBuildStep
{
    public void Run(BuildStepArgs args)
    {
        if (args.Template.GetCameraFilterController() is not { } source) return;

        var controller = new CameraFilterController
        {
            ActivationCue = source.ActivationCue,
            EndCue = source.EndCue,
            CameraFilterValue = source.CameraFilterValue,
            StackNumber = source.StackNumber,
        };
        // The filter alone does not tell which variant is in use, so the variant's id goes with
        // it.
        controller.SetCameraFilterVariant(source.CameraFilter, source.CameraFilterVariantId);
        args.TargetEvent.SetCameraFilterController(controller);
    }
}

internal sealed class CharacterControllerBuildStep : IEventBuildStep
{
    /// <summary>
    /// Keeps the template's order and number of controllers. A character with two controllers is
    /// replaced by the same one in both.
    /// </summary>
    public void Run(BuildStepArgs args) => args.TargetEvent.CharacterController =
        [.. args.Template.CharacterController.Select(source => Copy(source, args.ReplaceCharactersData))];

    private static CharacterController Copy(CharacterController source, ReplaceCharacterData[] replacements)
    {
        // Throws when a character has no replacement; of two entries for one character the earlier
        // wins. The lead swap has been made by now: with 10 to A, 20 to B and the lead at index 1,
        // the entries read 10 to B and 20 to A, so A gets the lead's controller.
        var replacement = replacements.First(entry => entry.OriginCharacterId == source.CharacterId);
        var controller = new CharacterController
        {
            CharacterSpawnPositionId = source.CharacterSpawnPositionId,
            ActivationCue = source.ActivationCue,
            EndCue = source.EndCue,
            ControllerSequenceNumber = source.ControllerSequenceNumber,
        };
        controller.SetCharacter(replacement.ReplaceByCharacter);
        // The template's outfit is not taken over, as it belongs to the character that was
        // replaced. Null means that the replacement names none.
        controller.SetOutfit(replacement.ChangedOutfit);
        // Each template character must have a body animation, or First throws. Face and voice are
        // optional.
        controller.SetBodyAnimationController(Copy(source.CharacterControllerBodyAnimation.First()));
        if (source.GetCharacterControllerFaceVoiceController() is { } faceVoice) controller.SetFaceVoiceController(Copy(faceVoice));
        return controller;
    }

    private static CharacterControllerBodyAnimation Copy(CharacterControllerBodyAnimation source)
    {
        var controller = new CharacterControllerBodyAnimation
        {
            Locomotion = source.Locomotion,
            Looping = source.Looping,
            AnimationSpeed = source.AnimationSpeed,
            ActivationCue = source.ActivationCue,
            EndCue = source.EndCue,
        };
        controller.SetBodyAnimation(source.BodyAnimation);
        return controller;
    }

    private static CharacterControllerFaceVoice Copy(CharacterControllerFaceVoice source)
    {
        // Only volume and filter come along. The template's face animation and voice track stay
        // behind, so the new event begins without a performance.
        var controller = new CharacterControllerFaceVoice { VoiceSoundVolume = source.VoiceSoundVolume };
        controller.SetVoiceFilter(source.VoiceFilter);
        return controller;
    }
}

internal sealed class CameraControllerBuildStep : IEventBuildStep
{
    public void Run(BuildStepArgs args)
    {
        // The template must have a camera controller too. Its recorded CameraAnimation is not
        // copied, just the animation template's id and the settings.
        var source = args.Template.GetCameraController()!;
        args.TargetEvent.SetCameraController(new CameraController
        {
            ActivationCue = source.ActivationCue,
            EndCue = source.EndCue,
            CameraAnimationTemplateId = source.CameraAnimationTemplateId,
            EndDepthOfFieldOffset = source.EndDepthOfFieldOffset,
            StartFocusDistance = source.StartFocusDistance,
            EndFocusDistance = source.EndFocusDistance,
            FollowSpawnPositionIndex = source.FollowSpawnPositionIndex,
            FollowAll = source.FollowAll,
            LookAtIndex = source.LookAtIndex,
            CameraNoiseSettingsIndex = source.CameraNoiseSettingsIndex,
            FollowZoom = source.FollowZoom,
            TemplateSpeed = source.TemplateSpeed,
        });
    }
}
