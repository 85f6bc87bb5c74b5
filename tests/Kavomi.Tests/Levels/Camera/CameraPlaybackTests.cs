/*
 * Plays, simulates and records camera templates on a complete rig and compares where the camera
 * ends up. CameraSet holds the world, the cameras and the templates, and each test gets its own.
 * Time passes in two ways: World.Step advances playback at 30 frames a second, while Simulate and
 * SimulateTemplate jump to a given time. Record uses the second way to turn a template into
 * animation text plus a list of positions, which later playback is measured against. Templates
 * begin at a saved start frame, so a test that changes the rig first saves that state before
 * playing.
 */
using System.Numerics;
using Common.TimeManaging;
using Modules.CameraSystem.CameraSystemCore;
using static Kavomi.Tests.Levels.CameraSet;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Kavomi.Tests.Levels;

public sealed class CameraPlaybackTests : IDisposable
{
    /// <summary>
    /// Ids for GetTemplateClipById. The playback speed counts metres a second for the zooms and
    /// degrees a second for the circles.
    /// </summary>
    private const int CIRCLE_RIGHT = 2, ZOOM_IN = 4, ZOOM_IN_AND_BACK = 8, ZOOM_OUT = 11, CIRCLE_LEFT = 19, SPIRAL = 5;

    private readonly CameraSet _set = new();

    public void Dispose() => _set.Dispose();

    [Theory]
    [InlineData(ZOOM_IN, TemplatePlayingMode.Continuous, 1, 3)]
    [InlineData(ZOOM_IN, TemplatePlayingMode.Continuous, 5, 1)]
    [InlineData(ZOOM_IN, TemplatePlayingMode.Teaser, 2.5, 5)]
    [InlineData(ZOOM_IN_AND_BACK, TemplatePlayingMode.Continuous, 2.5, 2)]
    [InlineData(ZOOM_IN_AND_BACK, TemplatePlayingMode.Continuous, 5, 3)]
    [InlineData(ZOOM_IN_AND_BACK, TemplatePlayingMode.Teaser, 5, 5)]
    [InlineData(ZOOM_OUT, TemplatePlayingMode.Continuous, 3, 8)]
    public void A_zoom_at_two_metres_a_second_ends_bounces_or_returns(int id, TemplatePlayingMode mode, double seconds, float radius)
    {
        _set.Cameras.SetPlaybackSpeed(2);

        _set.Cameras.PlayTemplate(_set.Templates.GetTemplateClipById(id), mode);
        _set.World.Step((int)(seconds * 30));

        // The radius starts at 5 and stays between 1 and 8. At speed 2 a zoom in takes two seconds
        // to reach 1, so the bouncing one is back at 2 after 2.5 seconds and, having turned again
        // at 5, at 3 after five. A teaser ends at the starting radius.
        Assert.Equal(radius, _set.Cameras.GetValueOf(OrbitRadius), 0.1f);
    }

    [Fact]
    public void A_circle_begins_where_the_camera_stands_and_goes_round_for_ever()
    {
        _set.Cameras.Set(AxisX, 90);
        // Has to come after the axis is set, or the circle would begin at the old angle.
        _set.Templates.SaveCurrentCameraStateAsStartFrameForTemplates();
        _set.Cameras.SetPlaybackSpeed(100);

        _set.Cameras.PlayTemplate(_set.Templates.GetTemplateClipById(CIRCLE_LEFT));
        _set.World.Step(8 * 30);

        // Eight seconds at 100 degrees a second are 800 degrees, more than two rounds: 890 comes
        // down to 170.
        Assert.Equal((90 + 800) % 360, _set.Cameras.GetValueOf(AxisX), 0.1f);
    }

    [Fact]
    public void Every_move_runs_without_a_jump_and_keeps_the_head_in_the_picture()
    {
        _set.Templates.SaveCurrentCameraStateAsStartFrameForTemplates();
        var start = _set.Position;
        for (var id = 1; id <= 37; id++)
        {
            var clip = _set.Templates.GetTemplateClipById(id);
            _set.Cameras.SetPlaybackSpeed(clip.DefaultSpeed);
            _set.Cameras.PlayTemplate(clip);
            // Each template begins at the saved start frame, so the same start position serves for
            // all. The rotation is still unknown, and the first frame is therefore compared with
            // itself.
            var (position, rotation, hasMoved) = (start, (Quaternion?)null, false);
            for (var frame = 0; frame < 15 * 30; frame++)
            {
                _set.World.Step();
                // A quaternion and its negative are the same rotation, hence the absolute value. A
                // dot product of 0.998 allows a turn of about 7 degrees a frame.
                var turn = MathF.Abs(Quaternion.Dot(rotation ?? _set.Camera.Transform.Rotation, _set.Camera.Transform.Rotation));
                Assert.True(Vector3.Distance(position, _set.Position) < 0.35f && turn > 0.998f, $"move {id} jumps in frame {frame}");
                Assert.True(_set.HeadInPicture is { X: > 0.1f and < 0.9f, Y: > 0.1f and < 0.9f, Z: > 0.3f }, $"move {id} loses the head");
                hasMoved |= position != _set.Position || turn < 0.999999f;
                (position, rotation) = (_set.Position, _set.Camera.Transform.Rotation);
            }

            // Template 1 is the one that stands still.
            Assert.Equal(id > 1, hasMoved);
        }
    }

    [Fact]
    public void A_recorded_move_replays_at_another_anchor_and_the_rig_takes_over_without_a_jump()
    {
        var positions = new List<Vector3>();
        var clip = _set.Read(Record(SPIRAL, positions).AnimationString);
        // Recorded positions are relative to the anchor, so moving it by 10 shifts the whole
        // replay by 10.
        _set.Anchor.Position = _set.Figure.Transform.Position = new Vector3(10, 0, 0);

        _set.Cameras.PlayAnimation(clip);
        // The first step shows the clip at time 0, so 31 steps reach the sample taken at one
        // second.
        _set.World.Step(31);
        AssertNear(positions[30] + new Vector3(10, 0, 0), _set.Position);

        _set.Cameras.Simulate(clip, 1);
        var (position, forward) = (_set.Position, _set.Camera.Transform.Forward);
        // Setting any one property hands the camera from the clip to the rig, which must take over
        // the clip's pose and not its own earlier one.
        _set.Cameras.Set(FieldOfView, 40);
        _set.World.Step(5);
        AssertNear(position, _set.Position);
        AssertNear(forward, _set.Camera.Transform.Forward);
    }

    [Fact]
    public void Taken_over_between_two_frames_the_camera_stays_on_its_side_of_the_character()
    {
        _set.Cameras.Set(AxisX, 359);
        _set.Templates.SaveCurrentCameraStateAsStartFrameForTemplates();
        var clip = _set.Read(Record(CIRCLE_LEFT, []).AnimationString);
        var orbit = clip.AnimationCurves[AxisX].Keys;
        // Finds the pair of keys between which the recorded angle falls from just under 360 to
        // just over 0. Plain blending of 359 and about 0.7 would give roughly 180, on the other
        // side of the character.
        var passing = Enumerable.Range(0, orbit.Count - 1).First(frame => orbit[frame].Value > orbit[frame + 1].Value);

        _set.Cameras.Simulate(clip, (orbit[passing].Time + orbit[passing + 1].Time) / 2);
        var position = _set.Position;
        _set.Cameras.Set(FieldOfView, 50);
        _set.World.Step(5);

        AssertNear(position, _set.Position, 0.02f);
    }

    [Fact]
    public void The_end_of_a_recorded_move_is_its_end_also_after_a_loop_and_the_loop_keeps_its_speed()
    {
        var positions = new List<Vector3>();
        var clip = _set.Read(Record(CIRCLE_RIGHT, positions).AnimationString);

        // The clip's length is a valid time of its own: wrapping it to 0 would show the first
        // position instead of the last.
        _set.Cameras.Simulate(clip, clip.Length);
        AssertNear(positions[^1], _set.Position);

        // Record left the speed at 50, so one second of the template has to match sample 30.
        _set.Cameras.SimulateTemplate(_set.Templates.GetTemplateClipById(CIRCLE_RIGHT), 1);
        AssertNear(positions[30], _set.Position, 0.02f);
    }

    [Fact]
    public void Recorded_turns_across_zero_are_unwrapped_and_properties_can_be_taken_from_another_move()
    {
        _set.Cameras.Set(AxisX, 170);
        _set.Templates.SaveCurrentCameraStateAsStartFrameForTemplates();
        var circle = Record(CIRCLE_LEFT, []);
        var zoom = Record(ZOOM_IN, []);

        // The second recording wrote to the same path as the first, so the circle is read from its
        // text and not from its file.
        var merged = _set.Cameras.ReplaceProperties(_set.Read(circle.AnimationString), zoom.AnimationString, [OrbitRadius]);

        var end = _set.Read(File.ReadAllText(merged.FilePath)).GetFrame(2);
        // The camera looks along 350 at the start and turns by 100. Unwrapped this is 450; a
        // wrapped curve would end at 90 and turn backwards in between.
        Assert.Equal(350 + 100, end.GetValue(RotationY), 0.1f);
        Assert.Equal(1, end.GetValue(OrbitRadius), 0.1f);
        Assert.Equal(circle.FilePath, zoom.FilePath);
        Assert.NotEqual(circle.FilePath, merged.FilePath);
    }

    [Fact]
    public void An_empty_recording_is_refused_and_after_cancelling_it_the_next_one_works()
    {
        _set.Cameras.StartRecording(new TimeSourceControl());
        Assert.Throws<InvalidOperationException>(() => _set.Cameras.StopRecording());
        // The refused stop leaves the recording open, so a new one cannot start until
        // CancelRecording.
        Assert.Throws<InvalidOperationException>(() => _set.Cameras.StartRecording(new TimeSourceControl()));
        _set.Cameras.CancelRecording();

        var path = Record(ZOOM_IN, []).FilePath;
        Assert.True(File.Exists(path));

        var clearing = _set.Cameras.ClearCachedFilesAsync();
        _set.World.StepUntil(() => clearing.IsCompleted);
        Assert.False(File.Exists(path));
    }

    /// <summary>Two seconds of a template at speed 50, worked out within one frame as the post-record editor does it.</summary>
    private CameraAnimationSavingResult Record(int templateId, List<Vector3> positions)
    {
        var time = new TimeSourceControl();
        _set.Cameras.SetPlaybackSpeed(50);
        _set.Cameras.AllowCameraForMultiTimeSimulationInSingleFrame(true);
        _set.Cameras.StartRecording(time);
        for (var frame = 0; frame <= 60; frame++)
        {
            // The recording was started with this clock, so it is set before each frame is
            // simulated. Sample i belongs to i / 30 seconds, 61 samples in all.
            time.SetElapsed(frame / 30f);
            _set.Cameras.SimulateTemplate(_set.Templates.GetTemplateClipById(templateId), time.ElapsedSeconds);
            positions.Add(_set.Position);
        }

        _set.Cameras.AllowCameraForMultiTimeSimulationInSingleFrame(false);
        return _set.Cameras.StopRecording();
    }
}
