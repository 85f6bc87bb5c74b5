/*
 * Checks that a character's face mesh follows a scripted user. The constructor feeds the
 * ScriptedFace into an ARFaceManager, puts an ArFaceSessionManager over the AR parts and ties a
 * visualizer to a mesh. Mirroring tests call StartMirroring, change the user or the camera, step
 * the world and read the result as blend shape weights or as the ordered entries in _advice. Other
 * tests look at the session switch, the recorded face data, the provider that works without a
 * camera and the mesh debugger.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Modules.FaceAndVoice.Face.Core;
using Modules.FaceAndVoice.Face.Facade;
using Modules.FaceAndVoice.Face.Tracking;

namespace Kavomi.Tests.Avatars.Face;

/// <summary>A character's face before a scripted user.</summary>
public sealed class FaceMirroringTests : IDisposable
{
    private readonly AppWorld _world = new();
    private readonly ScriptedFace _user = new();
    private readonly ARCameraManager _camera;
    private readonly ARFaceManager _faces;
    private readonly ArFaceSessionManager _session;
    private readonly SkinnedMeshRenderer _face;
    private readonly BlendShapeVisualizer _visualizer;
    private readonly List<string> _advice = [];

    public FaceMirroringTests()
    {
        // With no devices listed, the scripted face is the source; the test with the dark camera
        // replaces this list before it starts mirroring.
        World.Current.Set(new MediaDevices([]));
        var device = new SceneObject("AR camera");
        // The object stays inactive until its three parts are switched off, so that none of them
        // runs yet. The session manager relies on that: its constructor throws when it is given a
        // part that is already on.
        device.SetActive(false);
        var session = device.AddComponent<ARSession>();
        _camera = device.AddComponent<ARCameraManager>();
        _faces = device.AddComponent<ARFaceManager>();
        (session.Enabled, _camera.Enabled, _faces.Enabled) = (false, false, false);
        device.SetActive(true);
        _session = new ArFaceSessionManager(session, _camera, _faces);
        _faces.Source = _user;

        var character = new SceneObject("Character");
        _face = new SceneObject("Face").AddComponent<SkinnedMeshRenderer>();
        // One empty shape for each BlendShape value, named by the same map that the visualizer's
        // shapes go by. The shapes hold no vertices, because only their weights are read.
        _face.Mesh = new Mesh { BlendShapes = [.. Enum.GetValues<BlendShape>().Select(shape => NewShape(new FaceBlendShapeMap().GetBlendShapeName(shape)))] };
        _visualizer = character.AddOrGetBlendShapeVisualizer();
        _visualizer.Enabled = false;
        _visualizer.Init(_face);
        _visualizer.RequestPlayerCenterFaceStarted += () => _advice.Add("center");
        _visualizer.RequestPlayerCenterFaceFinished += () => _advice.Add("centered");
        _visualizer.RequestPlayerNeedsBetterLightingStarted += () => _advice.Add("dark");
        _visualizer.RequestPlayerNeedsBetterLightingFinished += () => _advice.Add("light");
    }

    public void Dispose()
    {
        // The world goes first, so that errors logged while it shuts down count too. A test can
        // therefore fail here although its own assertions held.
        _world.Dispose();
        Assert.DoesNotContain(_world.Logged, entry => entry.Kind is LogKind.Error or LogKind.Exception);
    }

    [Fact]
    public void The_character_opens_its_mouth_and_closes_its_eyes_with_the_user()
    {
        StartMirroring();
        _world.Step(130);
        // After 130 steps at rest the jaw is almost shut, but the blink is not zero: open eyes
        // already measure between 10 and 30.
        Assert.InRange(WeightOf("jawOpen"), 0, 5);
        Assert.InRange(WeightOf("eyeBlinkLeft"), 10, 30);

        _user.JawDrop = 0.0254f;
        _world.Step(10);
        Assert.InRange(WeightOf("jawOpen"), 85, 100);

        _user.JawDrop = 0;
        // The jaw gets the same 130 steps to settle again, so that the last assertion shows that
        // lowered lids do not open the mouth.
        _world.Step(130);
        _user.LidDrop = 0.0006f;
        _world.Step(10);
        Assert.Equal(100, WeightOf("eyeBlinkRight"));
        Assert.InRange(WeightOf("jawOpen"), 0, 5);
    }

    [Fact]
    public void Eyes_that_looked_aside_look_ahead_while_the_user_is_mirrored()
    {
        _face.SceneObject.AddComponent<LivelyFace>();
        _face.SetBlendShapeWeight("blendShape1.eyeLookDownLeft", 60);
        // Init runs a second time, now that the face has a LivelyFace and eyes that look down with
        // a weight of 60. Mirroring must bring that weight to zero, though the user's face never
        // asked for it.
        _visualizer.Init(_face);

        StartMirroring();
        _world.Step(5);

        Assert.Equal(0, WeightOf("eyeLookDownLeft"));
    }

    [Fact]
    public void A_face_that_is_lost_keeps_its_expression_and_comes_back()
    {
        StartMirroring();
        _user.JawDrop = 0.0254f;
        _world.Step(30);
        var last = WeightOf("jawOpen");

        _user.IsSeen = false;
        // The jaw closes at the moment the face is lost. If the script still came through, the
        // weight would fall, so the exact equality after 30 steps proves that the expression is
        // held.
        _user.JawDrop = 0;
        _world.Step(30);
        Assert.Equal(last, WeightOf("jawOpen"));

        _user.IsSeen = true;
        _world.Step(5);
        Assert.InRange(WeightOf("jawOpen"), 0, 10);
    }

    [Fact]
    public void Whoever_looks_away_is_asked_to_come_back_and_all_advice_ends_with_the_mirroring()
    {
        StartMirroring();
        _world.Step(5);
        // A yaw of 0.5 radians, about 29 degrees, counts as looking away.
        _user.Turn = Quaternion.CreateFromYawPitchRoll(0.5f, 0, 0);
        _world.Step(5);
        Assert.Equal(100, WeightOf("eyeBlinkLeft"));
        // The first five steps, with the face straight ahead, gave "centered"; only the turn gave
        // "center".
        Assert.Equal(["centered", "center"], _advice);

        _visualizer.Enabled = false;

        // Switching off ends both kinds of advice at once, without a step. "light" comes although
        // "dark" was never given, so listeners must bear an ending without a beginning.
        Assert.Equal(["centered", "center", "centered", "light"], _advice);
        // The blink that stood at 100 is cleared, and the eyes are left half wide.
        Assert.Equal((0f, 50f), (WeightOf("eyeBlinkLeft"), WeightOf("eyeWideLeft")));
    }

    [Fact]
    public void Nobody_is_asked_for_light_before_a_camera_that_was_pulled_out()
    {
        var camera = new DarkCamera();
        World.Current.Set(new MediaDevices([camera]));
        StartMirroring();
        // The number of steps is not fixed, because the pictures come at the camera's own pace.
        _world.StepUntil(() => _advice.Contains("dark"));

        camera.IsPulledOut = true;

        _world.StepUntil(() => _advice.Contains("light"));
    }

    /// <summary>
    /// A brightness of 0.4 is the first that is enough, 0.39 is still too dark, and a picture
    /// without an estimate says nothing. The advice is repeated with each picture, so two pictures
    /// give two entries.
    /// </summary>
    [Theory]
    [InlineData(0.39f, "dark")]
    [InlineData(0.4f, "light")]
    [InlineData(null, null)]
    public void Each_picture_tells_whether_there_is_enough_light(float? brightness, string? advice)
    {
        StartMirroring();
        _visualizer.SetArFace(null);

        for (var i = 0; i < 2; i++) _camera.Report(new ARCameraFrame(new Texture(1, 1), new ARLightEstimate(brightness)));
        Assert.Equal(advice is null ? [] : [advice, advice], _advice);

        _visualizer.SceneObject.Destroy();
        _world.Step();
        // Cleared only after the step, since the end of the mirroring gives advice of its own.
        // What is added later could only come from a subscription that outlived the visualizer.
        _advice.Clear();
        _camera.Report(new ARCameraFrame(new Texture(1, 1), new ARLightEstimate(brightness)));
        Assert.Empty(_advice);
    }

    [Fact]
    public void Tracking_is_on_while_all_its_parts_are()
    {
        // Six moves give three events: the first switching on, the one after the face manager was
        // turned off, and the last switching off. The repeated switching on gives none.
        List<bool> switches = [];
        _session.StateSwitched += switches.Add;

        _session.SetARActive(true);
        _session.SetARActive(true);
        _faces.Enabled = false;
        Assert.False(_session.IsActive);
        _session.SetARActive(false);
        // With one part off the session already counts as inactive, so switching it off did
        // nothing and the camera is still on.
        Assert.True(_camera.Enabled);
        _session.SetARActive(true);
        _session.SetARActive(false);

        Assert.Equal([true, true, false], switches);
        _camera.Enabled = true;
        Assert.Throws<InvalidOperationException>(() => new ArFaceSessionManager(_camera.GetComponent<ARSession>()!, _camera, _faces));
    }

    [Fact]
    public void Recorded_faces_stay_within_what_was_measured_of_real_ones()
    {
        var (closed, open) = (new ARCoreFaceVertDataEyesClosed(), new ARCoreFaceVertDataEyesOpen());
        Assert.Equal((449, 376), (closed.getDataLength(), open.getDataLength()));
        Assert.Equal(new Vector3(0.03047f, 0.03650f, -0.04056f), closed.GetVertsCurrentFrame(0)[386]);
        Assert.Equal(0.99244f, closed.GetCenterTransformZAxisCosineCurrentFrame(0));

        // Bounds for each of the 449 closed-eye frames; the centre transform must also keep unit
        // length to within 0.0001.
        for (var frame = 0; frame < 449; frame++)
        {
            var face = closed.GetVertsCurrentFrame(frame);
            Assert.InRange(face[386].Y, 0.0311f, 0.0393f);
            Assert.InRange(face[159].Y, 0.0309f, 0.0404f);
            Assert.InRange(face[175].Y, -0.1029f, -0.0880f);
            Assert.InRange(face[14].Y, -0.0536f, -0.0416f);
            Assert.InRange(Vector3.Distance(face[386], face[374]), 0.0060f, 0.0113f);
            Assert.InRange(Vector3.Distance(face[13], face[14]), 0.0005f, 0.0095f);
            Assert.Equal(1, closed.GetCenterTransform(frame).Length(), 1e-4f);
            Assert.InRange(closed.GetCenterTransform(frame).Z, 0.9455f, 0.9997f);
        }

        // An index of -1 gives the last frame, 448, but an index past the end throws. Reading by
        // index leaves the current frame at 0.
        Assert.Equal(closed.GetVertsCurrentFrame(448), closed.GetVertsCurrentFrame(-1));
        Assert.Equal(0, closed.GetCurrentFrameIndex());
        Assert.Throws<IndexOutOfRangeException>(() => open.GetVertsCurrentFrame(376));
    }

    [Fact]
    public void Without_a_camera_a_face_moves_by_chance_or_as_recorded()
    {
        var provider = new EditorBlendShapeVisualizer.TrackedFaceBlendShapersProvider();
        for (var frame = 0; frame < 50; frame++)
        {
            // Copied before the next call, so that the comparison holds even if the provider
            // reuses its collection.
            var before = provider.CurrentFrameFaceBlendShapes.ToArray();
            Assert.All(provider.GetFaceBlendShapes().Zip(before), shape =>
            {
                Assert.InRange(shape.First, 0, 100);
                // A weight moves by at most 10 from one frame to the next; the 0.001 allows for
                // rounding.
                Assert.InRange(MathF.Abs(shape.First - shape.Second), 0, 10.001f);
            });
        }

        provider.UseDataFile = true;
        provider.GetFaceBlendShapes();
        Assert.Equal(2, provider.GetDataFrame());
        Assert.Equal(0, provider.CurrentFrameFaceBlendShapes[NonDepthBlendShapeConstants.JAW_LEFT]);
        // A frame past the end is brought back to 448 when the shapes are next read, whereas a
        // negative one reads as 0 immediately.
        provider.Frame = 1000;
        provider.GetFaceBlendShapes();
        Assert.Equal((448, 448), (provider.Frame, provider.GetDataFrame()));
        provider.Frame = -3;
        Assert.Equal(0, provider.Frame);
    }

    [Fact]
    public void The_mesh_debugger_follows_a_head_that_moves_far_enough()
    {
        var (holder, head, marker) = (new SceneObject("Debugger"), new SceneObject("Head"), new SceneObject("Marker"));
        // Kept inactive until the fields below are set, since the debugger needs them once it is
        // toggled on. The toggle returns the new state: true here, false at the end.
        holder.SetActive(false);
        var debugger = holder.AddComponent<ARCoreMeshDebugger>();
        (debugger.filter, debugger.vertexMarkerTemplate, debugger.followName) = (holder.AddComponent<MeshRenderer>(), marker, "Head");
        Assert.True(debugger.ToggleMeshDebugger());
        _world.Step();

        var mesh = debugger.filter.Mesh!;
        // 2694 indices make 898 triangles over 468 vertices.
        Assert.Equal((468, 2694), (mesh.Positions.Length, mesh.Parts[0].Length));
        Assert.Equal([173, 155, 133], mesh.Parts[0][..3]);
        Assert.Equal(new Vector3(-0.001183f, -0.000475f, 0.074776f), holder.Transform.Children[4].LocalPosition);

        // A move of 0.1 is too small to follow, while a move of 1 is followed. Of the head's
        // rotation only the turn of 90 degrees is taken over; the tilt of 30 is dropped.
        head.Transform.Position = new Vector3(0.1f, 0, 0);
        _world.Step();
        Assert.Equal(Vector3.Zero, holder.Transform.Position);
        (head.Transform.Position, head.Transform.LocalEulerAngles) = (new Vector3(1, 0, 0), new Vector3(30, 90, 0));
        _world.Step();
        Assert.Equal(Vector3.UnitX, holder.Transform.Position);
        Assert.Equal(90, holder.Transform.LocalEulerAngles.Y, 0.01f);
        Assert.Equal(0, holder.Transform.LocalEulerAngles.X, 0.01f);
        Assert.False(debugger.ToggleMeshDebugger());
    }

    private static MeshBlendShape NewShape(string name) => new(name, [], [], [], []);

    private void StartMirroring()
    {
        _session.SetARActive(true);
        _visualizer.Enabled = true;
    }

    private float WeightOf(string shape) => _face.GetBlendShapeWeight(_face.Mesh!.FindBlendShape("blendShape1." + shape));

    private sealed class DarkCamera() : CameraDevice("Dark", "dark")
    {
        /// <summary>
        /// Volatile, because the test sets it while another thread may be reading the camera.
        /// </summary>
        public volatile bool IsPulledOut;

        public override bool IsGone => IsPulledOut;

        public override bool Start() => !IsPulledOut;

        public override CameraReading Read(CameraPicture picture)
        {
            picture.Resize(64, 48);
            // Keeps a loop that reads pictures from spinning without a pause.
            Thread.Sleep(1);
            return CameraReading.Picture;
        }

        public override void Stop()
        {
        }
    }
}
