/*
 * Checks that asset bundles give back what was written into them, and that bad ones do no harm.
 * Parts builds a small sound bundle around one document, AssetBundleWriter turns it into bytes,
 * and the tests load these bytes directly or from a file. Two kinds of failure are kept apart: a
 * bundle that cannot be read at all throws InvalidDataException, while a single bad part is logged
 * in the test world and left out.
 */
using System.Numerics;
using System.Text;
using Engine.Documents;
using Engine.Rendering;

namespace Engine.Tests.Bundles;

public class AssetBundleTests
{
    private const string LAMP = """<template><mesh name="Lamp" mesh="meshes/triangle" shared-materials="red"><light intensity="2" /></mesh></template>""";

    [Fact]
    public void Objects_find_their_meshes_and_materials_in_the_bundle()
    {
        // The world is made first because it collects the errors that are asserted at the end.
        using var test = new TestWorld();
        var bundle = AssetBundle.Load(AssetBundleWriter.Write(Parts(LAMP)));

        // What a bundle loads serves as a template; the test looks at a copy, which must keep its
        // links to mesh, material and child light.
        var lamp = Assert.Single(bundle.LoadAll<SceneObject>()).Copy();

        var renderer = lamp.GetComponent<MeshRenderer>()!;
        Assert.Equal(3, renderer.Mesh!.Positions.Length);
        // The value comes from red.material, which the document names just as 'red'.
        Assert.Equal(0.5f, renderer.SharedMaterials[0].GetFloat("_Roughness"));
        Assert.Equal(2f, lamp.GetComponentInChildren<Light>()!.Intensity);
        Assert.Empty(test.Errors);
    }

    /// <summary>
    /// The cases in turn: an unknown class, a known class that bundles may not use, an event wired
    /// to a method, a document type with an entity, XML that breaks off, and a mesh that the bundle
    /// lacks.
    /// </summary>
    [Theory]
    [InlineData("""<template><object is="NoSuchClass" /></template>""")]
    [InlineData("""<template><object is="TestSecret" /></template>""")]
    [InlineData("""<template><rect is="Button" on-click="Button.Press" /></template>""")]
    [InlineData("""<!DOCTYPE a [<!ENTITY b "c">]><template><object name="&b;" /></template>""")]
    [InlineData("""<template><objects""")]
    [InlineData("""<template><mesh mesh="meshes/none" /></template>""")]
    public void What_a_bundle_may_not_make_is_logged_and_not_made(string document)
    {
        using var test = new TestWorld();
        // With its assembly registered, TestSecret is a class that documents can name. Its refusal
        // therefore comes from the rule for bundles and not from an unknown name.
        DocumentClasses.Register(typeof(TestSecret).Assembly);

        var made = AssetBundle.Load(AssetBundleWriter.Write(Parts(document))).LoadAll<SceneObject>();

        Assert.Empty(made);
        Assert.Single(test.Errors);
    }

    [Fact]
    public void A_path_with_a_blank_and_a_number_sign_opens_as_it_is_written()
    {
        using var test = new TestWorld();
        var folder = Directory.CreateTempSubdirectory("bundle # test ").FullName;
        var (path, repacked) = (Path.Combine(folder, "my lamp #1%20"), Path.Combine(folder, "repacked"));
        File.WriteAllBytes(path, AssetBundleWriter.Write(Parts(LAMP)));

        var repacking = AssetBundle.RecompressAsync(path, repacked);
        while (!repacking.IsCompleted) test.Step();

        foreach (var opened in new[] { AssetBundle.Open("file://" + path), AssetBundle.Open(repacked) })
        {
            Assert.Single(opened.LoadAll<SceneObject>());
            opened.Unload(withObjects: true);
            // The second call is deliberate: unloading a bundle that is already unloaded must do
            // nothing.
            opened.Unload(withObjects: true);
        }

        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Only InvalidDataException is caught, so any other exception from loading, copying or
    /// destroying fails the test.
    /// </summary>
    [Fact]
    public void Damaged_bundles_are_refused_without_harm()
    {
        using var test = new TestWorld();
        var sound = AssetBundleWriter.Write(Parts(LAMP));
        // The fixed seed gives the same damage in each run, so a failure can be repeated.
        var random = new Random(20);
        var refused = 0;
        for (var round = 0; round < 4000; round++)
        {
            var damaged = sound.ToArray();
            // Changes one to five bytes. A hit may land on the same place twice or write the value
            // that was there, so some rounds damage less.
            for (var hits = random.Next(1, 6); hits > 0; hits--) damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
            // Lengths that are plainly false are the worst that can stand there.
            if (round % 3 == 0)
                BitConverter.TryWriteBytes(damaged.AsSpan(random.Next(damaged.Length - 4)), random.Next(2) == 0 ? int.MaxValue : -1);
            // The cut leaves between none and all but one of the bytes. In rounds that divide by
            // 15, such as 30, it follows the false length.
            if (round % 5 == 0) damaged = damaged[..random.Next(damaged.Length)];

            try
            {
                var bundle = AssetBundle.Load(damaged);
                foreach (var made in bundle.LoadAll<SceneObject>()) made.Copy().DestroyNow();
                bundle.LoadAll<Mesh>();
                bundle.LoadAll<AnimationClip>();
                bundle.LoadAll<Texture>();
                bundle.Unload(withObjects: true);
            }
            catch (InvalidDataException)
            {
                refused++;
            }
        }

        test.Step();
        // The lower bound shows that the damage is really noticed; rounds that hit harmless bytes
        // may load, so not all 4000 have to be refused.
        Assert.InRange(refused, 500, 4000);
        // A reader that believed a false length and kept its buffers would show up here as memory.
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true), 0, 500_000_000);
    }

    [Fact]
    public void Parts_that_claim_too_much_are_refused_before_they_are_unpacked()
    {
        using var test = new TestWorld();
        // 60,000 by 60,000 is 3.6 billion pixels, about 14 GB at four bytes each, claimed by a
        // file of a few bytes.
        var bomb = AssetBundleWriter.Write([KeyValuePair.Create("pictures/bomb.png", Bomb(60_000))]);

        // The bundle itself loads; just the picture is refused, with null and one logged error.
        Assert.Null(AssetBundle.Load(bomb).Load<Texture>("pictures/bomb"));
        Assert.Single(test.Errors);
    }

    /// <summary>
    /// Holds one part of each kind, so that the damage test reaches the readers of documents,
    /// meshes, clips, pictures and materials alike.
    /// </summary>
    private static Dictionary<string, byte[]> Parts(string document)
    {
        var mesh = new Mesh
        {
            Positions = [Vector3.Zero, Vector3.UnitX, Vector3.UnitY],
            Parts = [[0, 1, 2]],
            BoneNames = ["Hips"],
            BindPoses = [Matrix4x4.Identity],
            Weights = [.. Enumerable.Repeat(new BoneWeights(0, 0, 0, 0, 255, 0, 0, 0), 3)],
            BlendShapes = [new MeshBlendShape("smile", [1], [Vector3.One], [Vector3.Zero], [])]
        };
        var clip = new AnimationClip { FrameCount = 2, Bones = [new BoneTrack("Hips", [Quaternion.Identity, Quaternion.Identity], [Vector3.Zero])] };
        var picture = new Texture(4, 4);
        return new Dictionary<string, byte[]>
        {
            ["objects/lamp.xml"] = Encoding.UTF8.GetBytes(document),
            ["meshes/triangle.mesh"] = MeshFile.Write(mesh),
            ["clips/wave.clip"] = ClipFile.Write(clip),
            ["pictures/dot.png"] = picture.EncodePng(),
            ["red.material"] = "lit\n_BaseColor #FF0000\n_Roughness 0.5\n_BaseMap pictures/dot"u8.ToArray()
        };
    }

    /// <summary>The head of a PNG file that claims to be very large.</summary>
    private static byte[] Bomb(int side)
    {
        var file = new Texture(4, 4).EncodePng();
        // A PNG has its width at byte 16 and its height at byte 20, after the signature (8), the
        // chunk's length (4) and its type (4). Both are big-endian, hence the reversal: 60,000
        // becomes 00 00 EA 60.
        for (var edge = 0; edge < 2; edge++) BitConverter.GetBytes(side).Reverse().ToArray().CopyTo(file, 16 + edge * 4);
        return file;
    }
}

/// <summary>Stands for all of the program's own components that downloaded files must not reach.</summary>
public sealed class TestSecret : Component;
