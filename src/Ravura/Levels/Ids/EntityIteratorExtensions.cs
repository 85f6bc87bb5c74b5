/*
 * Gives new ids to a level, its events, their controllers and some models below those, in fixed
 * steps down the known shape of the level. Each typed overload first changes its own entity
 * through the generic ReplaceIds, then goes on to the children, and last copies their ids into its
 * keys. The generic method is the one place where an id is written, and it asks the generator only
 * when the condition holds for the present id. Controllers and captions without a typed overload
 * here go straight to it.
 */
using Models;
using Ravura.Models.Common;

namespace Extensions;

/// <summary>Replaces the ids of a level and of what belongs to it, and keeps the keys that point there in step.</summary>
public static class EntityIteratorExtensions
{
    public static void ReplaceIds(this Level level, Func<long, bool> condition, Func<string, long> generator)
    {
        // The explicit type argument picks the generic method. Without it the call would bind to
        // this same overload and recurse until the stack overflows.
        ReplaceIds<Level>(level, condition, generator);
        foreach (var ev in level.Event) ev.ReplaceIds(condition, generator);
    }

    public static void ReplaceIds(this Event ev, Func<long, bool> condition, Func<string, long> generator)
    {
        ReplaceIds<Event>(ev, condition, generator);
        foreach (var controller in ev.CameraController) controller.ReplaceIds(condition, generator);
        foreach (var controller in ev.CameraFilterController) controller.ReplaceIds(condition, generator);
        foreach (var controller in ev.CharacterController) controller.ReplaceIds(condition, generator);
        foreach (var controller in ev.SetLocationController) controller.ReplaceIds(condition, generator);
        foreach (var controller in ev.VfxController) controller.ReplaceIds(condition, generator);
        foreach (var controller in ev.MusicController) controller.ReplaceIds(condition, generator);
        foreach (var caption in ev.Caption) caption.ReplaceIds(condition, generator);
    }

    public static void ReplaceIds(this CameraController controller, Func<long, bool> condition, Func<string, long> generator)
    {
        ReplaceIds<CameraController>(controller, condition, generator);
        controller.CameraAnimation.ReplaceIds(condition, generator);
        // Copied after the animation got its id, or the key would keep the old one.
        // CameraAnimation must be set here, although the generic ReplaceIds accepts null.
        controller.CameraAnimationId = controller.CameraAnimation.Id;
    }

    public static void ReplaceIds(this CharacterController controller, Func<long, bool> condition, Func<string, long> generator)
    {
        ReplaceIds<CharacterController>(controller, condition, generator);
        foreach (var animation in controller.CharacterControllerBodyAnimation) animation.ReplaceIds(condition, generator);
        foreach (var faceVoice in controller.CharacterControllerFaceVoice) faceVoice.ReplaceIds(condition, generator);
    }

    public static void ReplaceIds(
        this CharacterControllerBodyAnimation controller, Func<long, bool> condition, Func<string, long> generator)
    {
        ReplaceIds<CharacterControllerBodyAnimation>(controller, condition, generator);
        controller.BodyAnimation.ReplaceIds(condition, generator);
        // Written even if the condition left the animation's id alone; the key then simply repeats
        // that id.
        controller.BodyAnimationId = controller.BodyAnimation.Id;
    }

    public static void ReplaceIds(this CharacterControllerFaceVoice controller, Func<long, bool> condition, Func<string, long> generator)
    {
        ReplaceIds<CharacterControllerFaceVoice>(controller, condition, generator);
        controller.FaceAnimation.ReplaceIds(condition, generator);
        controller.VoiceFilter.ReplaceIds(condition, generator);
        controller.VoiceTrack.ReplaceIds(condition, generator);
        // These three models are optional. The generic call skips a missing one, and its key
        // becomes null whatever it held before.
        controller.FaceAnimationId = controller.FaceAnimation?.Id;
        controller.VoiceFilterId = controller.VoiceFilter?.Id;
        controller.VoiceTrackId = controller.VoiceTrack?.Id;
    }

    public static void ReplaceIds(this SetLocationController controller, Func<long, bool> condition, Func<string, long> generator)
    {
        ReplaceIds<SetLocationController>(controller, condition, generator);
        controller.VideoClip.ReplaceIds(condition, generator);
        controller.Photo.ReplaceIds(condition, generator);
        controller.VideoClipId = controller.VideoClip?.Id;
        controller.PhotoId = controller.Photo?.Id;
    }

    /// <summary>Replaces the id of this one entity, if there is one.</summary>
    public static void ReplaceIds<T>(this T? entity, Func<long, bool> condition, Func<string, long> generator) where T : IEntity
    {
        // With the condition "id == 0" and a generator that returns -5, an entity with id 0 gets
        // -5, while one with id 7 stays and uses up no new id.
        if (entity is not null && condition(entity.Id)) entity.Id = entity.GetEntityId(generator);
    }

    /// <summary>
    /// Takes the name of the runtime class, so a call through IEntity still counts under the
    /// concrete class.
    /// </summary>
    public static long GetEntityId(this IEntity entity, Func<string, long> generator) => generator(entity.GetType().Name);
}
