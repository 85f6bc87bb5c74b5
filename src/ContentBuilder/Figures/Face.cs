using System.Numerics;
using ContentBuilder.Shapes;
using Engine;

namespace ContentBuilder.Figures;

/// <summary>
/// Knows how a face moves. It is modelled with open mouth and eyes, where upper and lower lips lie apart and can be told from
/// each other; the face at rest is the modelled one with its mouth closed.
/// </summary>
public sealed class Face
{
    /// <summary>How high each lip is.</summary>
    private const float LIPS = 0.0085f;

    /// <summary>How far above and below the lips the skin still follows the corners of the mouth.</summary>
    private const float CORNERS = 0.016f;

    private readonly List<Shape> _shapes = [];
    private readonly Dictionary<(string Shape, bool IsLeft), (float Upper, float Lower)> _lids = [];
    private readonly Vector3 _mouth, _hinge;
    private readonly Vector2 _opening;
    private readonly float _smile;

    public Face(Table table, Form head)
    {
        foreach (var row in table.Rows)
        {
            switch (row.Word())
            {
                case "eye":
                    (RightEye, LeftEye) = (new Eye(row.Again(1), head, false), new Eye(row.Again(1), head, true));
                    break;
                case "mouth":
                    var place = new Vector2(row.Number(), row.Number());
                    _opening = new Vector2(row.Number(), row.Number());
                    _smile = row.Number();
                    _mouth = Surface.Find(head, place.X, place.Y);
                    break;
                case "hinge":
                    _hinge = row.Vector();
                    break;
                case "shape":
                    AddShape(row);
                    break;
                case var word:
                    throw row.Wrong($"a face has no '{word}'");
            }
        }
    }

    public Eye LeftEye { get; } = null!;

    public Eye RightEye { get; } = null!;

    public Vector3 Mouth => _mouth;

    public IEnumerable<string> ShapeNames => _shapes.Select(shape => shape.Name).Concat(_lids.Keys.Select(lid => lid.Shape)).Distinct();

    public void CutInto(Form head)
    {
        LeftEye.CutInto(head);
        RightEye.CutInto(head);
        head.Apply(Change.Add, new Ball(_mouth - new Vector3(0, 0, 0.010f), new Vector3(_opening.X * 1.08f, _opening.Y + LIPS, 0.0135f),
            Quaternion.Identity) { Softness = 0.016f });
        // Wide inside, so that teeth and tongue have room.
        head.Apply(Change.Cut, new Ball(_mouth, new Vector3(_opening, 0.03f), Quaternion.Identity) { Softness = 0.006f });
        head.Apply(Change.Cut, new Ball(_mouth - new Vector3(0, 0, 0.034f), new Vector3(_opening.X * 1.05f, _opening.Y * 1.5f, 0.026f),
            Quaternion.Identity) { Softness = 0.006f });
    }

    /// <summary>Where a modelled point lies while one shape is on, or none.</summary>
    /// <param name="hasLids">False for what lies on the skin above the eyes and does not slide with it.</param>
    public Vector3 Place(Vector3 modelled, string name = "", float amount = 0, bool hasLids = true)
    {
        var side = SideOf(modelled);
        var point = CloseMouth(modelled, side);
        foreach (var shape in _shapes)
        {
            if (shape.Name == name) point = shape.Move(point, modelled, side, amount);
        }

        if (!hasLids || modelled.Y < RightEye.Center.Y - 0.1f) return point;

        var eye = modelled.X < 0 ? LeftEye : RightEye;
        var (upper, lower) = _lids.GetValueOrDefault((name, eye.IsLeft));
        return eye.MoveLids(point, upper * amount, lower * amount);
    }

    /// <summary>How far the lids have slid while one shape is on: 0 is open, 1 closed.</summary>
    public (float Upper, float Lower) LidsOf(Eye eye, string name, float amount)
    {
        var (upper, lower) = _lids.GetValueOrDefault((name, eye.IsLeft));
        return (upper * amount, lower * amount);
    }

    /// <summary>1 for all that goes with the upper lip, −1 for the lower.</summary>
    private float SideOf(Vector3 modelled)
    {
        // Beyond the corners the two lips run into each other.
        var beyond = MathF.Max(MathF.Abs(modelled.X) / _opening.X - 0.85f, 0);
        return Math.Clamp((modelled.Y - _mouth.Y) / (0.003f + 0.035f * beyond), -1, 1);
    }

    private float GapAt(float x) => _opening.Y * MathF.Sqrt(MathF.Max(1 - x * x / (_opening.X * _opening.X), 0));

    private Vector3 CloseMouth(Vector3 modelled, float side)
    {
        var away = modelled - _mouth;
        if (MathF.Abs(away.X) > _opening.X * 2.2f || MathF.Abs(away.Y) > 0.07f || away.Z < -0.09f) return modelled;

        var gap = GapAt(away.X);
        var outside = MathF.Abs(away.Y) - gap;
        var share = outside <= 0 ? 1 : Smoothing.SmoothStep(1 - outside / 0.04f);
        // The line of the lips bends up towards its ends.
        var bend = _smile * (away.X * away.X / (_opening.X * _opening.X) - 0.35f) * Gauss(away with { Z = 0 }, _opening.X * 0.95f);
        return modelled with { Y = modelled.Y - side * gap * share * 0.985f + bend };
    }

    private void AddShape(Row row)
    {
        var name = row.Word();
        var kind = row.Word();
        Func<Vector3, Vector3, float, float, Vector3> move;
        switch (kind)
        {
            case "lids":
                _lids[(name, name.EndsWith("Left", StringComparison.Ordinal))] = (row.Number(), row.Number());
                return;
            case "jaw":
                var (angle, forward, aside) = (float.DegreesToRadians(row.Number()), row.Number(), row.Number());
                move = (point, modelled, side, amount) =>
                    MoveJaw(point, modelled, side, angle * amount, new Vector3(aside, 0, forward) * amount);
                break;
            case "at":
                var (center, way, size) = (row.Vector(), row.Vector(), row.Number());
                var wantedSide = row.Has("upper") ? 1 : row.Has("lower") ? -1 : 0;
                if (row.Has("lips")) center = new Vector3(center.X, _mouth.Y + center.Y, _mouth.Z + center.Z);
                move = (point, modelled, side, amount) =>
                {
                    var share = wantedSide == 0 ? 1 : Math.Clamp(0.5f + side * wantedSide * 0.5f, 0, 1);
                    return point + way * (amount * Gauss(modelled - center, size) * share);
                };
                break;
            default:
                throw row.Wrong($"a shape cannot be '{kind}'");
        }

        _shapes.Add(new Shape(name, move));
    }

    private Vector3 MoveJaw(Vector3 point, Vector3 modelled, float side, float angle, Vector3 shift)
    {
        var below = (_mouth.Y - modelled.Y) / 0.05f;
        var share = 0.5f - RoundAtCorners(modelled, side) / 2;
        // Cheeks follow only in part, the neck not at all.
        share *= Smoothing.SmoothStep((modelled.Z + 0.02f) / 0.1f) * Smoothing.SmoothStep((modelled.Y - _mouth.Y + 0.078f) / 0.04f);
        share *= Smoothing.SmoothStep(1.25f - MathF.Abs(modelled.X) / 0.11f);
        if (share <= 0 || below < -1) return point;

        var away = point - _hinge;
        var (sine, cosine) = MathF.SinCos(angle * share);
        return _hinge + new Vector3(away.X, away.Y * cosine - away.Z * sine, away.Y * sine + away.Z * cosine) + shift * share;
    }

    /// <summary>The corners of the mouth go half as far as the jaw, or an open mouth would be a box.</summary>
    private float RoundAtCorners(Vector3 modelled, float side)
    {
        var across = MathF.Min(MathF.Abs(modelled.X) / _opening.X, 1);
        var closeness = Gauss(new Vector3(0, modelled.Y - _mouth.Y, 0), CORNERS);
        return side * float.Lerp(1, MathF.Sqrt(1 - across * across), closeness);
    }

    private static float Gauss(Vector3 away, float size) => MathF.Exp(-away.LengthSquared() / (2 * size * size));

    private sealed record Shape(string Name, Func<Vector3, Vector3, float, float, Vector3> Move);
}
