/*
 * Tests the stages of face tracking one by one: finding and following a face in pictures, fitting
 * a head pose, normalizing vertices and interpolating between pictures. The tracker test takes a
 * real portrait from a film and composes it into double-width pictures, so that faces can appear
 * and vanish on either side. The other tests work on computed vertices, two of them beginning with
 * the resting face read from the content folder. Tracker, normalizer and interpolator keep state
 * between calls, so the order of the calls within a test matters.
 */
using System.Numerics;
using Engine.FaceTracking;

namespace Engine.Tests.FaceTracking;

public sealed class FaceTrackerTests
{
    private const int SIDE_BY_SIDE = 2;

    private static readonly string CONTENT = WorldSettings.FindContent();

    [Fact]
    public void The_face_that_was_there_first_is_followed_until_it_goes()
    {
        using var tracker = new FaceTracker(Path.Combine(CONTENT, "face"));
        var (portrait, face) = (ReadPortrait(), new TrackedFace());

        // With no halves given the picture is all black, so there is nothing to find.
        Assert.False(tracker.Track(Compose(portrait), face));
        Assert.True(tracker.Track(Compose(portrait, 0), face));
        Assert.InRange(face.Position.X, -0.5f, -0.1f);
        Assert.InRange(face.Position.Z, 0.3f, 0.7f);
        // The z component stays above 0.98, the cosine of about 11 degrees, so the head must face
        // almost straight ahead.
        Assert.True(Vector3.Transform(Vector3.UnitZ, face.Rotation).Z > 0.98f);
        Assert.Equal(TrackingState.Full, face.State);

        // The second face on the right must not draw the tracker away from the one it already
        // follows.
        for (var i = 0; i < 5; i++) Assert.True(tracker.Track(Compose(portrait, 0, 1), face) && face.Position.X < 0);
        // The followed face is gone and the other one must be found within this single call; the
        // position then changes its sign.
        Assert.True(tracker.Track(Compose(portrait, 1), face));
        Assert.InRange(face.Position.X, 0.1f, 0.5f);
        Assert.False(tracker.Track(Compose(portrait), face));
    }

    [Fact]
    public void A_turned_head_is_told_by_its_pose()
    {
        var face = RestingFace.Read(Path.Combine(CONTENT, "face")).Vertices;
        var turn = Quaternion.CreateFromYawPitchRoll(0.4f, -0.2f, 0.3f);
        // Builds the observation from a known answer: turn, then scale by 900, then shift. Fit has
        // to recover these, and ToHead has to undo them.
        var seen = face.Select(point => Vector3.Transform(point, turn) * 900 + new Vector3(320, -240, 5)).ToArray();

        var pose = HeadPose.Fit(face, seen);

        Assert.Equal(900, pose.Scale, 0.5f);
        // A quaternion and its negative mean the same rotation, so the sign of the dot product is
        // ignored.
        Assert.True(MathF.Abs(Quaternion.Dot(turn, Quaternion.CreateFromRotationMatrix(pose.Rotation))) > 0.99999f);
        Assert.All(face.Zip(seen), point => Assert.True(Vector3.Distance(point.First, pose.ToHead(point.Second)) < 1e-5f));
    }

    [Fact]
    public void Wrong_numbers_are_forgotten_with_the_face_that_had_them()
    {
        var rest = RestingFace.Read(Path.Combine(CONTENT, "face")).Vertices;
        var normalizer = new FaceNormalizer(rest);
        normalizer.Normalize([.. rest.Select(_ => new Vector3(float.NaN))], Vector3.UnitZ);

        // The NaN vertices may have entered the state kept for the face; Forget must drop it, or
        // the next face would inherit them.
        normalizer.Forget();
        Vector3[] face = [.. rest];
        normalizer.Normalize(face, Vector3.UnitZ);

        // NaN and infinity carry through a sum, so one check covers all three coordinates.
        Assert.All(face, point => Assert.True(float.IsFinite(point.X + point.Y + point.Z)));
    }

    /// <summary>
    /// The numbers are the frames between pictures, repeated in a circle: 1, 2, 3 gives pictures at
    /// frames 0, 1, 3, 6, 7, 9 and so on.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(1, 2, 3)]
    [InlineData(2, 1, 2)]
    public void Each_frame_shows_another_mesh_however_pictures_come(params int[] framesBetween)
    {
        var (faces, seen, shown, next, count) = (new FaceInterpolator(), new TrackedFace(), new TrackedFace(), 0, 0);
        var last = float.MinValue;
        for (var frame = 0; frame < 120; frame++)
        {
            if (frame == next)
            {
                seen.Vertices[0].Y = frame;
                faces.Add(seen, frame / 30.0);
                next += framesBetween[count++ % framesBetween.Length];
            }

            Assert.True(faces.TryRead(shown, frame / 30.0));
            // Y equals the frame number, so even motion would advance by 1 per frame. Above 0.3
            // means no mesh is shown twice, below 2 that none leaps. The first 30 frames are left
            // for settling.
            if (frame > 30) Assert.InRange(shown.Vertices[0].Y - last, 0.3f, 2f);
            last = shown.Vertices[0].Y;
        }

        faces.Clear();
        Assert.False(faces.TryRead(shown, 5));
    }

    private static CameraPicture ReadPortrait()
    {
        using var world = new TestWorld();
        var camera = new FilmCamera(Path.Combine(CONTENT, "../tests/faces/talking-portrait.mp4"), world.World.Clock);
        var picture = new CameraPicture();
        Assert.True(camera.Start());
        Assert.Equal(CameraReading.Picture, camera.Read(picture));
        camera.Stop();
        return picture;
    }

    /// <summary>Puts the portrait into the given halves of a black picture.</summary>
    private static CameraPicture Compose(CameraPicture portrait, params int[] halves)
    {
        var picture = new CameraPicture();
        picture.Resize(portrait.Width * SIDE_BY_SIDE, portrait.Height);
        var row = portrait.Width * 4;
        foreach (var half in halves)
        {
            // Rows are copied in bytes, 4 per pixel. Each target row is two portrait rows long, so
            // row y = 1 in half 1 begins at (1 * 2 + 1) = 3 portrait rows.
            for (var y = 0; y < portrait.Height; y++)
                portrait.Pixels.AsSpan(y * row, row).CopyTo(picture.Pixels.AsSpan((y * SIDE_BY_SIDE + half) * row));
        }

        return picture;
    }
}
