/*
 * Couples the model of a voice track with its sound, and owns the AudioClip from Init until
 * CleanUp destroys it.
 */
using Extensions;
using Modules.FaceAndVoice.Voice.Recording;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Assets;

public interface IVoiceTrackAsset : IAsset<VoiceTrackFullInfo>
{
    VoiceClip VoiceClip { get; }
}

/// <summary>The recorded voice of an event.</summary>
public sealed class VoiceTrackAsset : RepresentationAsset<VoiceTrackFullInfo>, IVoiceTrackAsset
{
    public override DbModelType AssetType => DbModelType.VoiceTrack;

    /// <summary>
    /// There from the start, but without an AudioClip until Init.
    /// </summary>
    public VoiceClip VoiceClip { get; } = new();

    public void Init(VoiceTrackFullInfo represent, AudioClip clip)
    {
        VoiceClip.AudioClip = clip;
        BasicInit(represent);
    }

    /// <summary>
    /// Also works before Init, when there is no clip to destroy.
    /// </summary>
    public override void CleanUp() => VoiceClip.AudioClip?.Destroy();
}
