/*
 * Runs once from start to end: SetUp opens the stage with one place and one dance and freezes it,
 * Film writes a move's frames as numbered pictures, and Save joins them into a GIF in that move's
 * folder. The moves share one temporary folder and one frozen scene, so they must be handled one
 * after the other. SetUp has to come first, because it saves the camera state from which the
 * templates start.
 */
using Engine.Files;
using Extensions;
using Modules.CameraSystem.CameraSystemCore;

namespace Kavomi.Stage;

/// <summary>Films each camera move on the stage and writes its thumbnails into the content folder; then ends the program.</summary>
public sealed class CameraMoveThumbnails : Component
{
    private const long PLACE = 1, POSE = 171;
    /// <summary>
    /// At 12 per second, 24 frames make two seconds for each move, whatever its own length.
    /// </summary>
    private const int FRAMES = 24, FRAMES_PER_SECOND = 12;
    private const int SIZE = 128;

    /// <summary>How much of a move that has no end of its own is shown, at its usual speed.</summary>
    private const float SHOWN_SECONDS = 5;

    [Inject] private StageSet _set = null!;
    [Inject] private IClientServerRavura _ravura = null!;
    [Inject] private ICameraSystem _cameras = null!;
    [Inject] private ICameraTemplatesManager _templates = null!;

    protected override async void OnStarted()
    {
        var frames = Directory.CreateTempSubdirectory("camera-moves-").FullName;
        try
        {
            await SetUp();
            foreach (var move in _set.CameraMoves)
            {
                // Each move writes the same 24 file names over those of the move before, so Save
                // must run before the next Film.
                Film(_templates.GetTemplateClipById(move.Id), frames);
                Save(frames, move.Id);
                await Task.Yield();
            }
        }
        finally
        {
            Directory.Delete(frames, recursive: true);
            World.Current.Close();
        }
    }

    private async Task SetUp()
    {
        await _set.OpenAsync();
        var place = (await _ravura.GetSetLocationAsync(PLACE)).Model!;
        await _set.ShowPlace(place, place.GetDefaultSpawnPosition());
        await _set.Dance((await _ravura.GetBodyAnimationAsync(POSE)).Model!);
        _set.Place!.Camera.Target = new RenderTexture(SIZE, SIZE);
        await RoutineSource.Instance.ExecuteWithDelay(1, null);

        // Small tiles need a near camera, and a world that stands still makes small files.
        Time.TimeScale = 0;
        _cameras.StopAnimation();
        _cameras.Set(CameraAnimationProperty.OrbitRadius, 3);
        _cameras.Set(CameraAnimationProperty.AxisY, 0.45f);
        _cameras.RecenterFocus();
        _cameras.FocusOnTargetForce();
        // Saved only after radius, height and focus are set, since the templates start from this
        // state.
        _templates.SaveCurrentCameraStateAsStartFrameForTemplates();
        _cameras.SetPlaybackSpeed(1);
    }

    private void Film(TemplateCameraAnimationClip clip, string folder)
    {
        _templates.UpdateStartPositionForTemplate(clip);
        var isZoom = clip.DoesAnimateProperty(CameraAnimationProperty.OrbitRadius);
        // A zoom is filmed over its whole length. Another move with length 100 and speed 8 stops
        // at 5 × 8 = 40, and one shorter than that at its own end.
        var span = isZoom ? clip.Length : MathF.Min(clip.Length, clip.DefaultSpeed * SHOWN_SECONDS);
        for (var frame = 0; frame < FRAMES; frame++)
        {
            var share = (float)frame / FRAMES;
            // A reversible move goes there and back: frames 0, 6, 12 and 18 stand at none, half,
            // all and half of the span. Another move runs one way and ends at 23/24 of it.
            Show(clip, span * (clip.IsReversible ? 1 - MathF.Abs(1 - 2 * share) : share));
            File.WriteAllBytes(Path.Combine(folder, $"{frame:00}.png"), _set.Place!.Camera.TakePicture(SIZE, SIZE).EncodePng());
        }
    }

    private void Show(TemplateCameraAnimationClip clip, float time)
    {
        // The focus is lifted by the distance of the update before.
        _cameras.SimulateTemplate(clip, time);
        _cameras.ForceUpdate();
    }

    private static void Save(string frames, long id)
    {
        // Draws the frames with a palette of at most 96 colours made from the frames themselves.
        // Dithering is off, as its scattered dots compress badly.
        const string fewColors = "split[a][b];[a]palettegen=max_colors=96:reserve_transparent=0[p];[b][p]paletteuse=dither=none";
        var folder = Directory.CreateDirectory(ContentFolder.PathOf($"files/CameraAnimationTemplate/{id}")).FullName;
        var target = Path.Combine(folder, $"Thumbnail_{SIZE}x{SIZE}.gif");
        FFmpegProcess.Run(["-framerate", $"{FRAMES_PER_SECOND}", "-i", Path.Combine(frames, "%02d.png"), "-vf", fewColors, target]);
    }
}
