using System.Diagnostics;

namespace ContentBuilder.Look;

/// <summary>The sentence by which a user hears what a voice filter does, spoken by ffmpeg's speech synthesizer.</summary>
internal static class SpokenSample
{
    public static void Write(string content)
    {
        var target = Path.Combine(content, "app/resources/AudioMixers/TestingVoice.ogg");
        using var encoder = Process.Start("ffmpeg",
        [
            "-v", "error", "-y", "-f", "lavfi", "-i", "flite=text='Hi! This is how I sound now.':voice=slt",
            "-af", "loudnorm=I=-16", "-ar", "44100", "-bitexact", target,
        ]);
        encoder.WaitForExit();
        if (encoder.ExitCode != 0) throw new InvalidOperationException($"'{target}' could not be saved.");
    }
}
