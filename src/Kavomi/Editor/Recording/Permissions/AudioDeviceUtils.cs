using System.Collections;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Finds a microphone that really delivers sound.</summary>
public static class AudioDeviceUtils
{
    private const float TEST_RECORDING_TIME = 1f;
    private const float PATIENCE_WITH_WIRELESS_ONES = 2f;

    public static Microphone[] FindMicrophones() => [.. MediaDevices.Current.Query(device => device is Microphone).Cast<Microphone>()];

    /// <summary>Listens to each device, the system's own first. Reports the id of the first that gave samples, or null.</summary>
    public static IEnumerator QueryMicrophones(Action<string?>? onCompleted)
    {
        foreach (var microphone in FindMicrophones())
        {
            Log.Info($"Querying AudioDevice [{microphone.UniqueId}] {microphone.Name} {microphone.Location} {microphone.IsDefaultForAudio} {microphone}");
            using var recording = new AudioClipCollector();
            try
            {
                if (TryStart(microphone, recording)) yield return Wait.Seconds(TEST_RECORDING_TIME);
                if (microphone.IsRunning && !recording.HasRecording) yield return Wait.Seconds(PATIENCE_WITH_WIRELESS_ONES);
            }
            finally
            {
                microphone.Stop();
            }

            if (recording.HasRecording)
            {
                onCompleted?.Invoke(microphone.UniqueId);
                yield break;
            }

            yield return null;
        }

        Log.Info("MicrophoneCalibration could not record with neither available device");
        onCompleted?.Invoke(null);
    }

    /// <summary>A device that fails counts as silent, else the user would wait for ever.</summary>
    private static bool TryStart(Microphone microphone, AudioClipCollector recording)
    {
        try
        {
            return microphone.Start(recording.Add);
        }
        catch (Exception exception)
        {
            Log.Warning($"The microphone '{microphone.Name}' cannot be opened: {exception.Message}");
            return false;
        }
    }
}
