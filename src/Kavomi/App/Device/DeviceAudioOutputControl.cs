using Modules.VideoRecording;

namespace Modules.AudioOutputManaging;

public interface IDeviceAudioOutputControl
{
    void Run();

    void Stop();
}

/// <summary>Has the device's audio session set up again after each capture, which takes the sound away from the speakers.</summary>
public sealed class DeviceAudioOutputControl(IVideoRecorder videoRecorder) : IDeviceAudioOutputControl
{
    public void Run()
    {
        videoRecorder.RecordingEnded += ConfigureAudioSession;
        videoRecorder.RecordingCanceled += ConfigureAudioSession;
    }

    public void Stop()
    {
        videoRecorder.RecordingCanceled -= ConfigureAudioSession;
        videoRecorder.RecordingEnded -= ConfigureAudioSession;
    }

    private static void ConfigureAudioSession()
    {
        // A desktop has no session to set up: the engine gives the sound back to the speakers when a capture ends.
    }
}
