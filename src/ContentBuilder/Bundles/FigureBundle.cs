/*
 * Writes two kinds of bundle: the figure with its skeleton, skins and materials, and a garment
 * with its mesh, its swinging bones and the list of figure vertices it hides. Both collect their
 * pieces in a BundleParts, whose methods return the names by which the documents refer to them.
 * Bone builds the skeleton by calling itself for the children of a joint. The two bundles depend
 * on each other: a garment's covers follow the vertices of the figure's meshes, so a change to
 * those calls for new garments too.
 */
using System.Xml.Linq;
using ContentBuilder.Figures;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Bundles;

/// <summary>Writes a figure and what it wears.</summary>
public static class FigureBundle
{
    /// <summary>What long hair does not go through: balls around these joints.</summary>
    private static readonly Dictionary<string, float> COLLIDERS = new()
    {
        ["Neck"] = 0.065f, ["Spine2"] = 0.125f, ["LeftArm"] = 0.06f, ["RightArm"] = 0.06f, ["LeftForeArm"] = 0.05f, ["RightForeArm"] = 0.05f,
    };

    /// <summary>Limbs have another ball halfway to the joint that follows.</summary>
    private static readonly Dictionary<string, string> LIMBS = new()
    {
        ["LeftArm"] = "LeftForeArm", ["RightArm"] = "RightForeArm", ["LeftForeArm"] = "LeftHand", ["RightForeArm"] = "RightHand",
    };

    public static byte[] Pack(FigureModel figure, string folder)
    {
        var parts = new BundleParts();
        parts.AddPicture(folder, "iris", 256);
        parts.AddPicture(folder, "spot", 64);
        parts.AddPicture(folder, "face", 512);
        var skin = parts.AddMaterial("Skin", Color.Parse("#EDBB99"), 0.55f,
            Fabric.SKIN_SCATTER, "_Rim 0.35", "_PrintMap pictures/face", "_PrintDyes 1", "_Mildness .34");
        // The face mesh gets all of these in this order, the body only the skin. The names are
        // later joined by spaces, so none may contain one.
        string[] materials =
        [
            skin,
            parts.AddMaterial("Eye", Color.WHITE, 0.25f, "no-shadow"),
            parts.AddMaterial("Iris", Color.Parse("#A8632E"), 0.2f, "_BaseMap pictures/iris", "no-shadow"),
            parts.AddMaterial("Shine", ["unlit", "no-shadow"]),
            parts.AddMaterial("Lashes", Color.Parse("#1E1533"), 0.8f, "no-shadow"),
            parts.AddMaterial("Brow", Color.Parse("#4A2A22"), 0.8f, "no-shadow"),
            parts.AddMaterial("Teeth", Color.WHITE, 0.3f, "no-shadow")
        ];
        // Not in the list above, since no skin wears it: the root names it as the material of its
        // ground shadow.
        parts.AddMaterial("Spot", ["particle", "blend alpha", "_BaseMap pictures/spot", "no-shadow"]);

        var root = new XElement("object", new XAttribute("name", "Figure"), new XAttribute("is", "Figure Animator GroundShadow"),
            new XAttribute("GroundShadow.material", "Spot"));
        // Joints without a parent start the tree; Bone adds everything below them.
        foreach (var joint in figure.Skeleton.Joints.Where(joint => joint.Parent.Length == 0)) root.Add(Bone(figure.Skeleton, joint));
        root.Add(Skin(parts, figure.FaceMesh, materials, new XAttribute("is", "LivelyFace")), Skin(parts, figure.BodyMesh, [skin]));
        parts.AddObject("figure", root);
        return parts.Pack();
    }

    public static byte[] Pack(GarmentModel garment, FigureModel figure, string folder)
    {
        var parts = new BundleParts();
        string[] materials = [.. garment.Fabrics.Select(fabric => fabric.AddTo(parts, folder))];
        // First face, then body, the order in which the figure's bundle lists its skins.
        var covers = new XElement(
            "set", new XAttribute("field", "covers"), Cover(figure.FaceMesh, garment), Cover(figure.BodyMesh, garment));
        // XElement leaves out content that is null, so optional attributes and a missing swing
        // need no further check.
        parts.AddObject(garment.Name, new XElement("skinned-mesh", new XAttribute("name", garment.Name), new XAttribute("is", "Garment"),
            new XAttribute("Garment.slot", garment.Slot),
            garment.Replaces.Length > 0 ? new XAttribute("replaces", garment.Replaces) : null,
            garment.IsOnFace ? new XAttribute("is-on-face", "true") : null,
            new XAttribute("mesh", parts.Add(garment.Build())), new XAttribute("shared-materials", string.Join(' ', materials)), covers,
            Swinging(garment, figure.Skeleton)));
        return parts.Pack();
    }

    /// <summary>The bones that a garment hangs below the figure's hair.</summary>
    private static XElement? Swinging(GarmentModel garment, Skeleton skeleton)
    {
        if (garment.Swings.Count == 0) return null;

        // A stem stays in its place on the head, and bends little.
        var isUpright = garment.Swings is [{ IsUpright: true }];
        // A stem's springs start at its own first bone, other swings at this object. The end
        // offset points 0.12 up for a stem and down for what hangs.
        var root = new XElement("object", new XAttribute("id", "swing"), new XAttribute("field", "swing"), new XAttribute("is", "SpringBones"),
            new XAttribute("root", isUpright ? "#stem" : "#swing"), new XAttribute("end-offset", isUpright ? "0 0.12 0" : "0 -0.12 0"),
            new XAttribute("radius", "0.05"), isUpright ? new XAttribute("stiffness", "0.8") : null);
        foreach (var swing in garment.Swings)
        {
            // The places of a swing share one space with the skeleton, but a document wants each
            // bone relative to its parent. So every chain starts at the joint SWINGS_FROM and
            // subtracts the place before: heights of 1.7 and 1.6 under a joint at 1.6 become 0.1
            // and -0.1.
            var (parent, from) = (root, skeleton[Garment.SWINGS_FROM].Place);
            foreach (var (bone, place) in swing.Bones.Zip(swing.Places))
            {
                var next = new XElement(
                    "object", new XAttribute("name", bone), new XAttribute("local-position", BundleParts.Write(place - from)));
                // Only the first bone of the chain hangs directly from the root, so the id is
                // given once.
                if (isUpright && parent == root) next.Add(new XAttribute("id", "stem"));
                parent.Add(next);
                (parent, from) = (next, place);
            }
        }

        return root;
    }

    /// <summary>
    /// The ball halfway uses the radius found for the joint itself, so each key of LIMBS needs an
    /// entry in COLLIDERS, or its radius would be 0. Half the local place of the next joint is the
    /// middle of the limb only if that joint is a child of this one: a forearm 0.28 away puts the
    /// flesh at 0.14.
    /// </summary>
    private static XElement Bone(Skeleton skeleton, Joint joint) => new("object",
        new XAttribute("name", joint.Name), new XAttribute("local-position", BundleParts.Write(skeleton.LocalPlace(joint))),
        COLLIDERS.TryGetValue(joint.Name, out var radius) ? Collider(radius) : [],
        LIMBS.TryGetValue(joint.Name, out var next)
            ? new XElement("object", new XAttribute("name", joint.Name + "Flesh"),
                new XAttribute("local-position", BundleParts.Write(skeleton.LocalPlace(skeleton[next]) / 2)), Collider(radius))
            : null,
        skeleton.Joints.Where(child => child.Parent == joint.Name).Select(child => Bone(skeleton, child)));

    private static XAttribute[] Collider(float radius) =>
        [new XAttribute("is", "SpringCollider"), new XAttribute("radius", BundleParts.Write(radius))];

    /// <summary>
    /// Also stores the mesh in the bundle: parts.Add returns the name that the attribute needs.
    /// </summary>
    private static XElement Skin(BundleParts parts, Mesh mesh, string[] materials, params XAttribute[] more) => new("skinned-mesh",
        new XAttribute("name", mesh.Name), new XAttribute("field", "skins"), new XAttribute("mesh", parts.Add(mesh)),
        new XAttribute("shared-materials", string.Join(' ', materials)), more);

    private static XElement Cover(Mesh mesh, GarmentModel garment)
    {
        // The place in the array is the number of the vertex, so AsOrdered must stay. Hides runs
        // on several threads at once and must not change shared state.
        var isHidden = mesh.Positions.AsParallel().AsOrdered().Select(garment.Hides).ToArray();
        // One bit for each vertex, the lowest bit first, rounded up to whole bytes: 10 vertices
        // take 2 bytes, and vertex 9 is bit 1 of the second. Whoever reads the covers must count
        // the same way.
        var bits = new byte[(isHidden.Length + 7) / 8];
        for (var vertex = 0; vertex < isHidden.Length; vertex++)
        {
            if (isHidden[vertex]) bits[vertex / 8] |= (byte)(1 << (vertex % 8));
        }

        return new XElement("item", Convert.ToBase64String(bits));
    }
}
