/*
 * Runs a film of a face through the face tracker and the blend shape calculator, and judges the
 * weights that come out. The constructor measures all 240 pictures in order and keeps one array of
 * weights for each; the test then splits them into the talking half and the turning half.
 */
using System.Numerics;
using Engine;
using Engine.FaceTracking;
using Modules.FaceAndVoice.Face.Tracking;
using static Modules.FaceAndVoice.Face.Tracking.NonDepthBlendShapeConstants;

namespace Kavomi.Tests.Avatars.Face;

/// <summary>What is measured of a filmed face: it opens its mouth three times, then it turns and leans.</summary>
public sealed class PortraitTests : IDisposable
{
    private const int FRAME_RATE = 30;
    /// <summary>
    /// Four seconds at 30 pictures each: the mouth opens in pictures 0 to 119, and the head moves
    /// from 120 to 239.
    /// </summary>
    private const int TALKS_UNTIL = 4 * FRAME_RATE;

    private readonly AppWorld _world = new();
    private readonly float[][] _expressions;

    public PortraitTests()
    {
        var film = new FilmCamera(Path.Combine(WorldSettings.FindContent(), "../tests/faces/talking-portrait.mp4"), World.Current.Clock);
        using var tracker = new FaceTracker(RestingFace.Folder);
        var (calculator, picture, face) = (new ARCoreBlendShapeCoefficients(), new CameraPicture(), new TrackedFace());
        Assert.True(film.Start());
        // The spread runs the query here and now, so every picture is read before the film stops.
        _expressions = [.. Enumerable.Range(0, 2 * TALKS_UNTIL).Select(_ => MeasureNext())];
        film.Stop();

        float[] MeasureNext()
        {
            Assert.Equal(CameraReading.Picture, film.Read(picture));
            Assert.True(tracker.Track(picture, face));
            var forward = Vector3.Transform(Vector3.UnitZ, face.Rotation);
            float[] measured = [.. calculator.CalculateBlendShapeCoefficients(face.Vertices, forward, face.Position, default, default)];
            // The film was given the world's clock, so the world moves on by a step for each
            // picture.
            _world.Step();
            return measured;
        }
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Only_an_opened_mouth_moves_the_expression()
    {
        var (talking, turning) = (_expressions[..TALKS_UNTIL], _expressions[TALKS_UNTIL..]);

        // Counts only the crossings from below 25 to 25 or more: weights of 10, 30, 40, 10 are one
        // opening, however long the mouth stays open.
        var openings = talking.Zip(talking.Skip(1)).Count(pair => pair.First[JAW_OPEN] < 25 && pair.Second[JAW_OPEN] >= 25);
        Assert.Equal(3, openings);
        // A turned or leaning head must not pass for an expression, so each weight has a ceiling
        // here.
        Assert.All(turning, shapes =>
        {
            Assert.InRange(shapes[JAW_OPEN], 0, 15);
            Assert.InRange(shapes[MOUTH_SMILE_LEFT], 0, 25);
            Assert.InRange(shapes[MOUTH_SMILE_RIGHT], 0, 25);
            Assert.InRange(shapes[MOUTH_PUCKER], 0, 25);
            Assert.InRange(shapes[BROW_UP], 0, 30);
            Assert.InRange(shapes[BROW_DOWN], 0, 30);
            Assert.InRange(shapes[EYE_BLINK_LEFT], 0, 45);
        });
    }
}
