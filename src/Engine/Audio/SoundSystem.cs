using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The window library's part for sound, which the speaker and all microphones share.</summary>
internal static class SoundSystem
{
    /// <summary>SDL takes its lists away while others read them.</summary>
    private static readonly Lock LISTS = new();

    private static bool s_isStarted;

    /// <summary>Counts the stops: what was opened before the latest one is gone.</summary>
    public static int Generation { get; private set; }

    /// <summary>False where no sound server and no driver answers; the next call tries again.</summary>
    public static bool Start()
    {
        // Only once: SDL counts the starts in a byte, and closes all that sounds when it begins anew at 0.
        lock (LISTS) return s_isStarted = s_isStarted || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Ends all that sounds. SDL finds a sound server that has restarted only when it starts anew.</summary>
    public static void Stop()
    {
        if (!s_isStarted) return;

        // Another driver would take the sound card for itself while the server is away.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        lock (LISTS) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        s_isStarted = false;
        Generation++;
    }

    /// <summary>The name of the one that the system uses. Any thread may ask.</summary>
    public static string? UsualMicrophone
    {
        get { lock (LISTS) return SDL_GetAudioDeviceName(SDL_AUDIO_DEVICE_DEFAULT_RECORDING); }
    }

    /// <summary>True only when that is known. Any thread may ask.</summary>
    public static bool HasNoMicrophone()
    {
        lock (LISTS)
        {
            using var microphones = SDL_GetAudioRecordingDevices();
            return microphones is { Count: 0 };
        }
    }
}
