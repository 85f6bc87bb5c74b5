/*
 * Checks microphones and speakers against a private PulseAudio server whose devices are all
 * virtual. The constructor writes a start script, points the process to the server's socket,
 * starts it and makes SDL use it. Tests then change devices through Command while the program
 * records or plays, and step the TestWorld until the effect shows. State is shared through the
 * temporary folder, which holds script and sockets, and through _server. Dispose stops the sound
 * system before the server it talks to, and deletes the folder last.
 */
using System.Diagnostics;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Tests.Audio;

/// <summary>With a real PulseAudio that needs no sound card. Where it isn't installed these tests have nothing to say.</summary>
[Collection("Graphics")]
public sealed partial class SoundServerTests : IDisposable
{
    /// <summary>More of them would flood the server.</summary>
    private const int STEPS_BETWEEN_SPEAKERS = 300;

    private readonly string _folder = Directory.CreateTempSubdirectory("sound-").FullName;
    private readonly TestWorld _test = new();
    /// <summary>
    /// Null where PulseAudio is not installed; tests check it first and return.
    /// </summary>
    private Process? _server;

    public SoundServerTests()
    {
        // The sine source is the voice and the null source gives only zeros. Setting the default
        // source comes last, because StartServer takes it as the sign that the script has run.
        File.WriteAllText($"{_folder}/start", $"""
            load-module module-native-protocol-unix socket={_folder}/sound auth-anonymous=1
            load-module module-cli-protocol-unix socket={_folder}/commands
            load-module module-null-sink
            load-module module-null-source source_name=silence
            load-module module-sine-source source_name=voice rate=44100
            set-default-source voice
            """);
        SetVariable("PULSE_SERVER", $"unix:{_folder}/sound", 1);
        StartServer();
        SoundSystem.Stop(); // keeps to the driver of the test before
        // SDL reads the hint when its audio starts, so it is set while the sound system is
        // stopped.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pulseaudio");
    }

    private static Microphone Default => MediaDevices.Current.Query(device => device is Microphone).Cast<Microphone>().First();

    public void Dispose()
    {
        _test.Dispose();
        SoundSystem.Stop();
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        StopServer();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void All_is_heard_of_the_microphone_that_the_system_uses_at_the_moment()
    {
        if (_server is null) return;

        var microphone = Default;
        Assert.True(HearsAll(microphone));
        // The microphone object stays the same but must follow the system's default, which now
        // delivers zeros and so makes the take not whole.
        Command("set-default-source silence");
        Assert.False(HearsAll(microphone));
    }

    [Fact]
    public void Speakers_do_not_take_the_place_of_the_last_microphone()
    {
        if (_server is null) return;

        // Without the silent source, the sine source is the last real microphone. The sinks still
        // have monitor sources, which must not be recorded in its place.
        Command("unload-module module-null-source");
        using var voice = new AudioClipCollector();
        var microphone = Default;
        Assert.True(microphone.Start(voice.Add));
        _test.StepUntil(() => voice.HasRecording);
        var speakers = CountSpeakers();
        // A higher count shows that SDL has noticed a new speaker and is listening for changes
        // before the microphone goes.
        StepWithNewSpeakersUntil(() => CountSpeakers() > speakers);

        Command("unload-module module-sine-source");
        _test.StepUntil(() => SystemMicrophone.FindAll().Count == 0);
        var heard = voice.ToClip("Voice")!.Samples;
        _test.StepUntil(() => !voice.IsWhole);
        // An unchanged count shows that nothing was recorded from another source in the meantime.
        Assert.Equal(heard, voice.ToClip("Voice")!.Samples);
        microphone.Stop();
    }

    [Fact]
    public void A_voice_is_missed_when_a_mute_input_takes_the_microphones_place()
    {
        if (_server is null) return;

        using var voice = new AudioClipCollector();
        var microphone = Default;
        Assert.True(microphone.Start(voice.Add));
        _test.StepUntil(() => voice.HasRecording);

        // The silent source is still loaded and can step in; its zeros must not pass for a voice.
        Command("unload-module module-sine-source");
        StepWithNewSpeakersUntil(() => !voice.IsWhole);
        microphone.Stop();
    }

    [Fact]
    public void Nothing_waits_for_a_microphone_that_opens_slowly()
    {
        if (_server is null) return;

        var microphone = Default;
        using var voice = new AudioClipCollector();
        // A stopped process answers nothing. If Start waited for the server, the line that wakes
        // it would never be reached.
        Signal("STOP");
        Assert.True(microphone.Start(voice.Add));
        Signal("CONT");

        _test.StepUntil(() => voice.HasRecording);
        microphone.Stop();
    }

    [Fact]
    public void A_microphone_with_many_inputs_is_heard()
    {
        if (_server is null) return;

        Command("load-module module-null-source source_name=many channels=18");
        Command("set-default-source many");
        using var voice = new AudioClipCollector();
        var microphone = Default;
        Assert.True(microphone.Start(voice.Add));

        // It is enough that samples arrive, as this source is silent too.
        _test.StepUntil(() => voice.HasRecording);
        microphone.Stop();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void The_program_sounds_again_after_the_sound_server_has_restarted(int outputsOfOneName)
    {
        if (_server is null) return;

        // A second null sink gives the server two outputs with the same name.
        if (outputsOfOneName > 1) Command("load-module module-null-sink");
        AudioEngine.Current.OpenDevice();
        _test.StepUntil(IsHeard);

        StopServer();
        // The program has to live through 100 frames without any server before it finds the new
        // one.
        _test.Step(100);
        StartServer();

        _test.StepUntil(IsHeard);

        // Lists the streams now playing on the server; while that is down the answer is empty and
        // this is false.
        bool IsHeard() => Command("list-sink-inputs").Contains("application.name");
    }

    [Fact]
    public void Nothing_waits_for_a_speaker_that_takes_no_sound()
    {
        if (_server is null) return;

        AudioEngine.Current.OpenDevice();
        _test.StepUntil(() => AudioEngine.Current.Now > 0.5);
        var generation = SoundSystem.Generation;

        // Closing the speaker would wait until it takes sound again.
        Command("suspend-sink 0 1");
        // If the test is still running after three seconds, this wakes the sink, so that a wait
        // for it comes to an end.
        using var end = new Timer(_ => Command("suspend-sink 0 0"), null, dueTime: 3000, Timeout.Infinite);
        var stoodStillAt = AudioEngine.Current.Now;
        _test.StepUntil(() => AudioEngine.Current.Now > stoodStillAt + 0.5);

        // The clock must go on without a restart of the sound system, which would show as a new
        // generation.
        Assert.Equal(generation, SoundSystem.Generation);
    }

    private static bool HearsAll(Microphone microphone)
    {
        using var voice = new AudioClipCollector();
        Assert.True(microphone.Start(voice.Add));
        // The server records in real time, so this waits for real seconds instead of stepping
        // frames.
        Thread.Sleep(2000);
        microphone.Stop();
        return voice.IsWhole;
    }

    private static int CountSpeakers()
    {
        using var speakers = SDL_GetAudioPlaybackDevices();
        // SDL returns null on failure, which counts as no speakers.
        return speakers?.Count ?? 0;
    }

    /// <summary>
    /// On a busy machine SDL begins late to listen for changes, and can miss one while it is at work. It learns of that with the next one:
    /// on a desktop more follow soon.
    /// </summary>
    private void StepWithNewSpeakersUntil(Func<bool> isDone)
    {
        var steps = 0;
        _test.StepUntil(() =>
        {
            // The first new speaker comes with the 300th check; a condition met earlier adds none.
            if (++steps % STEPS_BETWEEN_SPEAKERS == 0) Command("load-module module-null-sink");
            return isDone();
        });
    }

    /// <summary>The libraries of the sound server don't see what .NET sets.</summary>
    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int replaces);

    private void StartServer()
    {
        if (!File.Exists("/usr/bin/pulseaudio")) return;

        // Without the default script and with its directories in the folder, this server stays
        // apart from one that the user runs. It also must not exit when idle.
        string[] arguments = ["-n", "-F", $"{_folder}/start", "--exit-idle-time=-1", "--use-pid-file=no", "--log-target=null"];
        _server = Process.Start(new ProcessStartInfo("pulseaudio", arguments)
        {
            Environment = { ["XDG_RUNTIME_DIR"] = _folder, ["PULSE_RUNTIME_PATH"] = _folder, ["HOME"] = _folder },
        });
        _test.StepUntil(() => Command("stat").Contains("Default source name: voice"));
    }

    private void StopServer()
    {
        _server?.Kill();
        // A killed server leaves its sockets behind. They are deleted once it is gone, so that a
        // restart can create them anew.
        _server?.WaitForExit();
        File.Delete($"{_folder}/commands");
        File.Delete($"{_folder}/sound");
    }

    private void Signal(string name)
    {
        using var kill = Process.Start("kill", [$"-{name}", $"{_server!.Id}"]);
        kill.WaitForExit();
    }

    /// <summary>Empty while the server doesn't listen yet.</summary>
    private string Command(string line)
    {
        using var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        try
        {
            socket.Connect(new UnixDomainSocketEndPoint($"{_folder}/commands"));
        }
        catch (SocketException)
        {
            return "";
        }

        using var stream = new NetworkStream(socket);
        stream.Write(System.Text.Encoding.UTF8.GetBytes($"{line}\n"));
        // Ending the sending side tells the server that no more commands follow; it answers and
        // closes, which is what lets ReadToEnd return.
        socket.Shutdown(SocketShutdown.Send);
        using var answer = new StreamReader(stream);
        return answer.ReadToEnd();
    }
}
