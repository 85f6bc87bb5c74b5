using System.Numerics;
using ContentBuilder.Shapes;
using Engine;

namespace ContentBuilder.Figures;

public sealed record Joint(string Name, string Parent, Vector3 Place);

/// <summary>The joints that all bodies share, where they are when the figure stands at rest.</summary>
public sealed class Skeleton
{
    private readonly Dictionary<string, Joint> _byName = [];

    public Skeleton(Table table)
    {
        foreach (var row in table.Rows)
        {
            var (name, parent, place) = (row.Word(), row.Word(), row.Vector());
            Add(new Joint(name, parent == "-" ? "" : parent, place));
            if (!row.Has("both")) continue;

            Add(new Joint(Mirror.Of(name), Mirror.Of(parent), Mirror.Of(place)));
        }
    }

    public List<Joint> Joints { get; } = [];

    /// <summary>The joints that turn half as far as another one, and which one that is.</summary>
    public IEnumerable<(Joint Bend, Joint Joint)> Bends =>
        Joints.Where(joint => joint.Name.EndsWith(Figure.BEND, StringComparison.Ordinal))
            .Select(bend => (bend, this[bend.Name[..^Figure.BEND.Length]]));

    /// <summary>The joints on which skirts hang.</summary>
    public IEnumerable<string> Laps =>
        Joints.Select(joint => joint.Name).Where(name => name.EndsWith(Figure.LAP, StringComparison.Ordinal));

    public Joint this[string name] =>
        _byName.TryGetValue(name, out var joint) ? joint : throw new FormatException($"The skeleton has no joint '{name}'.");

    public Vector3 LocalPlace(Joint joint) => joint.Parent.Length == 0 ? joint.Place : joint.Place - _byName[joint.Parent].Place;

    private void Add(Joint joint)
    {
        Joints.Add(joint);
        _byName.Add(joint.Name, joint);
    }
}
