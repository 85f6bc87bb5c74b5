/*
 * Steps an offscreen game through a film document and saves what it shows, as videos or single
 * pictures. Open loads the scene and warms it up, Record captures it from the first beat to the
 * last, and Encode turns the captured movie into the delivered files. Captures are made in
 * temporary folders, which go away even when a step fails.
 */
using Engine;
using Engine.Documents;
using Engine.Windowing;

namespace ContentBuilder.Films;

/// <summary>Films the sample world's videos from their documents in "world/films", as slowly as they need.</summary>
internal static class FilmStudio
{
    private const int CLIP_SECONDS = 3;

    /// <summary>The film behind the first page fills the whole window, the others are many.</summary>
    private static readonly PictureSize USUAL = new(540, 960), LARGE = new(720, 1280);

    /// <summary>
    /// The scenes follow each other in this order.
    /// </summary>
    private static readonly string[] INTRO = ["intro-rooftop", "intro-pier", "intro-club"];

    /// <summary>Until then hair hangs still and shaders are ready.</summary>
    private const int WARM_UP_FRAMES = 30;

    /// <summary>
    /// Runs before the first method here, so the element classes are registered by the time Open
    /// loads a document.
    /// </summary>
    static FilmStudio() => DocumentClasses.Register(typeof(Film).Assembly);

    public static void Shoot(string content, string name)
    {
        var folder = Directory.CreateTempSubdirectory("film-").FullName;
        try
        {
            var film = Record(content, name, folder, USUAL);
            var target = Directory.CreateDirectory(Path.Combine(content, "files/Video", name)).FullName;
            Encode(["-i", film], Path.Combine(target, "MainFile.mp4"), "-crf 27 -maxrate 760k -bufsize 1500k -c:a aac -b:a 96k");
            // The clip is the first three seconds at half the width and height, without sound.
            Encode(["-i", film], Path.Combine(target, "MainFile_clip.mp4"), $"-t {CLIP_SECONDS} -vf scale=270:480:flags=lanczos -crf 29 -an");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Shoots the film behind the first page: a few scenes, one after the other.</summary>
    public static void ShootIntro(string content)
    {
        var folder = Directory.CreateTempSubdirectory("intro-").FullName;
        try
        {
            var list = Path.Combine(folder, "scenes.txt");
            // Each scene is recorded while its line is being written, and all are done before the
            // encoder reads the list. The list holds full paths, which concat accepts only with
            // "-safe 0".
            File.WriteAllLines(list, INTRO.Select(name => $"file '{Record(content, name, folder, LARGE)}'"));
            Encode(["-f", "concat", "-safe", "0", "-i", list], Path.Combine(content, "app/streaming/Video/intro.mp4"), "-crf 26 -an");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Saves single moments as pictures, given in beats, to see what a film is like before it is shot.</summary>
    public static void Preview(string content, string name, string target, float[] beats)
    {
        using var app = Open(content, name, Path.GetTempPath(), USUAL, out var film);
        film.Begin();
        // Time only goes forward, so beats must ascend; one already passed would show the present
        // moment under its own name. Each picture is the first step at or after its beat.
        foreach (var beat in beats)
        {
            while (film.Now < beat) app.Step();
            app.SaveScreenshot(Path.Combine(target, $"{name}-{beat:000.0}.png"));
        }
    }

    private static GameApp Open(string content, string name, string folder, PictureSize size, out Film film)
    {
        var app = new GameApp(new WorldSettings(content, folder, new FixedTimeSource(1 / 30.0)),
            new GameWindow("Film", size.Width, size.Height, offscreen: true));
        var scene = app.World.Scenes.Load($"world/films/{name}");
        film = scene.Roots.Select(root => root.GetComponentInChildren<Film>()).First(found => found is not null)!;
        // These steps come before film.Begin, so none of the song is lost to them.
        for (var i = 0; i < WARM_UP_FRAMES; i++) app.Step();
        return app;
    }

    private static string Record(string content, string name, string folder, PictureSize size)
    {
        // Disposed on return, before the caller encodes the movie.
        using var app = Open(content, name, folder, size, out var film);
        var screen = new RenderTexture(size.Width, size.Height);
        app.World.Frame.Add(FramePhase.Draw, screen.DrawWindow);

        var capture = new SceneObject("Capture").AddComponent<MovieCapture>();
        MovieFile? file = null;
        capture.OnFinishing += finishing => file = finishing;
        (capture.Source, capture.AverageBitRate) = (screen, 12_000_000);
        capture.StartCapture();
        // Capture is already running here, so that the first beat is in the movie.
        film.Begin();
        while (!film.IsOver) app.Step();
        // OnFinishing must have handed over the file by the time this returns, since the loop
        // below reads it at once. Steps go on until writing has completed.
        capture.StopCapture();
        while (!file!.Completion.IsCompleted) app.Step();
        return file.IsReady ? file.Path : throw new InvalidOperationException($"Film {name} could not be written: {file.Error}");
    }

    private static void Encode(string[] input, string target, string arguments)
    {
        // Output options stand between the inputs and the target, as ffmpeg expects. The arguments
        // are split at spaces, so none may contain one; paths are passed separately.
        string[] h264 = ["-c:v", "libx264", "-preset", "slower", "-pix_fmt", "yuv420p", "-bitexact", "-movflags", "+faststart"];
        FFmpegProcess.Run([.. input, .. arguments.Split(' '), .. h264, target]);
    }
}
