using Extensions;

namespace Modules.FaceAndVoice.Voice.Recording;

/// <summary>The voice of one take.</summary>
public sealed class VoiceClip
{
    public DbModelType AssetType => DbModelType.VoiceTrack;

    /// <summary>Null when the microphone gave nothing.</summary>
    public AudioClip? AudioClip { get; set; }

    public float Pitch { get; set; }

    public string? RelativePath { get; set; }
}

public interface IVoiceRecorder
{
    /// <summary>A take has to do without its voice, or without a part of it. True when a microphone was there.</summary>
    event Action<bool>? VoiceMissing;

    AudioClip? AudioClip { get; }

    bool IsRecording { get; set; }

    /// <summary>The latest take heard nothing at all, as from a muted microphone.</summary>
    bool IsSilent { get; }

    /// <summary>Without a working microphone nothing happens, and <see cref="IsRecording"/> stays false.</summary>
    void StartRecording();

    VoiceClip StopRecording();

    void CancelRecording();

    void SetMicrophone(string? microphoneUniqueId);
}
