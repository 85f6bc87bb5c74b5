/*
 * Captures thumbnails, watermarked pictures, videos and GIFs in a running world and checks the
 * files or pixels that come out. The camera of a CameraSet draws a plain blue background without
 * post-processing, which makes the expected colours known. Captures take several frames, so a test
 * starts one and then uses Step or StepUntil, which advance the world and finish the window's
 * frame, until a callback, event or flag tells that it is done. Files land below the world's data
 * folder.
 */
using Common;
using Engine.Device;
using Engine.Input;
using Engine.Rendering;
using Engine.Windowing;
using Modules.CameraCapturing;
using Modules.LevelViewPort;
using Modules.RenderingPipelineManagement;
using Modules.VideoRecording;
using Modules.WatermarkManagement;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Kavomi.Tests.Levels;

[Collection("Graphics")]
public sealed class CameraCaptureTests : IDisposable
{
    /// <summary>
    /// Created before the camera set and disposed after it, so the window outlasts everything that
    /// the set draws.
    /// </summary>
    private readonly GameWindow _window = new("test", 100, 100, offscreen: true);
    private readonly CameraSet _set = new();

    public CameraCaptureTests()
    {
        _set.Camera.Target = new RenderTexture(90, 160);
        (_set.Camera.Background, _set.Camera.HasPostProcessing) = (new Color(0, 0, 1), false);
    }

    public void Dispose()
    {
        _set.Dispose();
        _window.Dispose();
    }

    [Theory]
    [InlineData(90, 160)]
    [InlineData(160, 90)]
    public void An_event_gets_both_thumbnails_and_the_camera_keeps_its_target(int width, int height)
    {
        var target = _set.Camera.Target = new RenderTexture(width, height);
        FileInfo[]? files = null;

        new EventThumbnailsCreatorManager(_set.Cameras).CaptureThumbnails("N", null, captured => files = captured);
        StepUntil(() => files is not null);

        // The numbers in a name are not the size of the picture: the one called 512x512 measures
        // 337 by 530, whether the target is upright or lies on its side.
        Assert.Equal(["N__512x512.png", "N__128x128.png"], files!.Select(file => Path.GetFileName(file.FilePath)));
        var pictures = files!.Select(file => Texture.Read(file.FilePath)).ToArray();
        Assert.Equal([(337, 530), (128, 128)], pictures.Select(picture => (picture.Width, picture.Height)));
        Assert.Equal(new Color32(0, 0, 255), pictures[1].GetPixel(64, 64));
        // The capture may draw into other textures, but has to put back the very same target
        // instance.
        Assert.Same(target, _set.Camera.Target);
    }

    [Fact]
    public void The_watermark_is_blended_once_into_the_corner_of_its_own_camera_only()
    {
        var mark = new Texture(4, 2, hasMipmaps: true);
        mark.Fill(new Color32(255, 0, 0));
        PositionSettings corner = new() { VideoOrientation = VideoOrientation.Portrait, OffsetX = 0.1f, OffsetY = 0.1f, Scale = 0.4f };
        var pass = new WatermarkRenderPass
        {
            Texture = mark, Watermark = new Watermark { Positions = [corner] }, Orientation = VideoOrientation.Portrait, Opacity = 0.5f,
        };
        pass.Switch(true);

        // The pass is switched on but has no TargetCamera yet, so this camera's picture must stay
        // free of red.
        _set.Camera.Render();
        Assert.Equal(0, _set.Camera.Target!.GetPixel(70, 25).R);

        pass.TargetCamera = _set.Camera;
        _set.Camera.Render();
        // Red 255 at opacity 0.5 over a background without red gives about 127.5. Blending it a
        // second time would give about 191, outside the range.
        Assert.InRange(_set.Camera.Target.GetPixel(70, 25).R, 126, 129);
        // The mark covers (70, 25) but has to end before row 36 and before it reaches column 42 on
        // the left.
        Assert.Equal((0, 0), (_set.Camera.Target.GetPixel(70, 36).R, _set.Camera.Target.GetPixel(42, 25).R));
    }

    [Fact]
    public void A_video_has_the_size_of_its_pass_leaves_the_pause_out_and_a_cancelled_one_leaves_no_file()
    {
        var recorder = CreateRecorder();
        var ready = new List<string>();
        // The path is read while the event is raised, because the second capture below can change
        // the recorder's FilePath.
        recorder.VideoReady += () => ready.Add(recorder.FilePath);

        recorder.StartCapture(false, isLandscapeMode: true);
        Step(6);
        recorder.PauseCapture();
        Step(9);
        recorder.ResumeCapture();
        Step(6);
        recorder.StopCapture();
        // The first video must be ready before the next capture begins, or the single path in the
        // list could not be told from that of the cancelled one.
        StepUntil(() => ready.Count > 0);
        recorder.StartCapture(false);
        Step(3);
        recorder.CancelCapture();
        Step(3);

        // Assert.Single also shows that the cancelled capture raised no VideoReady.
        var video = MediaFile.GetVideoProperties(Assert.Single(ready));
        Assert.Equal((1280, 720), (video.Width, video.Height));
        // Only 6 + 6 of the 21 frames count. 380 over 12 frames is about 32 a frame, and at that
        // rate the 9 paused ones would lift the duration to 665.
        Assert.InRange(video.Duration, 380, 460);
        // Waits instead of asserting at once, as the cancelled file may take some frames to
        // disappear.
        StepUntil(() => !File.Exists(recorder.FilePath));
    }

    [Fact]
    public void A_video_that_cannot_be_written_ends_as_cancelled()
    {
        var recorder = CreateRecorder();
        Directory.CreateDirectory(_set.World.DataFolder);
        // A file that bears the folder's name keeps the folder from being created, so the recorder
        // finds no place to write.
        File.WriteAllText(Path.Combine(_set.World.DataFolder, "Movies"), "a file where the folder should be");
        var isCancelled = false;
        recorder.RecordingCanceled += () => isCancelled = true;

        recorder.StartCapture(false);
        StepUntil(() => isCancelled);

        Assert.False(recorder.IsCapturing);
        // RemoveAll returns how many entries it took out, so this proves that the failure was
        // logged and also clears it; otherwise the camera set's Dispose would fail the test.
        Assert.NotEqual(0, _set.World.Logged.RemoveAll(entry => entry.Kind == LogKind.Error));
    }

    [Fact]
    public void The_snapshots_of_two_captures_become_one_gif_that_plays()
    {
        var capture = new LevelPreviewCapture();
        for (var pass = 0; pass < 2; pass++)
        {
            capture.StartCapture(2, 15);
            StepUntil(() => !capture.IsRunning);
        }

        // Baking is a routine that goes on frame by frame, and LastCaptured stays null until it
        // has a result.
        RoutineSource.Instance.StartRoutine(capture.BakeGif(null, null));
        StepUntil(() => capture.LastCaptured is not null);
        var player = new SceneObject("Preview").AddComponent<GifPlayer>();
        new PreviewPlayer(capture.LastCaptured!.FileName, player).Play();
        StepUntil(() => player.IsPlaying);

        Assert.Equal(386, player.Texture!.Width);
        // A GIF stores colours through a palette of at most 256 entries, so the blue may come back
        // slightly off 255.
        Assert.InRange(player.Texture.GetPixel(100, 100).B, 245, 255);
    }

    [Fact]
    public void A_gif_never_takes_the_name_of_another()
    {
        for (var i = 0; i < 3; i++)
        {
            var capturing = CaptureTheGIF.Instance.Capture(2, 32, 24, 10, "gifs", "gif", lockFramerate: i == 0);
            StepUntil(() => capturing.IsCompleted);
        }

        var names = Directory.GetFiles(Path.Combine(_set.World.DataFolder, "gifs")).Select(Path.GetFileName);
        // The first file gets the bare name and numbering starts at 0 with the second. GetFiles
        // promises no order, hence the ordinal sort, which puts the dot before digits.
        Assert.Equal(["gif.gif", "gif0.gif", "gif1.gif"], names.Order(StringComparer.Ordinal));
    }

    [Theory]
    [InlineData("left.mp4")]
    [InlineData("half.mp4.part")]
    public void A_film_that_an_earlier_run_has_left_is_deleted(string name)
    {
        var film = Path.Combine(Directory.CreateDirectory(Path.Combine(_set.World.DataFolder, "Movies")).FullName, name);
        File.WriteAllText(film, "");

        // Creating the recorder is all it takes to clear the folder, so the film has to be there
        // before this call.
        CreateRecorder();

        Assert.False(File.Exists(film));
    }

    [Fact]
    public void A_picture_that_stands_still_is_as_fine_as_the_window_after_that_was_enlarged()
    {
        InputQueue.Current.Viewport = new Viewport(0, 0, 0.1f);
        var viewPort = CreateViewPort();
        var picture = _set.Camera.Target = viewPort.RenderTexture;
        // The camera must draw at least once before it is disabled, or there would be no picture
        // to carry over.
        Step(2);

        _set.Camera.Enabled = false;
        InputQueue.Current.Viewport = new Viewport(0, 0, 0.2f);
        Step(3);

        // The third byte is the blue of the first pixel. With the camera off nobody redraws it, so
        // it is 255 only if the old picture was copied into the enlarged texture.
        Assert.Equal((Screen.PixelSize.X, byte.MaxValue), (picture.Width, picture.GetPixels()[2]));
    }

    private static LevelViewPort CreateViewPort()
    {
        var viewPort = SceneObject.CreateRect("ViewPort");
        // The image is put into a private field by its name, so renaming _rawImage breaks this at
        // run time and not at compile time.
        viewPort.AddComponent<LevelViewPort>().GetType()
            .GetField("_rawImage", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!
            .SetValue(viewPort.GetComponent<LevelViewPort>(), viewPort.AddComponent<RawImage>());
        return viewPort.GetComponent<LevelViewPort>()!;
    }

    private IVideoRecorder CreateRecorder()
    {
        CreateViewPort();
        var services = new Container();
        services.Bind<AndroidRenderingPipelineManager>();
        services.BindInstance(StandIn<INativeGallery>.Create().Object);
        // Only the class is bound, yet it is resolved as IVideoRecorder below, so the binding has
        // to cover its interfaces too.
        services.Bind<MovieCaptureVideoRecorder>().FromNewObject();
        return services.Resolve<IVideoRecorder>();
    }

    private void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            _set.World.Step();
            _window.FinishFrame();
        }
    }

    /// <summary>
    /// Finishes the window's frame each time the world asks, and only then checks the condition, so
    /// no condition is judged before a frame has been finished.
    /// </summary>
    private void StepUntil(Func<bool> isDone) => _set.World.StepUntil(() =>
    {
        _window.FinishFrame();
        return isDone();
    });
}
