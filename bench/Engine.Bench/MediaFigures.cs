/*
 * Measures the sound mixer, playback of many clips and film capture in turn, and reports most
 * costs as ratios. Clips are compared with bare ffmpeg decoders by processor time, capture with
 * separate drawing and encoding by elapsed time. The measurements share a temporary folder, which
 * Print deletes at the end even after a failure, so Print can run once in a process. Each world is
 * disposed before the next is made. The code needs ffmpeg on the path and reads processor time
 * from Linux's /proc.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Engine.Rendering;
using Engine.Windowing;

/// <summary>
/// What sound and films cost. Much of it happens in processes of their own, so that whole runs are compared and not calls.
/// </summary>
internal static class MediaFigures
{
    private const int CLIPS = 15;
    private const double PLAYED_SECONDS = 12;
    private const int CAPTURED_FRAMES = 240;

    private static readonly string FOLDER = Directory.CreateTempSubdirectory("media-bench-").FullName;

    public static void Print()
    {
        try
        {
            MeasureMixer();
            MeasureClips();
            MeasureCapture();
        }
        finally
        {
            Directory.Delete(FOLDER, recursive: true);
        }
    }

    private static void MeasureMixer()
    {
        const int SOURCES = 32, SECONDS = 60;

        using var world = MakeWorld(new FixedTimeSource(1 / 60.0));
        var clip = new AudioClip("Noise", 44_100 * SECONDS, 2, 44_100);
        var values = new float[44_100 * SECONDS * 2];
        for (var i = 0; i < values.Length; i++) values[i] = 0.05f * MathF.Sin(i * 0.03f);
        clip.SetData(values);
        for (var i = 0; i < SOURCES; i++)
        {
            var source = new SceneObject("Source").AddComponent<AudioSource>();
            source.Clip = clip;
            // 61 seconds are rendered from a clip of 60, so without looping the sources would fall
            // silent before the end.
            source.Loop = true;
            source.Play();
        }

        Span<float> second = new float[AudioEngine.FREQUENCY * AudioEngine.CHANNELS];
        // The first second is rendered outside the watch, so that start-up work does not count.
        AudioEngine.Current.Render(second);
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < SECONDS; i++) AudioEngine.Current.Render(second);
        // Sixty seconds of sound mixed in 1.5 s give 0.025, half the limit.
        Report($"{SOURCES} sources, share of one core", watch.Elapsed.TotalSeconds / SECONDS, 0.05);
    }

    private static void MeasureClips()
    {
        var clip = Path.Combine(FOLDER, "clip.mp4");
        Convert($"-f lavfi -i testsrc2=s=240x426:r=30:d={PLAYED_SECONDS} -pix_fmt yuv420p -c:v libx264 {clip}");

        var before = GetProcessorSeconds();
        // -re reads the file at its own frame rate, so that the decoders take as long as players
        // showing it; -f null throws the pictures away.
        var decoders = Enumerable.Range(0, CLIPS).Select(_ => Process.Start("ffmpeg", $"-v error -re -i {clip} -f null -")).ToArray();
        // GetProcessorSeconds counts child processes once they have ended and been waited for, so
        // the reading has to follow.
        foreach (var decoder in decoders) decoder.WaitForExit();
        var plain = GetProcessorSeconds() - before;

        before = GetProcessorSeconds();
        var (opening, frame) = PlayClips(clip);
        Report($"{CLIPS} clips, processor time over plain decoders", (GetProcessorSeconds() - before) / plain, 1.3);
        Console.WriteLine($"  the longest frame meanwhile took {frame.TotalMilliseconds:F1} ms; "
            + "on a busy machine that is mostly waiting for a processor");
        Report("longest hold-up of a frame by opening one, in ms", opening.TotalMilliseconds, 4);
    }

    private static (TimeSpan Opening, TimeSpan Frame) PlayClips(string clip)
    {
        var (longestOpening, longestFrame) = (TimeSpan.Zero, TimeSpan.Zero);
        using var world = MakeWorld(new RealTimeSource());
        world.Step();
        var players = Enumerable.Range(0, CLIPS).Select(_ => new SceneObject("Player").AddComponent<MediaPlayer>()).ToArray();
        foreach (var player in players)
        {
            player.HasSound = false;
            player.PictureSize = new(240, 426);
        }
        // Opens and closes one player first, so that work done once in the program does not pass
        // for the cost of opening.
        WarmUp(world, players[0], clip);

        var opened = 0;
        do
        {
            var start = Stopwatch.GetTimestamp();
            // At most one clip a frame, so that the time measures a single opening; frame runs
            // from the same start and includes it.
            if (opened < CLIPS) players[opened++].Open(clip, MediaLocation.File, autoPlay: true);
            var opening = Stopwatch.GetElapsedTime(start);
            world.Step();
            var frame = Stopwatch.GetElapsedTime(start);
            if (opening > longestOpening) longestOpening = opening;
            if (frame > longestFrame) longestFrame = frame;
            // Fills the frame up to 16 ms: one of 5.7 ms sleeps 11, one of 20 ms not at all.
            Thread.Sleep(Math.Max(0, 16 - (int)frame.TotalMilliseconds));
        }
        while (Array.Exists(players, player => player.Position < PLAYED_SECONDS - 0.1));
        return (longestOpening, longestFrame);
    }

    private static void WarmUp(World world, MediaPlayer player, string clip)
    {
        player.Open(clip, MediaLocation.File, autoPlay: true);
        while (player.Position < 0.5) world.Step();
        player.Close();
    }

    private static void MeasureCapture()
    {
        using var window = new GameWindow("Bench", 100, 100, offscreen: true);
        using var world = MakeWorld(new FixedTimeSource(1 / 30.0));
        var camera = MakeScene();

        DrawFrames(world, window, 30);
        var drawing = DrawFrames(world, window, CAPTURED_FRAMES);

        var capture = new SceneObject("Capture").AddComponent<MovieCapture>();
        MovieFile? film = null;
        capture.OnFinishing += file => film = file;
        capture.Source = camera.Target;
        var watch = Stopwatch.StartNew();
        capture.StartCapture();
        DrawFrames(world, window, CAPTURED_FRAMES);
        capture.StopCapture();
        while (!film!.Completion.IsCompleted) window.FinishFrame();
        // Read after the film is complete, so it covers the drawing and whatever encoding was left
        // when capture stopped.
        var capturing = watch.Elapsed;

        var raw = Path.Combine(FOLDER, "film.yuv");
        Convert($"-i {film.Path} -f rawvideo {raw}");
        // Restarted after the film was unpacked to raw pictures, so that encoding alone is timed.
        watch.Restart();
        var alone = Path.Combine(FOLDER, "alone.mp4");
        Convert($"-f rawvideo -s 720x1280 -r 30 -pix_fmt yuv420p -i {raw} -c:v libx264 -preset veryfast {alone}");
        var encoding = watch.Elapsed;

        Console.WriteLine($"  frames a second: drawn {CAPTURED_FRAMES / drawing.TotalSeconds:F0}, "
            + $"encoded {CAPTURED_FRAMES / encoding.TotalSeconds:F0}, captured {CAPTURED_FRAMES / capturing.TotalSeconds:F0}");
        // The limit of about 1.33 asks for three quarters of the speed: with 2 s of drawing and 4
        // s of encoding, capturing may take 8 s.
        Report("capturing, time over drawing and encoding one after the other", capturing / (drawing + encoding), 1 / 0.75);
    }

    private static TimeSpan DrawFrames(World world, GameWindow window, int count)
    {
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < count; i++)
        {
            world.Step();
            window.Present();
        }
        // OpenGL calls may return before their work is done; Finish waits for it, so that the time
        // covers the drawing itself.
        window.GL.Finish();
        return watch.Elapsed;
    }

    /// <summary>A crowd of turning balls on a floor, about as many triangles as a place with three figures.</summary>
    private static Camera MakeScene()
    {
        var ball = MakeBall(48);
        Color[] colors = [new(0.9f, 0.3f, 0.6f), new(0.3f, 0.7f, 1), new(1, 0.8f, 0.3f)];
        Material[] materials = [.. colors.Select(color => new Material { Color = color })];
        for (var i = 0; i < 12; i++)
        {
            var renderer = new SceneObject("Ball").AddComponent<MeshRenderer>();
            renderer.Mesh = ball;
            renderer.SharedMaterials = [materials[i % materials.Length]];
            // Three columns, four layers, two depths: ball 7 lies at x 0, y 2.3, z 1, as i / 3 is
            // a whole division.
            renderer.Transform.Position = new Vector3(i % 3 - 1, 0.5f + i / 3 * 0.9f, i % 2);
            renderer.Transform.LocalScale = new Vector3(0.9f, 0.8f, 0.9f);
            renderer.SceneObject.AddComponent<Swaying>();
        }

        var sun = new SceneObject("Sun").AddComponent<Light>();
        sun.CastsShadow = true;
        sun.Transform.Rotation = Quaternion.CreateFromYawPitchRoll(0.7f, 0.6f, 0);
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Transform.Position = new Vector3(0, 1.8f, -6);
        camera.Target = new RenderTexture(720, 1280);
        return camera;
    }

    /// <summary>
    /// Builds a sphere of radius 0.5 from a grid of (rings + 1) squared points. The last column
    /// repeats the places of the first, so that the seam needs no wrap-around; 48 rings give 2,401
    /// points and 4,608 triangles.
    /// </summary>
    private static Mesh MakeBall(int rings)
    {
        var positions = new List<Vector3>();
        var corners = new List<int>();
        for (var ring = 0; ring <= rings; ring++)
        {
            for (var side = 0; side <= rings; side++)
            {
                var (height, turn) = (MathF.PI * ring / rings, MathF.Tau * side / rings);
                positions.Add(new Vector3(MathF.Sin(height) * MathF.Cos(turn), MathF.Cos(height), MathF.Sin(height) * MathF.Sin(turn)) / 2);
                var (here, below) = (ring * (rings + 1) + side, (ring + 1) * (rings + 1) + side);
                if (ring < rings && side < rings) corners.AddRange([here, here + 1, below, here + 1, below + 1, below]);
            }
        }
        // The ball is centred on the origin, so a point's direction is its normal.
        return new Mesh { Positions = [.. positions], Normals = [.. positions.Select(Vector3.Normalize)], Parts = [[.. corners]] };
    }

    private static World MakeWorld(IClockSource time) => new(new WorldSettings(FOLDER, FOLDER, time));

    private static void Convert(string arguments)
    {
        using var process = Process.Start("ffmpeg", "-v error " + arguments);
        process.WaitForExit();
        if (process.ExitCode != 0) throw new InvalidOperationException("ffmpeg failed.");
    }

    /// <summary>Of this process and of all that it started and that have ended.</summary>
    private static double GetProcessorSeconds()
    {
        const int FIRST = 13, COUNT = 4, TICKS_PER_SECOND = 100;

        // Fields 13 to 16, counted from 0, hold the user and system ticks of this process and of
        // its ended, waited-for children; their sum over 100 gives seconds. Splitting at spaces
        // finds the right fields as long as the process name has none.
        var numbers = File.ReadAllText("/proc/self/stat").Split(' ');
        return numbers.Skip(FIRST).Take(COUNT).Sum(long.Parse) / (double)TICKS_PER_SECOND;
    }

    private sealed class Swaying : Component
    {
        protected internal override void OnUpdate() => Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, (float)Time.Now);
    }
}
