/*
 * Checks how avatars are built from bundles: race, body, clothes, their colours, and the recipes
 * that describe them. The bundles are packed in memory, and the constructor makes the library open
 * them from a dictionary and lists them in its index. A test calls Load, which steps the world
 * until the bundles are in, then changes the avatar and calls Build, which also steps one frame
 * because a build ends in a later frame. Results are then read by name from the materials that the
 * avatar's renderers hold.
 */
using System.Numerics;
using Engine.Avatars;
using Engine.Rendering;

namespace Engine.Tests.Avatars;

public sealed class AvatarTests : IDisposable
{
    /// <summary>
    /// Field initialisers run from top to bottom, so the world stands before the avatar's scene
    /// object is made.
    /// </summary>
    private readonly TestWorld _test = new();
    /// <summary>
    /// The keys are bundle names, and the texts refer to one another by name: the race takes 'body'
    /// as its body and 'vest' as an overlay, and its surfaces entry leads the colour 'Eyebrow' to
    /// the material 'Brow'. The two shirt variants bring a tint but no garment, which they get from
    /// 'shirt'.
    /// </summary>
    private readonly Dictionary<string, byte[]> _files = new()
    {
        ["races"] = Pack(("races/Test Base.xml", """<asset is="AvatarRace" body="body" scale=".5" overlays="vest" surfaces="Eyebrow=Brow" />"""), ("recipes/First.txt", """{"Race":"Test Base"}""")),
        ["body"] = Pack(("objects/body.xml", """<template><object is="Figure Animator"><object name="Root" /><skinned-mesh field="skins" mesh="meshes/skin" shared-materials="Skin Brow" /></object></template>""")),
        ["vest"] = PackGarment("Vest", "Vest"),
        ["shirt"] = PackGarment("Shirts", "Cloth"),
        ["printed shirt"] = Pack(("tints/tint.xml", """<asset is="GarmentTint" colors="" surfaces="Cloth" />"""), ("Cloth.material", "lit\n_BaseColor #FF0000\n_PrintsAround 1")),
        ["blue shirt"] = Pack(("tints/tint.xml", """<asset is="GarmentTint" colors="Cloth=#0000FF" />""")),
    };
    private readonly Avatar _avatar = new SceneObject("Avatar").AddComponent<Avatar>();

    public AvatarTests()
    {
        // The lookup happens when a bundle is opened, not here, so a test may still replace an
        // entry of _files before it calls Load. A name without an entry gives null, which is the
        // case of a missing bundle.
        Library.FileOpener = name => Task.FromResult(_files.TryGetValue(name, out var file) ? AssetBundle.Load(file) : null);
        // The blank in " shirt" matters: 'blue shirt' and 'printed shirt' come to depend on
        // 'shirt', while 'shirt' itself does not match and so does not depend on itself.
        Library.Index.AddRange(_files.Keys.Select(name => new AvatarBundleEntry { Name = name, Dependencies = name.EndsWith(" shirt", StringComparison.Ordinal) ? ["shirt"] : [] }));
        // Without the blank all three shirts match, so each becomes a recipe for the slot
        // 'Shirts'.
        foreach (var entry in Library.Index.Where(entry => entry.Name.EndsWith("shirt", StringComparison.Ordinal)))
            entry.Items.Add(new AvatarAssetItem(entry.Name, entry.Name, 0, "UMAWardrobeRecipe", "Shirts"));
        _avatar.ActiveRace = "Test Base";
    }

    private static AvatarLibrary Library => AvatarLibrary.Current;

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_build_ends_in_a_later_frame_also_when_nothing_has_changed()
    {
        Load("races", "body", "vest");
        var ends = 0;

        for (var build = 1; build <= 2; build++)
        {
            _avatar.Build();
            // Subscribing after the first Build call still catches that build, since the event is
            // raised during Step. The second round changes nothing on the avatar and must raise it
            // again, so ends goes from 0 to 1 and then to 2.
            if (build == 1) _avatar.CharacterUpdated += _ => ends++;
            Assert.Equal(build - 1, ends);
            _test.Step();
            Assert.Equal(build, ends);
        }

        // The half comes from scale=".5" in the race's document.
        Assert.Equal(new Vector3(0.5f), _avatar.Transform.Find("Root")!.LocalScale);
        Assert.Empty(_test.Errors);
    }

    [Fact]
    public void Clothes_come_in_their_own_colours_and_stay_when_their_bundle_is_gone()
    {
        // 'shirt' is not asked for; it comes in as a dependency of 'blue shirt', hence two recipes
        // below.
        Load("races", "body", "vest", "blue shirt");
        Assert.Equal(["blue shirt", "shirt"], Library.RecipesFor("Shirts").Select(recipe => recipe.Name).Order());

        _avatar.SetSlot(Library.FindRecipe("blue shirt")!);
        Build();
        // With no bundle left loaded, the next build has to dress the avatar from what it already
        // holds.
        Library.UnloadAllExcept([]);
        Build();
        Assert.Equal(new Color32(0, 0, 255), ColorOf("Cloth"));

        _avatar.ClearSlots();
        Build();
        Assert.Null(ColorOf("Cloth"));
        // The vest is an overlay of the race and not a slot, so clearing the slots must leave it
        // on.
        Assert.NotNull(ColorOf("Vest"));
    }

    [Fact]
    public void A_variant_may_bring_cloth_of_its_own()
    {
        Load("races", "body", "vest", "shirt", "printed shirt");

        _avatar.SetSlot(Library.FindRecipe("printed shirt")!);
        Build();
        // Red can only come from the variant's own Cloth.material, which Pack keeps in place of
        // the plain one. Going back to the plain shirt must bring back the white cloth.
        Assert.Equal(new Color32(255, 0, 0), ColorOf("Cloth"));

        _avatar.SetSlot(Library.FindRecipe("shirt")!);
        Build();
        Assert.Equal(new Color32(255, 255, 255), ColorOf("Cloth"));
    }

    [Fact]
    public void What_lies_on_the_skin_hides_while_its_colour_is_clear()
    {
        Load("races", "body", "vest");
        _avatar.Build();
        var vest = _avatar.Data.Slots.Single(slot => slot.Name == Avatar.BODY).Overlays[0];

        // The build was asked for but has not ended, so this change still counts for it. Alpha 0
        // takes the vest's material off the renderers instead of drawing it invisibly.
        vest.Colors[0] = new Color32(255, 255, 255, 0);
        _test.Step();
        Assert.Null(ColorOf("Vest"));

        vest.Colors[0] = new Color32(255, 255, 255);
        Build();
        Assert.NotNull(ColorOf("Vest"));
    }

    [Fact]
    public void A_body_stays_when_its_race_was_loaded_again()
    {
        Load("races", "body", "vest");
        Build();
        var bone = _avatar.Transform.Find("Root")!;

        Library.UnloadAllExcept([]);
        Load("races", "body", "vest");
        Build();

        // Compares by reference: a rebuilt body would have a bone of the same name but fail here,
        // and whatever hangs on the old bone would be lost.
        Assert.Same(bone, _avatar.Transform.Find("Root"));
    }

    [Fact]
    public void A_listener_that_fails_keeps_nobody_waiting()
    {
        Load("races", "body", "vest");
        var isUpdated = false;
        // The failure is logged as one error, and the later event must still be raised, or code
        // that waits for it would wait for ever.
        _avatar.RecipeUpdated += _ => throw new InvalidOperationException("no such measure");
        _avatar.CharacterUpdated += _ => isUpdated = true;

        Build();

        Assert.True(isUpdated);
        Assert.Single(_test.Errors);
    }

    [Fact]
    public void A_recipe_makes_an_equal_avatar()
    {
        Load("races", "body", "vest", "shirt");
        var recipe = new AvatarRecipe { Race = "Test Base" };
        // The accented name makes sure that Pack escapes what is not ASCII, and that Unpack
        // restores it for the comparison below.
        recipe.Dna.Add("naïveté", 0.25f);
        recipe.Colors.Add("Eyebrow", "#00FF00FF");
        recipe.Wardrobe.Add(new WardrobeSetting("Shirts", "shirt"));
        var text = recipe.Pack();
        Assert.True(text.All(char.IsAscii));

        // Import starts the build itself, so one step is enough.
        _avatar.Import(AvatarRecipe.Unpack(text));
        _test.Step();

        Assert.Equal(text, _avatar.GetRecipe().Pack());
        Assert.Equal(new Color32(0, 255, 0), ColorOf("Brow"));
        Assert.Equal("""{"Race":"Test Base"}""", Library.FindTextRecipe("First"));
        // Text that breaks off and empty text must end in the same kind of exception, so that
        // callers need to catch one type.
        Assert.Throws<InvalidDataException>(() => AvatarRecipe.Unpack("{\"Race\":"));
        Assert.Throws<InvalidDataException>(() => AvatarRecipe.Unpack(""));
    }

    [Fact]
    public void A_missing_or_damaged_bundle_is_one_error_and_keeps_nobody_waiting()
    {
        // Three bytes are no bundle, and 'nowhere' has no entry at all. Each gives one error, two
        // together, while 'body' loads in spite of them.
        _files["vest"] = [1, 2, 3];

        Load("nowhere", "vest", "body");

        Assert.Equal(["body"], Library.LoadedBundles);
        Assert.Equal(2, _test.Errors.Count());
    }

    private static byte[] PackGarment(string slot, string material) =>
        Pack(("objects/garment.xml", $"""<template><skinned-mesh is="Garment" Garment.slot="{slot}" mesh="meshes/skin" shared-materials="{material}" /></template>"""));

    /// <summary>
    /// Makes a bundle of the given documents, plus a mesh and plain materials, so that each bundle
    /// can stand alone.
    /// </summary>
    private static byte[] Pack(params (string Name, string Text)[] documents)
    {
        // Both parts use the same triangle, one for each of the body's two materials. The bone is
        // called 'Root' to match the object in the body's document.
        var mesh = new Mesh { Positions = [Vector3.Zero, Vector3.UnitX, Vector3.UnitY], Parts = [[0, 1, 2], [0, 1, 2]], BoneNames = ["Root"], BindPoses = [Matrix4x4.Identity], Weights = new BoneWeights[3] };
        // Plain materials are added just for names that the caller did not supply; otherwise
        // 'printed shirt' would hold two entries called Cloth.material.
        return AssetBundleWriter.Write(
        [
            .. documents.Select(document => KeyValuePair.Create(document.Name, System.Text.Encoding.UTF8.GetBytes(document.Text))),
            new("meshes/skin.mesh", MeshFile.Write(mesh)),
            .. new[] { "Skin", "Brow", "Cloth", "Vest" }.Select(name => name + ".material")
                .Except(documents.Select(document => document.Name)).Select(name => KeyValuePair.Create(name, "lit"u8.ToArray())),
        ]);
    }

    /// <summary>
    /// Refresh comes after loading has completed, so that it works on the bundles that have
    /// arrived.
    /// </summary>
    private void Load(params string[] bundles)
    {
        Library.Load(bundles);
        _test.StepUntil(() => Library.Loading.IsCompleted);
        Library.Refresh();
    }

    private void Build()
    {
        _avatar.Build();
        _test.Step();
    }

    /// <summary>
    /// Gives null when no renderer holds a material of that name, which the tests take as "not
    /// worn" or "hidden".
    /// </summary>
    private Color32? ColorOf(string surface) =>
        _avatar.GetComponentsInChildren<SkinnedMeshRenderer>().SelectMany(renderer => renderer.SharedMaterials)
            .FirstOrDefault(material => material.Name == surface)?.Color;
}
