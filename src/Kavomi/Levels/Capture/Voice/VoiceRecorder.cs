namespace Modules.FaceAndVoice.Voice.Recording;

/// <summary>Collects what the chosen microphone hears during a take.</summary>
public sealed class VoiceRecorder : IVoiceRecorder, IDisposable
{
    private Microphone? _microphone;
    private AudioClipCollector? _clipOutput;
    private VoiceClip _voiceClip = new();

    public AudioClip? AudioClip => _voiceClip.AudioClip;

    public bool IsRecording { get; set; }

    public void SetMicrophone(string? microphoneUniqueId)
    {
        if (_microphone is { IsRunning: true } && _microphone.UniqueId == microphoneUniqueId) return;

        StopMicrophone();
        _microphone = MediaDevices.Current.Query(device => device.UniqueId == microphoneUniqueId).OfType<Microphone>().FirstOrDefault();
    }

    public void StartRecording()
    {
        if (_microphone is not { IsRunning: false } chosen) return;

        var output = new AudioClipCollector();
        var started = FindMicrophones(chosen).FirstOrDefault(microphone => microphone.Start(output.Add));
        (_microphone, _clipOutput, IsRecording) = (started ?? chosen, output, started is not null);
    }

    public VoiceClip StopRecording()
    {
        StopMicrophone();
        _voiceClip.AudioClip = _clipOutput?.ToClip("Voice");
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

    /// <summary>A headset may have been unplugged since it was chosen, or have come back as a new device; then others can hear.</summary>
    private static IEnumerable<Microphone> FindMicrophones(Microphone chosen) =>
        MediaDevices.Current.Query(device => device is Microphone).Cast<Microphone>()
            .OrderByDescending(microphone => microphone.UniqueId == chosen.UniqueId)
            .Prepend(chosen);

    private void StopMicrophone()
    {
        IsRecording = false;
        if (_microphone is { IsRunning: true }) _microphone.Stop();
    }
}
