/*
 * Drives an ARCameraManager and its session with a fake camera, and an ARFaceManager with a fake
 * face source, inside a stepped TestWorld. The constructor begins with no devices and collects the
 * light estimate of each received frame; a test that needs a camera sets new MediaDevices
 * afterwards. StepUntil then advances the world until the camera or the collected frames reach the
 * wanted state. The fakes are steered through their properties and fields while the world runs, so
 * the order of changes and waits is what each test examines.
 */
using System.Numerics;

namespace Engine.Tests.FaceTracking;

/// <summary>What becomes of cameras that fail, in a world without the tracker's networks.</summary>
public sealed class CameraTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly ARSession _session;
    private readonly ARCameraManager _manager;
    private readonly List<ARLightEstimate> _frames = [];

    public CameraTests()
    {
        _world.World.Set(new MediaDevices([]));
        _manager = new SceneObject("AR camera").AddComponent<ARCameraManager>();
        // The session is not added here; it is found on the object once the manager has been
        // added.
        _session = _manager.GetComponent<ARSession>()!;
        _manager.FrameReceived += frame => _frames.Add(frame.Light);
    }

    /// <summary>
    /// Counts every entry that is not a plain log, so errors are included. It is evaluated anew at
    /// each use.
    /// </summary>
    private IEnumerable<string> Warnings => _world.Logged.Where(entry => entry.Kind != LogKind.Log).Select(entry => entry.Text);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Without_a_camera_nothing_happens()
    {
        _world.Step(200);

        Assert.Empty(_frames);
        Assert.Empty(Warnings);
    }

    /// <summary>
    /// Brightness is not the plain share of the shade: 20 / 255 is 0.08, yet 0.2 to 0.35 is
    /// expected, and 85 / 255 is 0.33 where 0.5 to 0.65 is. Black and white stay at the ends.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0.01f)]
    [InlineData(20, 0.2f, 0.35f)]
    [InlineData(85, 0.5f, 0.65f)]
    [InlineData(255, 0.99f, 1)]
    public void Pictures_tell_how_bright_it_is(byte shade, float least, float most)
    {
        _world.World.Set(new MediaDevices([new GreyCamera { Shade = shade }]));

        StepUntil(() => _frames.Count > 3);

        Assert.All(_frames, light => Assert.InRange(light.AverageBrightness!.Value, least, most));
        // Several frames arrive, but the missing networks are reported only once, and the light
        // estimate works without them.
        Assert.Single(Warnings, text => text.StartsWith("Faces cannot be tracked"));
    }

    [Fact]
    public void The_camera_runs_only_while_it_is_needed()
    {
        var camera = new GreyCamera();
        _world.World.Set(new MediaDevices([camera]));
        StepUntil(() => _frames.Count > 0);

        // Three separate switches are tried: the session, the focus and the manager. The first two
        // are turned back on and must start the camera again, so that the next one has a running
        // camera to stop.
        _session.Enabled = false;
        StepUntil(() => !camera.IsRunning);

        _session.Enabled = true;
        StepUntil(() => camera.IsRunning);
        _world.World.SetFocus(false);
        StepUntil(() => !camera.IsRunning);

        _world.World.SetFocus(true);
        StepUntil(() => camera.IsRunning);
        _manager.Enabled = false;
        StepUntil(() => !camera.IsRunning);
    }

    /// <summary>
    /// The two cases are the two ways a lost camera shows itself: Read returns Lost, or pictures
    /// keep coming in black while IsGone turns true.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_camera_that_is_taken_or_pulled_out_is_tried_again_now_and_then(bool goesOnInBlack)
    {
        var camera = new GreyCamera { IsTaken = true, GoesOnInBlack = goesOnInBlack };
        _world.World.Set(new MediaDevices([camera]));
        StepUntil(() => camera.Tries == 3);
        Assert.Empty(_frames);
        // Three failed starts leave one warning, so repeated tries do not flood the log.
        Assert.Single(Warnings);

        camera.IsTaken = false;
        StepUntil(() => _frames.Count > 0);
        camera.IsPulledOut = true;
        StepUntil(() => !camera.IsRunning);
        // The shade is 100 here, so a brightness of 0 could only come from the black pictures
        // after the camera was pulled out.
        Assert.DoesNotContain(_frames, light => light.AverageBrightness == 0);
        // Without clearing, the earlier frames would satisfy the next wait at once and prove
        // nothing about the restart.
        _frames.Clear();
        camera.IsPulledOut = false;
        StepUntil(() => _frames.Count > 0);
    }

    [Fact]
    public void A_face_is_updated_in_every_frame_and_leaves_no_trace_when_it_goes()
    {
        var faces = _manager.SceneObject.AddComponent<ARFaceManager>();
        var source = new NodingFace();
        List<(int Added, int Updated, int Removed)> changes = [];
        ARFace? face = null;
        faces.Source = source;
        faces.FacesChanged += change =>
        {
            changes.Add((change.Added.Count, change.Updated.Count, change.Removed.Count));
            // The right side is evaluated only while face is null, so the removal, whose Updated
            // list is empty, does not index into it.
            face ??= change.Updated[0];
        };

        _world.Step(2);
        // A new face counts as added and updated in the same change, and afterwards as updated
        // only.
        Assert.Equal([(1, 1, 0), (0, 1, 0)], changes);
        Assert.Equal((468, new Vector3(0, 0, 1)), (face!.Vertices.Length, face.Transform.Position));

        face.DestroyOnRemoval = false;
        source.IsSeen = false;
        _world.Step(2);
        Assert.Equal((0, 0, 1), changes[^1]);
        // Two steps passed without a face but only one change came: the removal is told once, and
        // then there is silence.
        Assert.Equal(3, changes.Count);
        Assert.True(face.Vertices.IsEmpty);

        source.IsSeen = true;
        _world.Step();
        // The same ARFace object is filled again, because it was not destroyed when the face went.
        Assert.Equal(468, face.Vertices.Length);
        face.DestroyOnRemoval = true;
        source.IsSeen = false;
        _world.Step();
        Assert.True(face.IsDestroyed);
    }

    private void StepUntil(Func<bool> isDone) => _world.StepUntil(isDone);

    private sealed class NodingFace : IFaceSource
    {
        public bool IsSeen { get; set; } = true;

        /// <summary>
        /// State and position are written even when no face is seen; only the return value says
        /// whether there is one.
        /// </summary>
        public bool TryRead(TrackedFace face)
        {
            (face.State, face.Position) = (TrackingState.Full, Vector3.UnitZ);
            return IsSeen;
        }
    }

    private sealed class GreyCamera() : CameraDevice("Grey", "grey")
    {
        public byte Shade { get; init; } = 100;

        /// <summary>As SDL does when one is pulled out.</summary>
        public bool GoesOnInBlack { get; init; }

        public override bool IsGone => GoesOnInBlack && IsPulledOut;

        /// <summary>
        /// These fields are volatile so that a change is seen across threads, should the camera be
        /// read on another one than the test's.
        /// </summary>
        public volatile bool IsTaken;
        public volatile bool IsPulledOut;
        public volatile bool IsRunning;
        public volatile int Tries;

        public override bool Start()
        {
            // Failed starts count too, which is what the test of the taken camera waits for.
            Tries++;
            return IsRunning = !IsTaken && !IsPulledOut;
        }

        public override CameraReading Read(CameraPicture picture)
        {
            if (IsPulledOut && !GoesOnInBlack) return CameraReading.Lost;

            picture.Resize(64, 48);
            // The same value in every byte makes a grey picture, whatever the order of the
            // channels.
            Array.Fill(picture.Pixels, IsPulledOut ? (byte)0 : Shade);
            Thread.Sleep(1);
            return CameraReading.Picture;
        }

        public override void Stop() => IsRunning = false;
    }
}
