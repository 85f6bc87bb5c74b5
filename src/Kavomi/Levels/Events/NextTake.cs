/*
 * Turns a clone of the last event into an unsaved one. Ids and links to parents become 0, start
 * cues move to the last end cues, and the recorded camera animation, face animations and voice
 * tracks are removed. Whatever is not reset here carries over, so a new kind of recorded content
 * needs a reset of its own.
 */
using Extensions;
using Models;
using Modules.LocalStorage;
using Ravura.Models.ClientServer.Level.Full;

namespace Modules.LevelManaging.Editing;

/// <summary>Makes the event of the next take: nothing of it is recorded or saved yet, and it starts where the last one ended.</summary>
internal static class NextTake
{
    public static Event After(Event previous)
    {
        var next = previous.Clone();
        (next.Id, next.LevelSequence, next.Files) = (0, 0, null);
        foreach (var character in next.CharacterController) Reset(character);
        // Captions get a local id each instead of 0, so that several in one event can be told
        // apart.
        foreach (var caption in next.Caption ?? []) caption.Id = LocalStorageManager.GetNextLocalId(nameof(CaptionFullInfo));

        if (next.GetMusicController() is { } music) (music.Id, music.EventId) = (0, 0);
        // An effect that ended at cue 4000 starts at 4000 in the next take. EndCue keeps its
        // value, so both cues are equal for now.
        if (next.GetVfxController() is { } vfx) (vfx.Id, vfx.EventId, vfx.ActivationCue) = (0, 0, vfx.EndCue);
        if (next.GetCameraFilterController() is { } filter) filter.Id = 0;
        if (next.GetSetLocationController() is { } setLocation)
        {
            (setLocation.Id, setLocation.EventId, setLocation.VideoActivationCue) = (0, 0, setLocation.VideoEndCue);
        }

        if (next.GetCameraController() is { } camera)
        {
            (camera.Id, camera.EventId, camera.CameraAnimationId, camera.CameraAnimation) = (0, 0, 0, null);
            next.SetCameraController(camera);
        }

        return next;
    }

    private static void Reset(CharacterController character)
    {
        (character.Id, character.EventId) = (0, 0);
        if (character.GetBodyAnimationController() is { } body)
        {
            (body.Id, body.CharacterControllerId, body.ActivationCue) = (0, 0, body.EndCue);
            character.SetBodyAnimationController(body);
        }

        if (character.GetCharacterControllerFaceVoiceController() is { } faceVoice)
        {
            (faceVoice.Id, faceVoice.CharacterControllerId) = (0, 0);
            // The voice filter and volume are settings rather than recordings, and stay.
            faceVoice.SetFaceAnimation(null);
            faceVoice.SetVoiceTrack(null);
            character.SetFaceVoiceController(faceVoice);
        }
    }
}
