/*
 * Plays generated films through VideoPlayer and MediaPlayer inside a TestWorld.
 * MediaPlayerTests.StepUntil steps that world until the player reaches a state, and then one pixel
 * of its texture is read. The red value of the pixel tells which moment of the film is shown, as
 * it is higher at 2.2 seconds than at the start. xUnit runs the classes of one collection one
 * after another, so these tests never overlap with others of "ffmpeg".
 */
using Engine.UI;
using SkiaSharp;

namespace Engine.Tests.Video;

[Collection("ffmpeg")]
public class VideoPlayerTests
{
    [Fact]
    public void A_new_address_prepares_itself_and_a_sought_picture_stands()
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = new SceneObject("Wall").AddComponent<VideoPlayer>();
        var prepared = 0;
        player.OnPrepared += () => prepared++;

        player.Address = files.MakeFilm(seconds: 3);
        MediaPlayerTests.StepUntil(test, () => player.IsPrepared);
        Assert.Equal((1, 64, 96), (prepared, player.Width, player.Height));

        var first = player.Texture!.GetPixel(5, 5).R;
        // No step lies between these three calls, so starting and pausing at once must not cut off
        // the seek.
        player.Position = 2.2;
        player.Play();
        player.Pause();
        Assert.True(player.IsSeeking);
        MediaPlayerTests.StepUntil(test, () => !player.IsSeeking);
        // A player that drifted on after the pause would show it within these steps.
        test.Step(20);

        Assert.InRange(player.Texture!.GetPixel(5, 5).R - first, 4 * 16, 4 * 20);
        Assert.Equal(2.2, player.Position, 0.001);
    }

    [Fact]
    public void A_film_sought_before_it_is_open_begins_at_that_moment()
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = new SceneObject("Wall").AddComponent<VideoPlayer>();

        player.Address = files.MakeFilm(seconds: 3);
        // Set before the world has been stepped, so the player has to keep the position until the
        // film is open. Its first texture must already be the sought one.
        player.Position = 2.2;
        MediaPlayerTests.StepUntil(test, () => player.IsPrepared);

        Assert.InRange(player.Texture!.GetPixel(5, 5).R, 85, 101);
    }

    /// <summary>
    /// The film lasts 3 seconds: 2.2 lies inside it, while 5 lies behind its end, where the seek
    /// has to finish with the player still unprepared.
    /// </summary>
    [Theory]
    [InlineData(2.2, true)]
    [InlineData(5, false)]
    public void A_film_is_seeking_until_it_has_a_picture_or_turns_out_to_have_none_there(double position, bool hasPicture)
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = new SceneObject("Wall").AddComponent<VideoPlayer>();

        player.Address = files.MakeFilm(seconds: 3);
        player.Position = position;
        Assert.True(player.IsSeeking);
        MediaPlayerTests.StepUntil(test, () => !player.IsSeeking);

        Assert.Equal(hasPicture, player.IsPrepared);
    }

    [Fact]
    public void A_player_that_is_switched_off_has_no_decoder_and_shows_the_sought_picture_when_it_is_back()
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = new SceneObject("Wall").AddComponent<VideoPlayer>();
        player.Address = files.MakeFilm(seconds: 3);
        player.Position = 2.2;

        player.Enabled = false;
        // The decoder has to go although the world is not handed over to be stepped; the position
        // has to outlast it.
        MediaPlayerTests.WaitForDecoders(0);
        player.Enabled = true;
        MediaPlayerTests.StepUntil(test, () => player.IsPrepared);

        Assert.InRange(player.Texture!.GetPixel(5, 5).R, 85, 101);
    }

    [Fact]
    public void A_missing_film_is_logged_once_and_the_next_one_plays()
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var player = new SceneObject("Wall").AddComponent<VideoPlayer>();

        player.Address = "Video/none.mp4";
        MediaPlayerTests.StepUntil(test, () => test.Errors.Any());
        // Gives a repeated attempt the time to log a second error.
        test.Step(10);
        player.Address = files.MakeFilm();
        MediaPlayerTests.StepUntil(test, () => player.IsPrepared);

        Assert.Single(test.Errors);
    }

    [Fact]
    public void A_display_shows_its_player_in_step_and_without_one_nothing()
    {
        using var files = new MediaFiles();
        using var test = new TestWorld();
        var display = SceneObject.CreateRect("page").AddComponent<Canvas>().SceneObject.AddComponent<VideoDisplay>();
        display.Rect.Stretch();
        var player = new SceneObject("Player").AddComponent<MediaPlayer>();
        display.Player = player;
        Assert.Equal(SKColors.Blue, Draw());

        player.Open(files.Make("red.mp4", "-f lavfi -i color=red:s=64x64:d=1 -pix_fmt yuv420p"), MediaLocation.File, autoPlay: false);
        MediaPlayerTests.StepUntil(test, () => player.Texture is not null);
        // The display gets one step to take up the new texture.
        test.Step();
        Assert.InRange(Draw().Red, 240, 255);

        player.Close();
        test.Step();
        Assert.Equal(SKColors.Blue, Draw());
    }

    /// <summary>
    /// Draws the current canvases over blue, so a blue pixel means that nothing was drawn there.
    /// </summary>
    private static SKColor Draw()
    {
        using var bitmap = new SKBitmap(10, 10);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Blue);
        CanvasList.Current.Draw(canvas);
        return bitmap.GetPixel(5, 5);
    }
}
