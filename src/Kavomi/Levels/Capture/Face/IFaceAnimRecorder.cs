using Common.TimeManaging;
using Engine.Rendering;
using Modules.FaceAndVoice.Face.Core;

namespace Modules.FaceAndVoice.Face.Recording;

/// <summary>Records the expressions of a character's face during a take.</summary>
public interface IFaceAnimRecorder
{
    bool IsRecording { get; }

    /// <summary>Of the current or the last take.</summary>
    FaceAnimationClip AnimationClip { get; }

    void Init(SkinnedMeshRenderer? faceMesh);

    /// <param name="syncSource">The song whose position is the time, when the user sings along.</param>
    void StartRecording(ITimeSource timeSource, AudioSource? syncSource);

    /// <summary>Goes on for as long as the tracked face lags behind, then writes the file. A take without frames leaves none.</summary>
    Task StopRecordingAsync();

    void CancelRecording();
}
