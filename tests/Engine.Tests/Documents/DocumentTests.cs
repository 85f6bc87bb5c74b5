/*
 * Checks how XML documents become scenes and templates. The tests write documents into the test
 * world's files, load them through its scenes or its DocumentStore, and look at the objects that
 * come out. The small components at the end are what the documents name: they count calls and
 * record what was already set when OnCreated ran. Documents find them because the static
 * constructor registers this assembly before the first test.
 */
using System.Numerics;
using Engine.Documents;

namespace Engine.Tests.Documents;

public class DocumentTests
{
    static DocumentTests() => DocumentClasses.Register(typeof(DocumentTests).Assembly);

    [Fact]
    public void A_scene_is_wired_before_any_callback_runs()
    {
        using var test = new TestWorld();
        // The door refers to #bell before the bell is declared, so ids must be resolved after the
        // whole document has been read. The two objects with field="_hinges" each add one element
        // to the same array.
        test.Write("app/scenes/main.xml", """
            <scene name="Main" build-index="1">
              <object name="Door" is="TestDoor" position="0 1 0" speed="2.5" on-opened="#bell.Ring" latch="#bell">
                <object id="bell" is="TestBell" active="false" />
                <object field="_hinges" /><object field="_hinges" />
                <set field="marks"><item text="a" /><item text="b" /></set>
              </object>
            </scene>
            """.Replace("position=\"0 1 0\"", "local-position=\"0 1 0\""));

        var scene = test.World.Scenes.Load("app/scenes/main");

        var door = scene.Find<TestDoor>()!;
        door.Opened.Invoke();
        // Two hinges at creation prove the order: OnCreated ran after the fields were filled, not
        // before.
        Assert.Equal((1, 2.5f, 2, "a b"), (scene.BuildIndex, door.Speed, door.HingesAtCreation, string.Join(' ', door.Marks.Select(mark => mark.Text))));
        // Latch and the event point to the same bell, which rings although its object is inactive.
        Assert.Equal(1, door.Latch.Rings);
        Assert.Equal(Vector3.UnitY, door.Transform.Position);
    }

    [Fact]
    public void Templates_take_children_into_their_slot_and_can_be_changed_inside()
    {
        using var test = new TestWorld();
        test.Write(
            "app/templates/Card.xml", "<template><rect><rect name=\"Title\" /><rect name=\"Body\" slot=\"true\" /></rect></template>");
        // The 'in' element reaches into the copy of Card and switches off its title; Inner, an
        // ordinary child, goes into the rect marked as slot.
        test.Write("app/templates/Page.xml", "<template><Card name=\"First\"><in object=\"Title\" active=\"false\" /><rect name=\"Inner\" /></Card></template>");

        var page = test.World.Get<DocumentStore>().GetTemplate("Page").Copy();

        Assert.False(page.Transform.Find("Title")!.SceneObject.IsActive);
        Assert.NotNull(page.Transform.Find("Body/Inner"));
    }

    /// <summary>
    /// First, Outer's root is a plain rect, so Inner lies beside the card. Second, the root is
    /// itself a Card, which passes children on to its Body, where Inner joins the nested card.
    /// Third, Outer declares a slot of its own inside Body, and that one wins.
    /// </summary>
    [Theory]
    [InlineData("<rect><Card /></rect>", "Inner")]
    [InlineData("<Card><Card /></Card>", "Body/Inner")]
    [InlineData("<Card><rect name=\"Own\" slot=\"true\" /></Card>", "Body/Own/Inner")]
    public void Without_a_slot_children_go_to_the_root_of_a_template_or_where_that_takes_them(string outer, string place)
    {
        using var test = new TestWorld();
        test.Write("app/templates/Card.xml", "<template><rect><rect name=\"Body\" slot=\"true\" /></rect></template>");
        test.Write("app/templates/Outer.xml", $"<template>{outer}</template>");
        test.Write("app/templates/Page.xml", "<template><Outer><rect name=\"Inner\" /></Outer></template>");

        Assert.NotNull(test.World.Get<DocumentStore>().GetTemplate("Page").Transform.Find(place));
    }

    [Fact]
    public void What_a_template_gives_goes_to_the_component_put_on_it_unless_the_document_says_otherwise()
    {
        using var test = new TestWorld();
        // The attribute 'gives' offers the object to a field of whatever component is put on the
        // template from outside. The name '_latch' reaches the property Latch.
        test.Write("app/templates/Frame.xml", """<template><object><object name="Inside" gives="_latch" is="TestBell" /></object></template>""");
        test.Write("app/templates/Plain.xml", """<template><Frame is="TestDoor" /></template>""");
        test.Write("app/templates/Own.xml", """<template><Frame is="TestDoor"><object name="Other" is="TestBell" field="_latch" /></Frame></template>""");

        // Latch is marked as expected, so a template that left it unset would already fail to load
        // here.
        string LatchOf(string template) =>
            test.World.Get<DocumentStore>().GetTemplate(template).GetComponent<TestDoor>()!.Latch.SceneObject.Name;

        // In Own the document fills the field itself, and that beats what Frame offers.
        Assert.Equal(("Inside", "Other"), (LatchOf("Plain"), LatchOf("Own")));
    }

    /// <summary>
    /// The expected texts are fragments: together they cover the file, the line, the path of
    /// objects with the name in place of the element where there is one, and the field with its
    /// type.
    /// </summary>
    [Theory]
    [InlineData("<scene><object is=\"Nobody\" /></scene>", "app/scenes/broken.xml(1): scene/object: no class 'Nobody' is known")]
    [InlineData("<scene>\n<object name=\"Door\" is=\"TestDoor\" /></scene>", "(2): scene/Door: TestDoor lacks its field 'Latch' (TestBell)")]
    [InlineData("<scene><object is=\"TestDoor\" latch=\"#none\" /></scene>", "no object of this document has the id 'none'")]
    [InlineData("<scene><object is=\"TestBell\" color=\"red\" /></scene>", "no component here has a member 'color'")]
    [InlineData("<scene><object local-position=\"1 2\" /></scene>", "field 'LocalPosition': '1 2' is no Vector3")]
    [InlineData("<scene><Egg /></scene>", "the templates Egg → Hen → Egg hold each other")]
    [InlineData("<scene><object></scene>", "(1): document:")]
    public void A_broken_document_names_file_line_object_and_field(string text, string expected)
    {
        using var test = new TestWorld();
        // These two hold each other, which does no harm until a scene uses one; without a check,
        // loading them would never end.
        test.Write("app/templates/Egg.xml", "<template><object><Hen /></object></template>");
        test.Write("app/templates/Hen.xml", "<template><object><Egg /></object></template>");
        test.Write("app/scenes/broken.xml", text);

        var error = Assert.Throws<DocumentException>(() => test.World.Scenes.Load("app/scenes/broken"));

        Assert.Contains(expected, error.Message);
    }

    [Fact]
    public void A_scene_that_was_prepared_only_has_to_copy_its_templates()
    {
        using var test = new TestWorld();
        test.Write("app/templates/Hall.xml", "<template><object><Pillar /></object></template>");
        test.Write("app/templates/Pillar.xml", "<template><object is=\"TestPillar\" /></template>");
        test.Write("app/scenes/main.xml", "<scene name=\"Main\"><Hall /></scene>");

        var preparation = test.World.Get<DocumentStore>().Prepare("app/scenes/main");
        test.StepUntil(() => preparation.IsOver);
        var madeBefore = TestPillar.Made;
        test.World.Scenes.Load("app/scenes/main");

        // Preparing makes two pillars, one for the template Pillar and one for the copy inside
        // Hall. Loading the scene copies Hall and makes the third; a higher number would mean that
        // templates were built again.
        Assert.Equal((2, 3), (madeBefore, TestPillar.Made));
    }

    [Fact]
    public void A_scene_loaded_in_the_background_waits_for_its_activation()
    {
        using var test = new TestWorld();
        test.Write("app/scenes/main.xml", "<scene name=\"Main\"><object is=\"TestBell\" /></scene>");

        var load = test.World.Scenes.LoadInBackground("app/scenes/main");
        load.AllowActivation = false;
        while (load.Progress < 0.9f) test.Step();
        test.Step(3);
        // The bell can already be found in the scene, but its OnCreated has to wait for the
        // activation.
        Assert.Equal(0, load.Scene.Find<TestBell>()!.Creations);

        load.AllowActivation = true;
        test.Step();

        Assert.True(load.IsOver);
        Assert.Equal(1, load.Scene.Find<TestBell>()!.Creations);
    }
}

public sealed class TestBell : Component
{
    public int Rings { get; private set; }

    public int Creations { get; private set; }

    public void Ring() => Rings++;

    protected override void OnCreated() => Creations++;
}

public sealed class TestPillar : Component
{
    /// <summary>
    /// Counts in the constructor, so pillars that belong to templates are counted as well as those
    /// in scenes.
    /// </summary>
    public TestPillar() => Made++;

    /// <summary>
    /// Static and never reset, so the exact numbers in the test hold as long as nothing else makes
    /// a pillar.
    /// </summary>
    public static int Made { get; private set; }
}

public sealed class TestDoor : Component
{
    /// <summary>
    /// Private, yet documents may fill it, as it carries the attribute.
    /// </summary>
    [Optional] private SceneObject[] _hinges = [];

    /// <summary>
    /// A document that leaves this out fails to load with an error that names the field, so code
    /// may rely on it in spite of the null! here.
    /// </summary>
    [Expected] public TestBell Latch { get; set; } = null!;

    [Optional] public float Speed { get; set; }

    [Optional] public List<TestMark> Marks { get; set; } = [];

    [Optional] public UIEvent Opened { get; set; } = new();

    /// <summary>
    /// Passes through to Opened, so the attribute 'on-opened' fills the very event that the test
    /// invokes.
    /// </summary>
    [Optional] public UIEvent OnOpened { get => Opened; set => Opened = value; }

    public int HingesAtCreation { get; private set; }

    /// <summary>
    /// Keeps the number as it was at this moment; reading the array later could not show whether it
    /// was filled in time.
    /// </summary>
    protected override void OnCreated() => HingesAtCreation = _hinges.Length;
}

/// <summary>
/// Not a component but a plain class: documents make one for each 'item' inside a 'set'.
/// </summary>
public sealed class TestMark
{
    [Expected] public string Text { get; set; } = "";
}
