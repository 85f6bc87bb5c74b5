using System.Numerics;
using ContentBuilder.Shapes;
using Engine;

namespace ContentBuilder.Moves;

/// <summary>
/// A movement as key poses on the beat: "hips 0 0 -.02 0 | 2 .03 -.04 0". After each beat stand the values; the movement
/// eases from key to key and from the last back to the first. With "mirror 4" the right side does four beats later what the left does;
/// after "every 2" a track's keys repeat every two beats. "face 0 mouthSmileLeft 80 jawOpen 20 | 4 jawOpen 5" is how the face goes along.
/// </summary>
public sealed class MoveTable
{
    private const string FACE = "face ";

    private readonly Dictionary<string, Track> _tracks = [];
    private readonly float _mirrorAfter = -1;

    public MoveTable(Table table)
    {
        Name = table.Name;
        foreach (var row in table.Rows)
        {
            var word = row.Word();
            switch (word)
            {
                case "beats":
                    Beats = row.Number();
                    break;
                case "tempo":
                    Tempo = row.Number();
                    break;
                case "mirror":
                    _mirrorAfter = row.Number();
                    break;
                case "walk":
                    Speed = row.Number();
                    break;
                case "face":
                    ReadFace(row);
                    break;
                default:
                    _tracks[word] = new Track(
                        row.Takes("every") ? row.Number() : 0, ReadKeys(row), IsPinned: word.EndsWith("-foot", StringComparison.Ordinal));
                    break;
            }
        }
    }

    public string Name { get; }

    public float Beats { get; } = 8;

    public float Tempo { get; } = 120;

    /// <summary>Metres a second that the figure goes forward.</summary>
    public float Speed { get; }

    public float Length => Beats * 60 / Tempo;

    /// <summary>The shapes of the face that the movement changes.</summary>
    public IEnumerable<string> FaceShapes => _tracks.Keys.Where(name => name.StartsWith(FACE)).Select(name => name[FACE.Length..]);

    public float FaceAt(string shape, float beat) => Ease(_tracks[FACE + shape], beat).X;

    /// <param name="name">A track, which for hands and feet begins with "left-" or "right-".</param>
    /// <param name="beat">May lie outside the movement; it repeats.</param>
    /// <param name="otherwise">The value of a track that the table does not have, for the left side.</param>
    public Vector3 At(string name, float beat, Vector3 otherwise = default)
    {
        if (_tracks.TryGetValue(name, out var track)) return Ease(track, beat);
        if (!name.StartsWith("right-", StringComparison.Ordinal)) return otherwise;

        var left = "left-" + name["right-".Length..];
        var isTurn = name.EndsWith("turn", StringComparison.Ordinal);
        var value = _mirrorAfter >= 0 && _tracks.TryGetValue(left, out track) ? Ease(track, beat - _mirrorAfter) : otherwise;
        return isTurn ? value with { Y = -value.Y, Z = -value.Z } : value with { X = -value.X };
    }

    private static (float, Vector3)[] ReadKeys(Row row)
    {
        var keys = new List<(float, Vector3)>();
        do keys.Add((row.Number(), row.Vector()));
        while (row.Takes("|"));
        return [.. keys];
    }

    private void ReadFace(Row row)
    {
        var faces = new List<(float Beat, Dictionary<string, float> Weights)>();
        do
        {
            faces.Add((row.Number(), []));
            while (row.Name() is { Length: > 0 } shape and not "|") faces[^1].Weights[shape] = row.Number();
        }
        while (!row.IsAtEnd);

        foreach (var shape in faces.SelectMany(face => face.Weights.Keys).Distinct())
            _tracks[FACE + shape] = new Track(
                0, [.. faces.Select(face => (face.Beat, new Vector3(face.Weights.GetValueOrDefault(shape), 0, 0)))], IsPinned: false);
    }

    private Vector3 Ease(Track track, float beat)
    {
        var (every, keys, isPinned) = track;
        if (keys.Length == 1) return keys[0].Value;

        var beats = every > 0 ? every : Beats;
        beat -= MathF.Floor(beat / beats) * beats;
        var next = Array.FindIndex(keys, key => key.Beat > beat);
        var (from, to) = (keys[next <= 0 ? ^1 : next - 1], keys[next < 0 ? 0 : next]);
        var length = to.Beat - from.Beat + (to.Beat <= from.Beat ? beats : 0);
        var passed = beat - from.Beat + (beat < from.Beat ? beats : 0);
        var share = Math.Clamp(passed / length, 0, 1);
        // Under someone who walks the floor passes evenly, and the feet on it.
        if (isPinned && Speed > 0 && from.Value.Y == 0 && to.Value.Y == 0) return Vector3.Lerp(from.Value, to.Value, share);

        return Vector3.Lerp(from.Value, to.Value, Smoothing.SmoothStep(share));
    }

    private sealed record Track(float Every, (float Beat, Vector3 Value)[] Keys, bool IsPinned);
}
