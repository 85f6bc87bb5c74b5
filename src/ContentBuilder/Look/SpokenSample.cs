using Engine;

namespace ContentBuilder.Look;

/// <summary>The sentence by which a user hears what a voice filter does, spoken by ffmpeg's speech synthesizer.</summary>
internal static class SpokenSample
{
    public static void Write(string content)
    {
        var target = Path.Combine(content, "app/resources/AudioMixers/TestingVoice.ogg");
        const string speech = "flite=text='Hi! This is how I sound now.':voice=slt";
        FFmpegProcess.Run(["-f", "lavfi", "-i", speech, "-af", "loudnorm=I=-16", "-ar", "44100", "-bitexact", target]);
    }
}
