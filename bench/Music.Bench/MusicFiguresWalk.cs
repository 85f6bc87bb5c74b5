/*
 * Counts the frames from the tap on a song until it sounds, and compares decoding plus waveform
 * with decoding alone. Run leads the user to the song list, where CountFrames makes one choice
 * after another; CompareWaveform needs only the bytes of a song file.
 */
using System.Diagnostics;
using Engine.Files;
using Modules.LevelManaging.Assets;
using UIManaging.Pages.MusicSelection;

namespace Kavomi.Walk;

/// <summary>How soon a song that is on disk sounds, and what its waveform costs beside decoding it.</summary>
internal sealed class MusicFiguresWalk : Walk
{
    private const int ROUNDS = 7;
    private const long LONGEST_SONG = 13;

    private static readonly long[] SONGS = [2, 3];

    protected override void Run() => VisitAs("sunny", user =>
    {
        new EditorUser(user).Open();
        user.Tap<SongSelectedPreviewManager>();
        user.Tap("Moods");

        // The first round brings them onto the disk; each choice drops the clip of the one before from memory.
        var frames = Enumerable.Range(0, ROUNDS + SONGS.Length).Select(round => CountFrames(user, SONGS[round % SONGS.Length])).ToArray();
        // Nine choices are made, and the first two, one for each song, are left out of the
        // maximum.
        Report("frames from the tap until a song on disk sounds, at worst", frames[SONGS.Length..].Max(), 3);

        var file = File.ReadAllBytes(ContentFolder.PathOf($"files/Song/{LONGEST_SONG}/MainFile.ogg"));
        Report("decoding a minute and measuring its waveform, against decoding it",
            Median(Enumerable.Range(0, ROUNDS).Select(_ => CompareWaveform(file))), 1.2);
    });

    private static int CountFrames(User user, long songId)
    {
        var source = user.Get<AudioSourceManager>().SongPreviewAudioSource;
        var row = user.Locate(Target.Of<SongItem>(item => item.ContextData?.Id == songId));
        // The song before may still be playing, so only a different clip counts as the new one.
        var before = source.Clip;
        user.Finger.Press(row);

        var tapped = Time.FrameCount;
        user.Finger.Release(row);
        user.WaitUntil(() => source.IsPlaying && source.Clip != before, "the song");
        var frames = (int)(Time.FrameCount - tapped);
        user.Watch(1);
        return frames;
    }

    private static double CompareWaveform(byte[] file)
    {
        var watch = Stopwatch.StartNew();
        var clip = AudioClip.Decode(file);
        // The watch runs on: 100 ms of decoding and 15 ms of measuring give 1.15.
        var decoding = watch.Elapsed;
        Waveform.Measure(clip, clip.Length);
        return watch.Elapsed / decoding;
    }
}
