/*
 * Taps through the tabs of the stage panel and checks after each option that the characters are
 * still well placed and in the picture. Run first fills the fields that the other methods read, so
 * nothing here works before it. GoThrough walks round one tab by means of Step, which also notes
 * the kinds of assets loaded at that moment; at the end Run compares these with the kinds the
 * asset manager knows. For places, TryFormations measures the floor under each foot from the
 * triangles of the scene.
 */
using System.Numerics;
using Engine.Device;
using Engine.Rendering;
using Extensions;
using Kavomi.Stage;
using Modules.AssetsManaging;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelViewPort;
using Modules.VideoRecording;
using Ravura.Models.ClientServer.Assets;

namespace Kavomi.Walk;

/// <summary>Steps through all that the stage shows, moves its camera by hand, records a take and films a video.</summary>
internal sealed class StageWalk : Walk
{
    /// <summary>
    /// Height above the feet from which the floor is searched. A ceiling above it is ignored, but a
    /// table top between feet and head is found and fails the check.
    /// </summary>
    private const float HEAD_HEIGHT = 1.6f;
    private const long SITTING = 2;

    /// <summary>Metres that a foot may sink into a cloud or a cushion.</summary>
    private const float DEEPEST_STEP = 0.25f;

    /// <summary>
    /// Grows with each Step and is not cleared, so a kind counts even if its asset is unloaded by
    /// the next option.
    /// </summary>
    private readonly HashSet<DbModelType> _loadedKinds = [];
    /// <summary>
    /// Scene and position together make the key, so the same position in another scene is tried
    /// again.
    /// </summary>
    private readonly HashSet<(string Scene, Guid Position)> _layouts = [];
    private User _user = null!;
    private StagePanel _panel = null!;
    private StageSet _set = null!;
    private ICameraSystem _cameras = null!;

    protected override void Run() => Visit(user =>
    {
        (_user, _panel) = (user, user.WaitFor<StagePanel>(panel => panel is { Choice: not null, IsBusy: false }));
        (_set, _cameras) = (user.Get<StageSet>(), user.Get<ICameraSystem>());

        MoveByHand();
        GoThrough("Place", picturesOf: name => true, TryFormations);
        GoThrough("Cast", picturesOf: name => true);
        // The short watch lets a camera move get under way, so that the faces are checked during
        // the move and not just at its start.
        GoThrough("Camera", picturesOf: name => name is "Fisheye" or "Spin right", () => user.Watch(0.2));
        // GoThrough steps on before it takes a picture, so index 1 is the first option it sees
        // when a tab stands at 0.
        foreach (var tab in (string[])["Shake", "Effect", "Filter", "Caption", "Music"])
            GoThrough(tab, picturesOf: _ => _panel.Choice!.Index == 1);
        ShowOwnMedia();
        RecordAndFilm();

        // A machine without a microphone records no voice.
        var missing = user.Get<IAssetManager>().AssetTypes.Except([.. _loadedKinds, DbModelType.VoiceTrack]).ToArray();
        Expect(missing.Length == 0, $"that the stage also shows {string.Join(", ", missing)}");
    }, "stage");

    private void MoveByHand()
    {
        var middle = _user.Locate(Target.Of<LevelViewPort>());
        // Kept from before the scroll, since only a comparison shows that the camera came nearer.
        var radius = _cameras.GetValueOf(CameraAnimationProperty.OrbitRadius);

        _user.Drag(middle, middle + new Vector2(300, 0));
        _user.Finger.Scroll(middle, 2);
        _user.Watch(0.8);

        _user.TakePictureNow("by-hand");
        Expect(_cameras.GetValueOf(CameraAnimationProperty.AxisX) is > 15 and < 35, "that a drag circles the character");
        Expect(_cameras.GetValueOf(CameraAnimationProperty.OrbitRadius) < radius, "that the wheel, turned up, brings the camera nearer");
    }

    /// <summary>Once round, back to the first option.</summary>
    private void GoThrough(string tab, Func<string, bool> picturesOf, Action? check = null)
    {
        // Steps before it looks, so the starting option comes last: four options from index 0 are
        // seen as 1, 2, 3, 0. A tab needs at least two options, or Step waits for a change that
        // can't come. The check runs before the faces are tested, because it may move characters
        // or camera.
        _user.Tap(tab);
        Expect(_panel.Choice!.Title == tab, $"that the tab {tab} chooses its own options");
        do
        {
            var name = Step("Next");
            check?.Invoke();
            ExpectFaces(name);
            // Only letters and digits go into the file name: "Spin right" under "Camera" becomes
            // "Camera-Spinright".
            if (picturesOf(name)) _user.TakePictureNow($"{tab}-{string.Concat(name.Where(char.IsLetterOrDigit))}");
        }
        while (_panel.Choice.Index > 0);
    }

    /// <summary>The many sets of one layout count once.</summary>
    private void TryFormations()
    {
        var isSeat = _set.Position.MovementTypeId == SITTING;
        // Add returns false for a known layout. It is asked only for positions that are no seats,
        // so seats leave no entry.
        if (isSeat || !_layouts.Add((_set.Place!.SceneName, _set.Position.EngineGuid))) return;

        var formations = _user.Get<IMetadataProvider>()
            .CharacterSpawnPositionFormations.OrderByDescending(formation => formation.CharacterCount);
        // Formations for one character are tried everywhere, larger ones only where the position
        // allows them and belongs to no group. The falling order leaves the smallest formation on
        // the stage for the steps that follow.
        foreach (var formation in formations.Where(formation => formation.CharacterCount == 1 || HasRoomForMore(_set.Position)))
        {
            _set.ShowFormation(formation);
            _user.Step();
            ExpectRoom($"{_set.Place.SceneName}, {_set.Position.Name}, {formation.Name}");
            ExpectFaces(formation.Name);
        }

        static bool HasRoomForMore(CharacterSpawnPositionInfo position) =>
            position.SupportFormation && position.SpawnPositionGroupId is null;
    }

    private void ExpectFaces(string where)
    {
        foreach (var character in _set.Cast)
        {
            // In the viewport the picture spans 0 to 1 both ways, and Z is the distance in front
            // of the camera. A face at (0.5, 0.5, -2) would seem centred but is behind the camera,
            // so Z is tested too.
            var seen = _set.Place!.Camera.WorldToViewport(character.LookAtBoneSceneObject!.Transform.Position);
            Expect(seen is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }, $"every face in the picture at {where}");
        }
    }

    private string Step(string button)
    {
        // Taken before the tap, as the wait can only recognise the next option by an index that
        // differs from it.
        var index = _panel.Choice!.Index;
        _user.Tap(Target.Named(button));
        _user.WaitUntil(() => _panel.Choice.Index != index && !_panel.IsBusy, "the next option");
        _user.WaitFor(_panel.Choice.Current.Name);
        _user.Step();
        _loadedKinds.UnionWith(_user.Get<IAssetManager>().GetAllLoadedAssets().Select(asset => asset.AssetType));
        return _panel.Choice.Current.Name;
    }

    /// <summary>All stand apart on the floor, with nothing between it and their heads.</summary>
    private void ExpectRoom(string place)
    {
        var feet = _set.Cast.Select(character => character.SceneObject.Transform.Position).ToArray();
        // Each position also counts itself at distance 0, so exactly 1 means that nobody else is
        // within 0.6 m. Two characters 0.5 m apart both count 2 and fail.
        Expect(
            feet.All(one => feet.Count(other => Vector3.Distance(one, other) < 0.6f) == 1), $"that the characters stand apart in {place}");
        foreach (var foot in feet)
        {
            var ground = FindGround(foot + new Vector3(0, HEAD_HEIGHT, 0));
            // Positive means the floor is above the feet. A cushion 0.2 m up passes, a table at
            // 0.8 m fails, and so does a floor more than 5 cm below. Where no floor is found, the
            // value is negative infinity and fails as well.
            Expect(ground - foot.Y is > -0.05f and < DEEPEST_STEP, $"feet on the floor of {place}, which is {ground - foot.Y:F2} m higher at {foot}");
        }
    }

    /// <summary>The height of the first solid surface below a point; beams of light are none.</summary>
    private float FindGround(Vector3 from)
    {
        var highest = float.NegativeInfinity;
        foreach (var renderer in _set.Place!.Scene.Roots.SelectMany(root => root.GetComponentsInChildren<MeshRenderer>()))
        {
            // One material that isn't opaque is enough to leave out the whole renderer.
            var isSolid = renderer.SharedMaterials.All(material => material.Blending == Blending.Opaque);
            // The test of the bounds comes before the vertices are transformed, which spares that
            // work for meshes that lie elsewhere.
            if (!isSolid || renderer.Mesh is not { } mesh || !IsOver(renderer.Bounds, from)) continue;

            // Mesh positions are local to their object, while the point to test is in world space.
            var places = Array.ConvertAll(mesh.Positions, position => renderer.Transform.TransformPoint(position));
            foreach (var part in mesh.Parts)
            {
                // Three indices make a triangle; an incomplete rest is passed over, so 7 indices
                // give the triangles at 0 and 3.
                for (var i = 0; i + 2 < part.Length; i += 3)
                {
                    var height = HeightAt(from, places[part[i]], places[part[i + 1]], places[part[i + 2]]);
                    // Drops surfaces above the starting point and also misses, which HeightAt
                    // reports as positive infinity.
                    if (height <= from.Y) highest = MathF.Max(highest, height);
                }
            }
        }

        return highest;
    }

    /// <summary>
    /// Height is left out on purpose: the question is only whether a vertical line through the
    /// point can hit the box, edges included.
    /// </summary>
    private static bool IsOver(Bounds bounds, Vector3 point) =>
        point.X >= bounds.Min.X && point.X <= bounds.Max.X && point.Z >= bounds.Min.Z && point.Z <= bounds.Max.Z;

    /// <summary>Where a plumb line meets a triangle; infinite when it misses.</summary>
    private static float HeightAt(Vector3 line, Vector3 a, Vector3 b, Vector3 c)
    {
        // Twice the signed area of the triangle seen from above. It is near zero for upright
        // walls, which have no single height and would make the divisions below blow up.
        var area = (b.X - a.X) * (c.Z - a.Z) - (c.X - a.X) * (b.Z - a.Z);
        if (MathF.Abs(area) < 1e-9f) return float.PositiveInfinity;

        // Shares of b and c in the point; a has the rest. For a (0,0,0), b (1,1,0), c (0,0,1) and
        // a line at X 0.5, Z 0.25 they are 0.5 and 0.25, so the height is 0.5. A negative share or
        // a sum above 1 lies outside. Dividing by the signed area makes the winding irrelevant.
        var ofB = ((line.X - a.X) * (c.Z - a.Z) - (c.X - a.X) * (line.Z - a.Z)) / area;
        var ofC = ((b.X - a.X) * (line.Z - a.Z) - (line.X - a.X) * (b.Z - a.Z)) / area;
        return ofB < 0 || ofC < 0 || ofB + ofC > 1 ? float.PositiveInfinity : a.Y + ofB * (b.Y - a.Y) + ofC * (c.Y - a.Y);
    }

    private void ShowOwnMedia()
    {
        // The "Screen" options need a place that has a media player, so places are stepped through
        // until one does; the loop ends only if there is such a place.
        _user.Tap("Place");
        while (_set.Place!.MediaPlayer is null) Step("Next");
        GoThrough("Screen", picturesOf: _ => _panel.Choice!.Index is 1 or 2, () => _user.Watch(0.5));
    }

    private void RecordAndFilm()
    {
        // A circling camera is chosen before the take, so that the replay has a movement that can
        // be measured.
        _user.Tap("Camera");
        while (Step("Next") != "Circle right") continue;

        _user.Tap("Take");
        Step("Next");
        // Read once the replay has begun; the camera must be more than 0.2 m from here after the
        // watch.
        var start = _set.Place!.Camera.Transform.Position;
        _user.Watch(2.2);
        _user.TakePictureNow("replayed");
        Expect(Vector3.Distance(start, _set.Place.Camera.Transform.Position) > 0.2f, "that the recorded move is played back");

        Step("Next");
        var path = _user.Get<IVideoRecorder>().FilePath;
        // The duration is in milliseconds, with some room around 2000 for the first and last
        // frames.
        Expect(MediaFile.GetVideoProperties(path) is { Width: 720, Height: 1280, Duration: > 1900 and < 2200 }, "two seconds of video");
        _user.WaitUntil(() => MediaGallery.Current.FindAll(MediaKinds.Video).Any(), "the video in the gallery");
        File.Copy(path, Path.Combine(PicturesOf("stage"), "filmed.mp4"), overwrite: true);
        _user.TakePictureNow("after-filming");
    }
}
