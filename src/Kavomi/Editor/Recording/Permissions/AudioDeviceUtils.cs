using System.Collections;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Finds a microphone that really delivers sound.</summary>
public static class AudioDeviceUtils
{
    private const float TEST_RECORDING_TIME = 1f;

    public static Microphone[] FindMicrophones() => [.. MediaDevices.Current.Query(device => device is Microphone).Cast<Microphone>()];

    /// <summary>Listens to one device after the other, and reports the id of the first that gave samples, or null.</summary>
    public static IEnumerator QueryMicrophones(Action<string?>? onCompleted)
    {
        foreach (var microphone in FindMicrophones())
        {
            Log.Info($"Querying AudioDevice [{microphone.UniqueId}] {microphone.Name}");
            var hasRecording = false;
            if (!microphone.Start(samples => hasRecording |= samples.Frames > 0)) continue;

            yield return Wait.Seconds(TEST_RECORDING_TIME);

            microphone.Stop();
            if (!hasRecording) continue;

            onCompleted?.Invoke(microphone.UniqueId);
            yield break;
        }

        Log.Info("MicrophoneCalibration could not record with neither available device");
        onCompleted?.Invoke(null);
    }
}
