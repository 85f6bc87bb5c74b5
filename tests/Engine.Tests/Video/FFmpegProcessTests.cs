/*
 * Checks that a process started with endsWithThread does not outlive the thread that started it.
 */
namespace Engine.Tests.Video;

[Collection("ffmpeg")]
public sealed class FFmpegProcessTests
{
    [Fact]
    public void Long_work_ends_with_whoever_began_it()
    {
        if (!File.Exists("/usr/bin/setpriv")) return; // other systems let it go on

        FFmpegProcess? process = null;
        var starter = new Thread(() =>
        {
            process = FFmpegProcess.Start(["-re", "-f", "lavfi", "-i", "anullsrc", "-f", "null", "-"], endsWithThread: true);
            // Makes sure that ffmpeg is at work before its starter ends; the silent source would
            // go on forever.
            process.WaitForMessage(message => message.StartsWith("Output", StringComparison.Ordinal));
        });
        starter.Start();
        starter.Join();

        using (process) Assert.False(process!.WaitForExit());
    }
}
