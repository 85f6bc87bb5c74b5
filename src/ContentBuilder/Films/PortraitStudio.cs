/*
 * Puts one character after another before the same camera and lights, lets it settle into its
 * pose, and saves its portrait in three sizes. TakeAll keeps one app and one camera for all of
 * them and destroys each figure before making the next. Save hands the scaling and the reduction
 * of colours to ffmpeg.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Engine.Rendering;
using Engine.Windowing;

namespace ContentBuilder.Films;

/// <summary>Takes the portraits of the sample characters: a smile, a plain colour behind, all from the same side.</summary>
internal static class PortraitStudio
{
    /// <summary>
    /// Side of the picture as taken, and the largest size saved; the smaller ones are scaled down
    /// from it.
    /// </summary>
    private const int SIZE = 512;
    private const int IDLE = 171;
    private const float TURN = 198;
    private const string EXPRESSION = "mouthSmileLeft 80 mouthSmileRight 80 jawOpen 12 cheekSquintLeft 40 cheekSquintRight 40 browInnerUp 20";

    private static readonly string[] GROUNDS = ["#8B6FE8", "#FF8FC4", "#FFD266", "#6FDEC4", "#86C8FF", "#FFA98A"];

    public static void TakeAll(string content)
    {
        var folder = Directory.CreateTempSubdirectory("portraits-").FullName;
        using var app = new GameApp(new WorldSettings(content, folder, new FixedTimeSource(1 / 30.0)), new GameWindow("Portraits", 64, 64, offscreen: true));
        // The lights and the camera are made once and stay for every character.
        var camera = SetUp();
        foreach (var look in Appearance.ReadAll(content))
        {
            var figure = look.Make(null);
            figure.Transform.EulerAngles = new Vector3(0, TURN, 0);
            figure.GetComponentInChildren<LivelyFace>()!.Show(EXPRESSION);
            figure.GetComponent<Animator>()!.Clip = WorldBundles.Open("BodyAnimation", IDLE).LoadAll<AnimationClip>()[0];
            // Twenty steps of 1/30 second give the animation and the expression two thirds of a
            // second before the picture.
            for (var frame = 0; frame < 20; frame++) app.Step();

            // The id picks the colour, so a character keeps it whoever else is added: with six
            // grounds, 14 takes the one at index 2.
            camera.Background = Color.Parse(GROUNDS[look.CharacterId % GROUNDS.Length]);
            // Scaled by height, so that small and tall characters fill the picture alike: at 1.6 m
            // the camera is 1.27 m up and 1.76 m away.
            camera.Transform.Position = new Vector3(0, 0.795f, -1.1f) * look.Height;
            var picture = Path.Combine(folder, "portrait.png");
            File.WriteAllBytes(picture, camera.TakePicture(SIZE, SIZE).EncodePng());
            Save(picture, Path.Combine(content, "files/Character", $"{look.CharacterId}"));
            // At once, or this figure could still stand in the next portrait.
            figure.SceneObject.DestroyNow();
        }
        Directory.Delete(folder, recursive: true);
    }

    private static Camera SetUp()
    {
        new SceneObject("Air").AddComponent<Surroundings>().AmbientIntensity = 0.85f;
        AddLight(new Vector3(35, 40, 0), "#FFF0E0", 1.5f).CastsShadow = true;
        AddLight(new Vector3(12, -60, 0), "#C9D8FF", 0.45f);
        AddLight(new Vector3(24, 190, 0), "#FFFFFF", 1.1f);

        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.FieldOfView = 24;
        camera.Vignette = 0;
        // Pictures come from TakePicture alone.
        camera.SceneObject.SetActive(false);
        return camera;
    }

    /// <summary>
    /// Returns the light so that the caller can add what only one of them needs, such as a shadow.
    /// </summary>
    private static Light AddLight(Vector3 angles, string color, float intensity)
    {
        var light = new SceneObject("Light").AddComponent<Light>();
        light.Transform.EulerAngles = angles;
        (light.Color, light.Intensity) = (Color.Parse(color), intensity);
        return light;
    }

    /// <summary>Few colours make small files, and toys have no more.</summary>
    private static void Save(string picture, string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (var size in new[] { 128, 256, 512 })
        {
            // The picture is split because one copy yields the palette and the other is painted
            // with it. Without dithering, plain areas stay plain and compress well.
            var filter = $"scale={size}:{size}:flags=lanczos,split[a][b];[a]palettegen=max_colors=160:reserve_transparent=0[p];[b][p]paletteuse=dither=none";
            using var encoder = Process.Start("ffmpeg", ["-v", "error", "-y", "-i", picture, "-vf", filter, "-frames:v", "1", "-bitexact", Path.Combine(folder, $"Thumbnail_{size}x{size}.png")]);
            // The next character overwrites the source picture, so each encoder must have finished
            // with it.
            encoder.WaitForExit();
            if (encoder.ExitCode != 0) throw new InvalidOperationException($"The portrait in {folder} could not be saved.");
        }
    }
}
