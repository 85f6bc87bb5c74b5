/*
 * Checks how the camera rig places and aims the camera around a figure, a group or a wall. A test
 * changes targets, settings or scenery through CameraSet, steps the world so that the rig can
 * react, and then reads the camera's position or where a point lies in the picture. In viewport
 * values 0.5 is the middle, and Z is the distance in front of the camera. Unless changed, the
 * camera stands 5 in front of the figure, on the negative Z side, and may go back as far as 8.
 */
using System.Numerics;
using Engine.CameraRig;
using Engine.Rendering;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.CameraManaging;
using static Kavomi.Tests.Levels.CameraSet;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Kavomi.Tests.Levels;

public sealed class CameraRigTests : IDisposable
{
    private readonly CameraSet _set = new();

    public void Dispose() => _set.Dispose();

    [Theory]
    [InlineData(180, 180)]
    [InlineData(90, 180)]
    [InlineData(37, 300)]
    public void The_camera_finds_the_face_at_eye_level_however_figure_and_place_are_turned(float yaw, float heading)
    {
        _set.Figure.Transform.EulerAngles = new Vector3(0, yaw, 0);

        // The bias comes before the question for the axis value, since the same axis value means
        // another direction under another bias.
        _set.Cameras.SetHeadingBias(heading);
        _set.Cameras.Set(AxisX, _set.Cameras.GetXAxisValueToFocusOnPoint(_set.Figure.Transform));
        _set.World.Step();

        AssertNear(_set.Figure.Transform.Forward * 5 + new Vector3(0, 1.57f, 0), _set.Position);
        // The rig keeps the head above the middle, at 0.65. Its depth is dropped because just the
        // place in the picture matters.
        AssertNear(new Vector3(0.5f, 0.65f, 0), _set.HeadInPicture with { Z = 0 });
    }

    [Fact]
    public void A_nod_leaves_the_camera_still_a_leap_turns_it_and_recentring_brings_the_head_back()
    {
        var rotation = _set.Camera.Transform.Rotation;
        _set.Head.Transform.Position += new Vector3(0.1f, 0.05f, 0);
        _set.World.Step();
        // The small move stays inside a zone in which the camera does not turn.
        Assert.Equal(1, Quaternion.Dot(rotation, _set.Camera.Transform.Rotation), 5);

        _set.Head.Transform.Position += Vector3.UnitX;
        _set.World.Step();
        // After the leap the camera turns just far enough to bring the head to the zone's edge,
        // 0.1 from the middle. Recentring then removes this remainder.
        Assert.Equal(0.6f, _set.HeadInPicture.X, 3);

        _set.Cameras.RecenterFocus();
        _set.World.Step();
        Assert.Equal(0.5f, _set.HeadInPicture.X, 3);
    }

    [Theory]
    [InlineData(12)]
    [InlineData(4.5f)]
    public void A_group_is_whole_in_the_picture_also_where_the_camera_cannot_go_far_back(float space)
    {
        (_set.Setting.OrbitRadiusMax, _set.Camera.Aspect) = (space, (float)Screen.WIDTH / Screen.HEIGHT);
        Transform[] cast = [.. new[] { -1f, 0, 1 }.Select(x => new SceneObject("Actor") { Transform = { Position = new Vector3(x, 0, 0) } }.Transform)];
        _set.Cameras.SetLookAtGroupMembers(cast);
        _set.Cameras.SetFollowGroupMembers(cast);
        _set.Cameras.SetGroupTargets();

        GroupView.Show(_set.Cameras);
        _set.World.Step(2);
        AssertWhole();

        // Brings the camera too close on purpose; restoring the start values must show the whole
        // group again.
        _set.Cameras.Set(OrbitRadius, 2);
        _set.Cameras.SetupCameraSettingsStartValues();
        _set.World.Step();
        AssertWhole();

        void AssertWhole()
        {
            // The outer members stand at -1 and 1, and 0.3 is added for their bodies. The sides
            // are sorted because the camera may look from either direction. About 15 percent of
            // the width stays free at each side, also when the radius is limited to 4.5.
            var sides = new[] { -1.3f, 1.3f }.Select(x => _set.Camera.WorldToViewport(new Vector3(x, 0, 0)).X).Order().ToArray();
            Assert.InRange(sides[0], 0.12f, 0.18f);
            Assert.InRange(sides[1], 0.82f, 0.88f);
            Assert.InRange(_set.Position.Y, 1.4f, 2.3f);
        }
    }

    [Fact]
    public void A_group_is_aimed_at_by_the_distance_from_which_it_is_shown()
    {
        // The point aimed at rises from 0 at distance 3.5 to 1 at distance 8.
        var curve = AnimationCurve.Linear(3.5f, 0, 8, 1);
        (_set.Setting.OrbiRadiusStart, _set.Camera.Aspect) = (3.5f, (float)Screen.WIDTH / Screen.HEIGHT);
        _set.Cameras.SetFocusPointAdjustmentCurve(curve);
        _set.Cameras.SetupCameraSettingsStartValues();
        _set.World.Step(2);

        var friend = new SceneObject("Friend") { Transform = { Position = new Vector3(2, 0, 0) } };
        _set.Cameras.SetLookAtGroupMembers([_set.Figure.Transform, friend.Transform]);
        _set.Cameras.SetFollowGroupMembers([_set.Figure.Transform, friend.Transform]);
        _set.Cameras.SetGroupTargets();
        GroupView.Show(_set.Cameras);
        _set.World.Step();

        // Measured from the group's middle, x = 1. A lift of at least 0.5 means a distance of at
        // least 5.75, so using the start radius of 3.5, where the lift is 0, would be noticed.
        var lift = curve.Evaluate(Vector3.Distance(_set.Position, Vector3.UnitX));
        Assert.InRange(lift, 0.5f, 1);
        AssertNear(new Vector3(0.5f, 0.65f, 0), _set.Camera.WorldToViewport(new Vector3(1, lift, 0)) with { Z = 0 });
    }

    [Fact]
    public void A_camera_that_does_not_follow_stays_behind_until_it_is_told_to_focus()
    {
        var start = _set.Position;
        _set.Cameras.Follow = false;
        _set.Figure.Transform.Position = new Vector3(3, 0, 0);
        _set.World.Step();
        AssertNear(start, _set.Position);

        // Catches up once without switching following back on.
        _set.Cameras.FocusOnTargetForce();
        _set.World.Step();
        AssertNear(start + new Vector3(3, 0, 0), _set.Position);
        Assert.False(_set.Cameras.Follow);
    }

    [Fact]
    public void A_group_is_followed_by_its_middle_and_survives_the_end_of_a_member()
    {
        var other = new SceneObject("Other");
        other.Transform.Position = new Vector3(2, 0, 0);
        _set.Cameras.SetLookAtGroupMembers([_set.Head.Transform]);
        _set.Cameras.SetFollowGroupMembers([_set.Figure.Transform, other.Transform]);
        _set.Cameras.SetGroupTargets();
        _set.World.Step();
        Assert.Equal(1, _set.Position.X, 3);

        // The middle of 0 and 2 was 1; with the second member gone it falls back to the figure at
        // 0.
        other.DestroyNow();
        _set.World.Step();
        Assert.Equal(0, _set.Position.X, 3);
    }

    [Fact]
    public void A_destroyed_target_is_replaced_and_a_destroyed_camera_is_forgotten()
    {
        _set.Figure.DestroyNow();
        // The rig has to get through a frame without a living target before it is given a new one.
        _set.World.Step();
        var next = new SceneObject("Next");
        next.Transform.Position = new Vector3(9, 0, 0);
        _set.Cameras.SetTargets(next, next);
        _set.World.Step();
        Assert.Equal(0.5f, _set.Camera.WorldToViewport(next.Transform.Position).X, 3);

        _set.Camera.SceneObject.Destroy();
        // Destroy, unlike DestroyNow, leaves the object to be removed while the world steps.
        _set.World.Step(2);
        Assert.Throws<InvalidOperationException>(() => _set.Cameras.EnableCameraRendering(true));
    }

    [Theory]
    [InlineData(3.2f, "Environment", 2.7f, 3.05f)]
    [InlineData(3.2f, "Default", 8, 5)]
    [InlineData(9, "Environment", 8, 5)]
    public void A_wall_keeps_the_camera_in_front_of_it_and_limits_the_zoom(float distance, string layer, float limit, float reached)
    {
        // The wall is 1 thick, so its front lies exactly at the given distance. From 3.2 the zoom
        // limit keeps 0.5 away, giving 2.7, and the camera 0.15, giving 3.05. A wall at 9 would
        // allow 8.5, which is beyond the usual 8, and one on the Default layer is ignored.
        var wall = AddScenery(new Vector3(0, 0, -distance - 0.5f), new Vector3(20, 20, 1), layer);
        // Limit and camera may need several frames to settle, as they do again once the wall is
        // gone.
        _set.World.Step(15);
        Assert.Equal(limit, _set.Setting.OrbitRadiusMax, 2);
        Assert.Equal(-reached, _set.Position.Z, 2);

        wall.DestroyNow();
        _set.World.Step(20);
        Assert.Equal(8, _set.Setting.OrbitRadiusMax);
        Assert.Equal(-5, _set.Position.Z, 2);
    }

    [Theory]
    [InlineData(1.5f, 2)]
    [InlineData(2.2f, 2.2f)]
    [InlineData(6, 2.5f)]
    public void The_top_orbit_follows_the_radius_up_to_the_ceiling(float radius, float height)
    {
        // The box is 1 high around y = 3, so its underside is at 2.5. The height equals the radius
        // between 2 and this ceiling: 1.5 gives 2, 2.2 stays and 6 gives 2.5.
        AddScenery(new Vector3(0, 3, 0), new Vector3(2, 1, 2));
        _set.World.Step(2);

        _set.Cameras.Set(OrbitRadius, radius);

        Assert.Equal(height, _set.Cameras.GetValueOf(HeightRadius), 3);
    }

    [Theory]
    [InlineData(0.8f, 200, true, 65)]
    [InlineData(1.03f, 200, false, 200)]
    [InlineData(12, 100, false, 100)]
    [InlineData(12, 110, true, 110)]
    public void Depth_of_field_is_on_only_where_it_shows(float radius, float focalLength, bool isOn, float resultingLength)
    {
        _set.Cameras.Set(DepthOfField, focalLength);
        _set.Cameras.Set(OrbitRadius, radius);
        _set.World.Step();

        var volume = World.Current.Scenes.FindComponent<DepthOfFieldVolume>()!;
        // Switching the effect off leaves the requested length as it was. Just the closest case
        // changes it, from 200 to 65.
        Assert.Equal((isOn, resultingLength), (volume.Enabled, volume.Profile.FocalLength));
        Assert.Equal(Vector3.Distance(_set.Position, _set.Head.Transform.Position), volume.Profile.FocusDistance, 3);
    }

    [Fact]
    public void Only_the_first_noise_profile_is_still_and_an_unknown_one_changes_nothing()
    {
        foreach (var index in Enumerable.Range(0, _set.Cameras.GetNoiseProfiles().Length))
        {
            _set.Cameras.SetNoiseProfile(index);
            // One step applies the profile before the head's place is noted; seven more give the
            // noise time to show.
            _set.World.Step();
            var before = _set.HeadInPicture;
            _set.World.Step(7);
            Assert.Equal(index == 0, Vector3.Distance(before, _set.HeadInPicture) < 0.0001f);
            Assert.InRange(_set.HeadInPicture.X, 0.25f, 0.75f);
        }

        _set.Cameras.SetNoiseProfile(2);
        // The failed call must leave profile 2 in use.
        Assert.Throws<ArgumentOutOfRangeException>(() => _set.Cameras.SetNoiseProfile(99));
        Assert.Equal(2, _set.Cameras.GetNoiseProfileId());
    }

    [Fact]
    public void A_tween_takes_the_short_way_round_and_one_that_was_replaced_never_completes()
    {
        var completed = new List<int>();
        _set.Cameras.Set(AxisX, 10);
        _set.Cameras.SetTweened(AxisX, 10, 1, () => completed.Add(1));
        // Replaces the first tween before it has run, so its callback must stay silent.
        _set.Cameras.SetTweened(AxisX, 350, 1, () => completed.Add(2));

        for (var frame = 0; frame < 35; frame++)
        {
            _set.World.Step();
            // From 10 to 350 the short way is 20 degrees through zero, so no angle between the two
            // may appear. The goal reads 350 from the first frame on.
            Assert.NotInRange(_set.Cameras.GetValueOf(AxisX), 10.01f, 349.99f);
            Assert.Equal(350, _set.Cameras.GetGoalOf(AxisX));
        }

        Assert.Equal(350, _set.Cameras.GetValueOf(AxisX));
        Assert.Equal([2], completed);
    }

    [Fact]
    public void Gestures_move_the_rig_within_its_limits_and_leave_the_start_of_templates_there()
    {
        _set.Services.Resolve<ICameraInputController>().Activate(true);

        _set.Gesture("PanVerticalBegin");
        _set.Gesture("PanVerticalExecuting", 2f);
        // Each movement is limited at once: 2 stops at 1, and going back 0.25 gives 0.75. Adding
        // the movements up first would still leave the axis at its limit.
        _set.Gesture("PanVerticalExecuting", -0.25f);
        _set.World.Step();
        Assert.Equal(0.75f, _set.Cameras.GetValueOf(AxisY));
        _set.Gesture("PanVerticalEnd");

        _set.Gesture("ZoomBegin");
        _set.Gesture("ZoomExecuting", 3f);
        _set.Gesture("ZoomEnd");
        // No begin came before this pan, so AxisX stays 0.
        _set.Gesture("PanHorizontalExecuting", 50f);
        _set.World.Step();

        var start = _set.Templates.TemplatesStartFrame!;
        // Tripling the radius of 5 stops at 8. The templates' start frame has taken over these
        // values without an explicit save.
        Assert.Equal((0, 0.75f, 8), (start.GetValue(AxisX), start.GetValue(AxisY), start.GetValue(OrbitRadius)));
    }

    [Fact]
    public void A_virtual_camera_drives_the_camera_once_the_camera_system_is_off()
    {
        // As long as the camera system is on, it places the camera itself.
        _set.Cameras.Enable(false);
        var portrait = new SceneObject("Portrait").AddComponent<VirtualCamera>();
        (portrait.Follow, portrait.LookAt, portrait.FollowOffset) = (_set.Head.Transform, _set.Head.Transform, new Vector3(0, 0, 2));
        _set.World.Step();

        // The offset turns with the head, which faces negative Z, so 2 along its forward direction
        // becomes z = -2. This camera puts its target in the exact middle, not at the rig's 0.65.
        AssertNear(new Vector3(0, 1.4f, -2), _set.Position);
        AssertNear(new Vector3(0.5f, 0.5f, 2), _set.HeadInPicture);
    }
}
