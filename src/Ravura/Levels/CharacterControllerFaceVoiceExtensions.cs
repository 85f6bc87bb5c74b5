/*
 * Sets and reads the face animation, voice filter and voice track of one character's face and
 * voice controller. Each setter writes the record together with its id, and null clears both.
 */
using Engine;
using Models;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class CharacterControllerFaceVoiceExtensions
{
    /// <summary>
    /// A missing controller is logged and the call ignored, whereas the other methods here throw
    /// for it. Callers therefore get no sign that the animation was not applied, apart from the
    /// log.
    /// </summary>
    public static void SetFaceAnimation(this CharacterControllerFaceVoice? faceVoiceController, FaceAnimationFullInfo? faceAnimation)
    {
        if (faceVoiceController is null)
        {
            Log.Error("faceVoiceController is null!");
            return;
        }

        faceVoiceController.FaceAnimation = faceAnimation;
        faceVoiceController.FaceAnimationId = faceAnimation?.Id;
    }

    public static void SetVoiceFilter(this CharacterControllerFaceVoice faceVoiceController, VoiceFilterFullInfo? voiceFilter)
    {
        ArgumentNullException.ThrowIfNull(faceVoiceController);
        faceVoiceController.VoiceFilter = voiceFilter;
        faceVoiceController.VoiceFilterId = voiceFilter?.Id;
    }

    public static void SetVoiceTrack(this CharacterControllerFaceVoice faceVoiceController, VoiceTrackFullInfo? voiceTrack)
    {
        ArgumentNullException.ThrowIfNull(faceVoiceController);
        faceVoiceController.VoiceTrack = voiceTrack;
        faceVoiceController.VoiceTrackId = voiceTrack?.Id;
    }

    /// <summary>
    /// Null means that no filter record is set on the controller.
    /// </summary>
    public static VoiceFilterFullInfo? GetVoiceFilter(this CharacterControllerFaceVoice faceVoiceController)
    {
        ArgumentNullException.ThrowIfNull(faceVoiceController);
        return faceVoiceController.VoiceFilter;
    }
}
