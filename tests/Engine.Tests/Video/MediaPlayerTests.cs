/*
 * Plays small films made by ffmpeg in a real MediaPlayer and checks its events, positions and
 * pictures. A test makes its world first, then the player with MakePlayer, which writes each event
 * into _told as text; it opens a film and steps frames with StepUntil until something has
 * happened. WaitForDecoders checks that no ffmpeg process is left over. The films of MakeFilm grow
 * brighter every half second, so the red of one pixel tells which part is shown.
 */
using System.Diagnostics;

namespace Engine.Tests.Video;

/// <summary>
/// The count of running decoders and the name of the program are static, so tests that run at the
/// same time would disturb each other.
/// </summary>
[Collection("ffmpeg")]
public class MediaPlayerTests
{
    /// <summary>
    /// Events in the order they came, such as "Started" or "Error FileCutOff". The test framework
    /// makes a new object for each test, so the list begins empty.
    /// </summary>
    private readonly List<string> _told = [];

    [Fact]
    public void A_film_tells_its_start_shows_its_pictures_in_time_and_ends()
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = MakePlayer();

        player.Open(files.MakeFilm(), MediaLocation.File, autoPlay: true);
        StepUntil(test, () => _told.Contains("Started"));
        Assert.Equal((64, 96, 2d), (player.Texture!.Width, player.Texture.Height, Math.Round(player.Duration, 1)));

        var darker = player.Texture.GetPixel(10, 10).R;
        StepUntil(test, () => player.Position > 1.1);
        // The wait stops at the first frame past 1.1, so a position above 1.15 would mean that the
        // film had jumped.
        Assert.InRange(player.Position, 1.1, 1.15);
        // After 1 second the brightness has risen by two steps, from 32 to 64. In video range that
        // is 32 * 255 / 219, about 37 in red.
        Assert.InRange(player.Texture.GetPixel(10, 10).R - darker, 30, 45);

        StepUntil(test, () => !player.IsPlaying);
        // A few more frames, so that an event told twice or too late would show up in the list.
        test.Step(5);
        Assert.Equal(["ReadyToPlay", "FirstFrameReady", "Started", "FinishedPlaying"], _told);

        // Playing after the end begins anew with the darkest picture. The film is still open, so
        // only the start and the end are told again, not that it is ready.
        player.Play();
        StepUntil(test, () => player.Texture!.GetPixel(10, 10).R == darker);
        Assert.True(player.IsPlaying);

        StepUntil(test, () => !player.IsPlaying);
        test.Step(5);
        Assert.Equal(["Started", "FinishedPlaying"], _told.Skip(4));
    }

    /// <summary>
    /// The pictures last 2 seconds, the sound much less or much more. The last picture begins at 59
    /// / 30 = 1.97, and the end must come with it, neither at 0.3 nor at 30.
    /// </summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(30)]
    public void A_film_ends_with_its_pictures_however_long_its_sound_is(double soundSeconds)
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = MakePlayer();
        player.Open(files.MakeFilm(soundSeconds: soundSeconds), MediaLocation.File, autoPlay: true);

        StepUntil(test, () => _told.Contains("FinishedPlaying"));

        Assert.InRange(player.PicturePosition, 1.9, 2);
    }

    /// <summary>Phones film their own screen so.</summary>
    [Theory]
    [InlineData("-vf select='lt(t,1)+gt(t,14)' -fps_mode vfr ")]
    [InlineData("-af aselect='lt(t,1)+gt(t,14)' ")]
    [InlineData("-af atrim=end=1 ")]
    public void A_film_without_new_pictures_or_sound_for_a_while_goes_on(string missing)
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = MakePlayer();
        // The three cases lack pictures from 1 to 14 seconds, sound in the same span, and sound
        // from 1 second to the end. The check is that the player gets to the end at all instead of
        // waiting for what never comes.
        player.Open(files.MakeFilm(seconds: 15, more: missing), MediaLocation.File, autoPlay: true);

        StepUntil(test, () => _told.Contains("FinishedPlaying"));
    }

    [Fact]
    public void A_large_film_whose_sound_begins_late_can_be_played()
    {
        // The first sound comes at 5.5 seconds, after 165 pictures, so a player that holds back
        // pictures until it has sound must cope with that many. The backslash keeps ffmpeg from
        // taking the comma as the end of the filter.
        const string FILM = "-f lavfi -i color=s=480x860:r=30:d=6 -f lavfi -i sine=d=6 -af aselect=gt(t\\,5.5) -c:v libx264 -preset ultrafast";
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = MakePlayer();
        player.Open(files.Make("late.mp4", FILM), MediaLocation.File, autoPlay: true);

        // Also stops at an error, so that the comparison below names it.
        StepUntil(test, () => _told.Exists(told => told is "FinishedPlaying" || told.StartsWith("Error")));

        Assert.Equal("FinishedPlaying", _told[^1]);
    }

    [Fact]
    public void A_film_in_the_full_range_of_phones_is_as_dark_as_it_was_filmed()
    {
        // Grey 0x20 is 32, stored in full range. Read as video range it would come out as (32 -
        // 16) * 255 / 219, about 19, well below the 0x1E that is asked for.
        const string FILM = "-f lavfi -i color=0x202020:s=64x64:d=0.2 -vf scale=out_range=pc,format=yuvj420p -c:v libx264";
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = MakePlayer();

        player.Open(files.Make("phone.mp4", FILM), MediaLocation.File, autoPlay: false);
        StepUntil(test, () => player.Texture is not null);

        Assert.InRange(player.Texture!.GetPixel(10, 10).G, 0x1E, 0x22);
    }

    [Fact]
    public void Without_auto_play_the_first_picture_still_comes_and_stands()
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = MakePlayer();

        player.Open(files.MakeFilm(), MediaLocation.File, autoPlay: false);
        StepUntil(test, () => _told.Contains("FirstFrameReady"));
        // Time for the film to start by mistake; the position must stay exactly 0.
        test.Step(30);

        Assert.Equal((0d, false), (player.Position, player.IsPlaying));
        Assert.DoesNotContain("Started", _told);
    }

    [Fact]
    public void A_film_that_was_opened_ahead_is_not_opened_again()
    {
        using var files = new MediaFiles();
        using var server = new FlakyServer(files.MakeFilm());
        using var test = new TestWorld();
        var player = MakePlayer();
        World.Current.Get<FilmAhead>().Open(server.Address, [], player.PictureSize);
        // The early request has to be under way before the player opens the same address, or there
        // would be nothing to take over.
        StepUntil(test, () => server.Requests.Count > 0);

        player.Open(server.Address, MediaLocation.Web, autoPlay: true);
        StepUntil(test, () => _told.Contains("Started"));

        // A second decoder would ask for the file from its first byte again.
        Assert.Single(server.Requests, request => request.Contains("Range: bytes=0-"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_looping_film_begins_anew_and_reports_no_end(bool hasSound)
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = MakePlayer();
        player.HasSound = hasSound;
        player.Open(files.MakeFilm(seconds: 0.5), MediaLocation.File, autoPlay: true);
        StepUntil(test, () => _told.Contains("Started"));

        // Set only after the film has started, so it must still take effect in the running pass.
        player.Loop = true;
        var positions = new List<double>();
        // Notes the position once a frame. A position lower than the one before it marks a new
        // beginning, and three of them are awaited.
        StepUntil(test, () =>
        {
            positions.Add(player.Position);
            return positions.Zip(positions.Skip(1)).Count(pair => pair.Second < pair.First) == 3;
        });

        // The film lasts 0.5 seconds; a clock that ran on across the loop would soon be past 0.55.
        Assert.All(positions, position => Assert.InRange(position, 0, 0.55));
        Assert.DoesNotContain("FinishedPlaying", _told);
    }

    [Fact]
    public void The_last_picture_of_a_loop_stands_for_the_pause_without_another_decoder()
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = MakePlayer();
        (player.HasSound, player.Loop, player.LoopPause) = (false, true, 1);
        player.Open(files.MakeFilm(seconds: 0.5), MediaLocation.File, autoPlay: true);

        StepUntil(test, () => player.PicturePosition > 0.45);
        test.Step(28);
        Assert.InRange(player.PicturePosition, 0.45, 0.5);
        // During the pause the film is taken away, so no new decoder could open it. The next pass
        // can only come from what the player already holds.
        File.Delete(Path.Combine(files.Folder, "film.mp4"));
        StepUntil(test, () => player.PicturePosition < 0.1);
        StepUntil(test, () => player.PicturePosition > 0.45);
        Assert.DoesNotContain("FinishedPlaying", _told);
    }

    [Fact]
    public void A_resting_film_has_no_decoder_and_goes_on_where_it_stood()
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = MakePlayer();
        player.Open(files.MakeFilm(), MediaLocation.File, autoPlay: true);
        StepUntil(test, () => player.Position > 0.4);

        player.Pause();
        // Long enough at rest for the player to give up its decoder; the position is read only
        // after that, and must still be where the film was paused.
        test.Step(200);
        WaitForDecoders(0);

        var position = player.Position;
        player.Play();
        StepUntil(test, () => player.Position > 1.2);
        Assert.InRange(position, 0.4, 0.5);
        // Between 1 and 1.5 seconds the brightness is 64, which is a red of about 56. The new
        // decoder must therefore have gone on at the right place, not at the beginning.
        Assert.InRange(player.Texture!.GetPixel(10, 10).R, 50, 56);
    }

    [Fact]
    public void A_film_stands_still_while_the_program_is_minimised()
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = MakePlayer();
        player.Open(files.MakeFilm(), MediaLocation.File, autoPlay: true);
        StepUntil(test, () => player.Position > 0.4);

        // Stands for minimising. The film must stop at once, give up its decoder while away, and
        // go on by itself when the focus is back, without another call of Play.
        test.World.SetFocus(false);
        var position = player.Position;
        test.Step(60);
        WaitForDecoders(0);
        Assert.Equal(position, player.Position);

        test.World.SetFocus(true);
        StepUntil(test, () => player.Position > 1.2);
    }

    [Fact]
    public void A_film_that_is_ready_only_in_a_minimised_program_plays_once_that_is_back()
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = MakePlayer();
        player.Open(files.MakeFilm(), MediaLocation.File, autoPlay: false);
        test.World.SetFocus(false);
        // The first picture is still fetched without focus. Only the playing waits, so the
        // position stays 0 until the focus returns.
        StepUntil(test, () => _told.Contains("FirstFrameReady"));

        player.Play();
        test.Step(30);
        Assert.Equal(0, player.Position);

        test.World.SetFocus(true);
        StepUntil(test, () => player.Position > 0.4);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_film_runs_at_other_speeds_and_backwards(bool hasSound)
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = MakePlayer();
        (player.HasSound, player.Rate) = (hasSound, 2);
        player.Open(files.MakeFilm(), MediaLocation.File, autoPlay: true);

        StepUntil(test, () => player.Position > 1.2);
        Assert.InRange(player.Texture!.GetPixel(10, 10).R, 50, 56);

        player.Rate = -1;
        // Backwards past the half second: the first step has a red of about 19 and the second
        // about 37, so less than 30 means that the first is shown again.
        StepUntil(test, () => player.Position < 0.4);
        StepUntil(test, () => player.Texture!.GetPixel(10, 10).R < 30);

        player.Rate = 1;
        StepUntil(test, () => _told.Contains("FinishedPlaying"));
    }

    [Theory]
    [InlineData("dead address", MediaError.AddressNotFound)]
    [InlineData("broken connection", MediaError.ConnectionLost)]
    [InlineData("cut-off file", MediaError.FileCutOff)]
    [InlineData("file without its index", MediaError.FileCutOff)]
    [InlineData("no video", MediaError.NotAVideo)]
    [InlineData("only sound", MediaError.NotAVideo)]
    [InlineData("missing file", MediaError.FileNotFound)]
    [InlineData("other protocol", MediaError.AddressNotAllowed)]
    [InlineData("local file by address", MediaError.AddressNotAllowed)]
    [InlineData("smuggled header", MediaError.AddressNotAllowed)]
    public void What_cannot_be_played_ends_in_one_named_error_and_leaves_no_process(string fault, MediaError expected)
    {
        using var files = new MediaFiles();
        // Runs in every case, but only the broken connection and the smuggled header use its
        // address. It sends 60 percent of the film.
        using var server = new FlakyServer(files.MakeFilm("served.mp4", size: "320x480"), breaksOffAt: 0.6);
        using var test = new TestWorld();
        var player = MakePlayer();
        // The line break would add a second header to the request, so the address must be refused.
        if (fault == "smuggled header") player.Headers.Add(new("Cookie", "a=1\r\nHost: other"));

        // The two cut files differ in where their index lies. MakeFilm puts it at the front, so 60
        // percent still opens and breaks off later; "late.mp4" has it at the end, where it is cut
        // away. Both must be named FileCutOff. The last arm is the local file by address.
        var (address, location) = fault switch
        {
            "dead address" => ("http://127.0.0.1:1/film.mp4", MediaLocation.Web),
            "broken connection" or "smuggled header" => (server.Address, MediaLocation.Web),
            "cut-off file" => (files.Cut(files.MakeFilm(size: "320x480"), 0.6), MediaLocation.File),
            "file without its index" => (files.Cut(files.Make("late.mp4", "-f lavfi -i testsrc=d=2"), 0.6), MediaLocation.File),
            "no video" => (WriteText(files), MediaLocation.File),
            "only sound" => (files.Make("sound.mp3", "-f lavfi -i sine=d=1"), MediaLocation.File),
            "missing file" => (Path.Combine(files.Folder, "none.mp4"), MediaLocation.File),
            "other protocol" => ("concat:" + files.MakeFilm(), MediaLocation.Web),
            _ => ("file://" + files.MakeFilm(), MediaLocation.Web),
        };
        player.Open(address, location, autoPlay: true);
        StepUntil(test, () => _told.Exists(told => told.StartsWith("Error")));
        // Gives a second error or a late event the time to appear before the list is checked.
        test.Step(5);

        Assert.Equal($"Error {expected}", _told[^1]);
        Assert.Single(_told, told => told.StartsWith("Error"));
        Assert.False(player.IsOpen);
        WaitForDecoders(0);
    }

    [Fact]
    public void A_looping_film_waits_for_a_connection_that_is_lost_for_a_while()
    {
        using var files = new MediaFiles();
        using var server = new FlakyServer(files.MakeFilm(seconds: 0.5));
        using var test = new TestWorld();
        var player = MakePlayer();
        player.Loop = true;
        player.Open(server.Address, MediaLocation.Web, autoPlay: true);
        StepUntil(test, () => _told.Contains("Started"));

        // From now on only headers are sent. Two more requests show that the player tries again
        // after a failure, while the last picture of the film stays on the screen.
        server.BreaksOffAt = 0;
        var requests = server.Requests.Count;
        StepUntil(test, () => server.Requests.Count > requests + 1);
        Assert.InRange(player.PicturePosition, 0.4, 0.5);

        // The next attempt gets the whole film, and the loop goes on without having told an error.
        server.BreaksOffAt = 1;
        StepUntil(test, () => player.PicturePosition < 0.1);
        Assert.DoesNotContain(_told, told => told.StartsWith("Error"));
    }

    [Fact]
    public void Headers_reach_the_server_and_nothing_is_told_after_closing()
    {
        using var files = new MediaFiles();
        using var server = new FlakyServer(files.MakeFilm());
        using var test = new TestWorld();
        var player = MakePlayer();
        player.Headers.Add(new("Cookie", "a=1; b=2; "));

        player.Open(server.Address, MediaLocation.Web, autoPlay: true);
        StepUntil(test, () => _told.Contains("Started"));
        player.Close();
        // Counted right after closing: 60 more frames must add no event, even if the decoder was
        // in the middle of its work.
        var told = _told.Count;
        test.Step(60);

        Assert.Contains("Cookie: a=1; b=2;", server.Requests[0]);
        Assert.Equal((told, null), (_told.Count, player.Texture));
        WaitForDecoders(0);
    }

    [Fact]
    public void A_missing_ffmpeg_is_named()
    {
        using var files = new MediaFiles();
        // Has to be made before the program's name is changed, as MediaFiles runs ffmpeg under the
        // same name.
        var film = files.MakeFilm();
        using var test = new TestWorld();
        var player = MakePlayer();
        FFmpegProcess.Program = "no-such-program";
        try
        {
            player.Open(film, MediaLocation.File, autoPlay: true);
            StepUntil(test, () => _told.Count > 0);
        }
        finally
        {
            // The name is shared by all tests, so it is put back even if this one fails.
            FFmpegProcess.Program = "ffmpeg";
        }

        Assert.Equal(["Error ProgramMissing"], _told);
    }

    /// <summary>Decoders work in real time, so each frame leaves them a little more of it.</summary>
    internal static void StepUntil(TestWorld test, Func<bool> isDone) => test.StepUntil(() =>
    {
        Thread.Sleep(1);
        return isDone();
    });

    internal static void WaitForDecoders(int count)
    {
        // Processes end in real time, not in frames, so this waits by the clock, for a minute at
        // most. The check that follows wants the exact count: fewer decoders than expected fail as
        // well.
        var watch = Stopwatch.StartNew();
        while (FFmpegProcess.RunningCount > count && watch.Elapsed < TimeSpan.FromMinutes(1)) Thread.Sleep(5);
        Assert.Equal(count, FFmpegProcess.RunningCount);
    }

    private static string WriteText(MediaFiles files)
    {
        // Named like a film, so that only the content gives it away.
        var path = Path.Combine(files.Folder, "text.mp4");
        File.WriteAllText(path, "This was never a film.");
        return path;
    }

    private MediaPlayer MakePlayer()
    {
        var player = new SceneObject("Player").AddComponent<MediaPlayer>();
        // The error's name is added only if there is one, which lets tests look for "Error" at the
        // start.
        player.Events += told => _told.Add(told.Error == MediaError.None ? $"{told.Type}" : $"{told.Type} {told.Error}");
        return player;
    }
}
