using Engine.Device;

namespace Modules.FaceAndVoice.Voice.Recording;

/// <summary>Collects what the chosen microphone hears during a take.</summary>
public sealed class VoiceRecorder : IVoiceRecorder, IDisposable
{
    private Microphone? _chosen;
    private Microphone? _running;
    private AudioClipCollector? _clipOutput;
    private VoiceClip _voiceClip = new();

    public event Action<bool>? VoiceMissing;

    public AudioClip? AudioClip => _voiceClip.AudioClip;

    public bool IsRecording { get; set; }

    public bool IsSilent => _clipOutput is { IsSilent: true };

    /// <summary>A take that has begun keeps the one that it has.</summary>
    public void SetMicrophone(string? microphoneUniqueId) =>
        _chosen = MediaDevices.Current.Query(device => device.UniqueId == microphoneUniqueId).OfType<Microphone>().FirstOrDefault();

    public void StartRecording()
    {
        if (_running is not null) return;

        _clipOutput = new AudioClipCollector();
        _running = FindMicrophones().FirstOrDefault(microphone => microphone.Start(_clipOutput.Add));
        IsRecording = _running is not null;
        if (!IsRecording) VoiceMissing?.Invoke(false);
    }

    public VoiceClip StopRecording()
    {
        StopMicrophone();
        _voiceClip.AudioClip = _clipOutput?.ToClip("Voice");
        if (_clipOutput is { IsWhole: false }) VoiceMissing?.Invoke(true);
        return _voiceClip;
    }

    public void CancelRecording()
    {
        StopMicrophone();
        _voiceClip.AudioClip?.Destroy();
        _voiceClip.AudioClip = null;
        (_voiceClip, _clipOutput) = (new VoiceClip(), null);
    }

    public void Dispose() => StopMicrophone();

    /// <summary>
    /// A headset may have been unplugged since it was chosen, or have come back as a new device; then others can hear. Where there was none
    /// to choose, the system's own is the first.
    /// </summary>
    private IEnumerable<Microphone> FindMicrophones()
    {
        var microphones = MediaDevices.Current.Query(device => device is Microphone).Cast<Microphone>();
        if (_chosen is null) return DevicePermissions.Current[Permission.Microphone] is true ? microphones : [];

        return microphones.OrderByDescending(microphone => microphone.UniqueId == _chosen.UniqueId).Prepend(_chosen);
    }

    private void StopMicrophone()
    {
        IsRecording = false;
        _running?.Stop();
        _running = null;
    }
}
