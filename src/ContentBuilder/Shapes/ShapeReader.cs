/*
 * Turns one row of a table into steps on a form. Apply reads an optional "cut" or "keep", then the
 * kind and the bone, lets Read make the solid and Fold wrap it, and hands it to the form. The kind
 * "wear" takes another path: it copies solids from a finished body. Rows must be applied in the
 * table's order, because a cut or keep works only on what the form holds by then.
 */
using System.Numerics;

namespace ContentBuilder.Shapes;

/// <summary>Reads the solids of a table: "cone LeftArm -.15 1.1 0 -.3 .95 0 .04 .035 soft .02 both". The bone may be left out.</summary>
public static class ShapeReader
{
    public static void Apply(Row row, Form form, Form? body = null)
    {
        var change = row.Takes("cut") ? Change.Cut : row.Takes("keep") ? Change.Keep : Change.Add;
        var kind = row.Word();
        if (kind == "wear")
        {
            // Wearing only adds; a "cut" or "keep" before it is read but has no effect.
            Wear(row, form, body ?? throw row.Wrong("there is no body to wear this on"));
            return;
        }

        var bone = row.Name();
        var solid = Fold(row, Read(row, kind, bone));
        form.Apply(change, solid);
        // The mirrored solid is a second step with the same change. After "keep" with "both", only
        // what lies in both solids is left.
        if (row.Has("both")) form.Apply(change, solid.Mirrored(Mirror.Of(bone)));
    }

    /// <summary>"folds 9 .012 .80 .60": so many, so deep, beginning at one height and deepest at the other.</summary>
    private static Solid Fold(Row row, Solid solid) => row.TryFind("folds", out var folds)
        ? new Folded(solid, folds.Number(), folds.Number(), folds.Number(), folds.Number()) { Softness = solid.Softness, Bone = solid.Bone }
        : solid;

    private static Solid Read(Row row, string kind, string bone)
    {
        var softness = row.Option("soft");
        // Given in degrees about x, y and z; only "ball" and "box" use it. The numbers of each
        // kind are read in the order of its arguments below.
        var turn = row.VectorOption("turn") * MathF.PI / 180;
        var rotation = Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z);
        return kind switch
        {
            "cone" => new Cone(row.Vector(), row.Vector(), row.Number(), row.Number()) { Softness = softness, Bone = bone },
            "ball" => new Ball(row.Vector(), row.Vector(), rotation) { Softness = softness, Bone = bone },
            "box" => new Box(row.Vector(), row.Vector(), row.Number(), rotation) { Softness = softness, Bone = bone },
            "ring" => new Ring(row.Vector(), row.Vector(), row.Number(), row.Number(), row.Option("flat", 1)) { Softness = softness, Bone = bone },
            "drum" => new Drum(row.Vector(), row.Vector(), row.Number(), row.Number()) { Softness = softness, Bone = bone },
            "lock" => new Strand(row.Vector(), row.Vector(), row.Vector(), row.Vector(), row.VectorOption("thin"),
                row.Option("by", 1)) { Softness = softness, Bone = bone },
            "half" => new Half(row.Vector(), row.Vector()) { Softness = softness, Bone = bone },
            _ => throw row.Wrong($"there is no solid '{kind}'")
        };
    }

    /// <summary>Takes over the parts of the body that lie on the named bones, thicker by a bit.</summary>
    private static void Wear(Row row, Form form, Form body)
    {
        var by = row.Number();
        // -1 stands for not given, and each copy then keeps the softness of its solid. An explicit
        // "soft 0" still gives hard joints.
        var softness = row.Option("soft", -1);
        var bones = row.TextOption("on").Split(',');
        // A bone also matches by its mirror image, so naming one side dresses both. If no solid
        // matches, nothing is added and no error is raised.
        foreach (var solid in body.Solids.Where(solid => bones.Contains(solid.Bone) || bones.Contains(Mirror.Of(solid.Bone))))
        {
            form.Apply(
                Change.Add, Fold(row, new Grown(solid, by) { Bone = solid.Bone, Softness = softness < 0 ? solid.Softness : softness }));
        }
    }
}
