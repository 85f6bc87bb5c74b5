/*
 * Sends textures through GifEncoder and back through GifPlayer, comparing what is shown with what
 * went in. Halves draws the frames, Encode turns them into file bytes, and Load hands these to a
 * player and steps the world until it is ready. Loading finishes only after some steps, so the
 * tests wait for OnReady, a log entry or the returned task before they judge the result.
 */
namespace Engine.Tests.Gif;

public class GifTests
{
    private const int SIDE = 40;

    private static readonly Color32 RED = new(230, 20, 40), BLUE = new(20, 60, 220);

    [Fact]
    public void A_recorded_animation_plays_with_its_colours_and_its_pace()
    {
        using var test = new TestWorld(secondsPerFrame: 0.01);
        var player = Load(test, Encode(secondsPerFrame: 1 / 30.0, Halves(RED, BLUE), Halves(BLUE, RED), Halves(RED, RED)));

        var shown = new List<string>();
        for (var i = 0; i < 100; i++)
        {
            // Row 5 lies in the lower half and row 35 in the upper one, as Halves fills rows 0 to
            // 19 with the lower colour.
            shown.Add($"{NameOf(player.Texture!.GetPixel(5, 5))} over {NameOf(player.Texture.GetPixel(5, 35))}");
            test.Step();
        }

        Assert.Equal(["red over blue", "blue over red", "red over red"], shown.Distinct());
        // Counts the jumps from the last frame to the first. 100 steps of 0.01 seconds are one
        // second, and a round of three frames takes 0.1, so 10 are expected, give or take one.
        Assert.Equal(10, shown.Zip(shown.Skip(1)).Count(pair => pair is ("red over red", "red over blue")), 1.0);
    }

    [Fact]
    public void It_can_stand_on_its_first_frame_and_go_on()
    {
        using var test = new TestWorld();
        var player = Load(test, Encode(0.1, Halves(RED, RED), Halves(BLUE, BLUE)));

        player.Play();
        player.Pause();
        // Enough steps to leave the first frame if the pause did not hold.
        test.Step(20);
        Assert.Equal("red", NameOf(player.Texture!.GetPixel(1, 1)));

        player.Loop = false;
        player.Play();
        test.Step(20);
        // Without looping the player stops by itself and keeps its last frame.
        Assert.Equal(("blue", false), (NameOf(player.Texture!.GetPixel(1, 1)), player.IsPlaying));

        // Playing after the end begins anew, and the first frame is there at once without a step.
        player.Play();
        Assert.Equal("red", NameOf(player.Texture!.GetPixel(1, 1)));
    }

    [Fact]
    public void Smooth_colours_stay_close_and_what_is_no_GIF_shows_nothing()
    {
        using var test = new TestWorld();
        var rainbow = new Texture(SIDE * 4, SIDE * 4);
        // 160 * 160 pixels of 4 bytes are 102,400, the same as 40 * 40 * 64.
        var pixels = new byte[SIDE * SIDE * 64];
        for (var i = 0; i < pixels.Length; i += 4)
        {
            // x and y end at 159, so the largest value is 159 * 3 / 2 = 238 and no byte overflows.
            var (x, y) = (i / 4 % rainbow.Width, i / 4 / rainbow.Width);
            (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = ((byte)(x * 3 / 2), (byte)(y * 3 / 2), (byte)(255 - x), 255);
        }
        rainbow.SetPixels(pixels);

        var shown = Load(test, Encode(0.1, rainbow)).Texture!.GetPixels();
        var differences = new List<int>();
        for (var i = 0; i < pixels.Length; i++) differences.Add(Math.Abs(pixels[i] - shown[i]));
        // A GIF colour table holds at most 256 colours, so the gradient cannot come back exactly.
        // The average runs over all bytes, alpha included.
        Assert.True(differences.Average() < 6, $"The colours are off by {differences.Average()}.");

        var player = new SceneObject("Broken").AddComponent<GifPlayer>();
        player.Load("no picture"u8.ToArray());
        test.StepUntil(() => test.Logged.Count > 0);
        Assert.Null(player.Texture);
    }

    [Fact]
    public void What_is_unloaded_while_it_is_being_read_leaves_nothing()
    {
        using var test = new TestWorld();
        var player = new SceneObject("Player").AddComponent<GifPlayer>();
        player.OnReady += () => Assert.Fail("It was unloaded.");

        var loading = player.Load(Encode(0.1, Halves(RED, BLUE)));
        // Unloads before any step, while the load may still be under way.
        player.Unload();
        // Waits for the load to end, since a late result could otherwise appear after the checks.
        test.StepUntil(() => loading.IsCompleted);

        Assert.Equal((null, false), (player.Texture, player.IsPlaying));
    }

    private static GifPlayer Load(TestWorld test, byte[] file)
    {
        var player = new SceneObject("Player").AddComponent<GifPlayer>();
        var isReady = false;
        player.PlaysOnReady = true;
        player.OnReady += () => isReady = true;
        player.Load(file);
        test.StepUntil(() => isReady);
        // Steps have passed since the animation became ready, so it is stopped and started again
        // to begin at its first frame.
        player.Stop();
        player.Play();
        return player;
    }

    private static byte[] Encode(double secondsPerFrame, params Texture[] frames)
    {
        using var file = new MemoryStream();
        var encoder = new GifEncoder(file, frames[0].Width, frames[0].Height, secondsPerFrame);
        foreach (var frame in frames) encoder.AddFrame(frame.GetPixels());
        encoder.Finish();
        return file.ToArray();
    }

    private static Texture Halves(Color32 lower, Color32 upper)
    {
        // The whole texture gets the upper colour first, then the lower half is written over it.
        var texture = new Texture(SIDE, SIDE);
        texture.Fill(upper);
        var half = new Texture(SIDE, SIDE / 2);
        half.Fill(lower);
        texture.SetPixels(0, 0, SIDE, SIDE / 2, half.GetPixels());
        return texture;
    }

    /// <summary>
    /// Only red and blue are weighed against each other, so slight shifts from the palette do not
    /// matter.
    /// </summary>
    private static string NameOf(Color32 color) => color.R > color.B ? "red" : "blue";
}
