/*
 * Tests that dictionaries in a component can be filled from a template document. The template is
 * written to the test world, loaded through DocumentStore and copied, and the copy's Chooser is
 * examined. Chooser and its two dictionary types exist for this test alone.
 */
using Common.Collections;
using Engine.Documents;
using Engine.Tests;
using Ravura.Models.Common;

namespace Kavomi.Tests.Foundation;

public sealed class SerializedDictionaryTests : IDisposable
{
    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_template_fills_it_and_copies_point_to_their_own_objects()
    {
        // The template names Chooser in its "is" attribute, so the classes of this assembly have
        // to be known before it is loaded.
        DocumentClasses.Register(typeof(Chooser).Assembly);
        _world.Write("app/templates/Panels.xml", """
            <template>
              <rect is="Chooser">
                <set field="sizes">
                  <set field="entries"><item key="_32x32" value="1 1" /><item key="_64x64" value="64 64" /><item key="_32x32" value="32 32" /></set>
                </set>
                <set field="panels">
                  <set field="entries"><item key="mail" value="#mail" /></set>
                </set>
                <rect id="mail" />
              </rect>
            </template>
            """);
        var template = _world.World.Get<DocumentStore>().GetTemplate("Panels");

        var chooser = template.Copy().GetComponent<Chooser>()!;

        // Three entries give two keys: _32x32 occurs twice, and the later "32 32" wins over "1 1".
        Assert.Equal(2, chooser.Sizes.Count);
        Assert.Equal(new Vector2Int(32, 32), chooser.Sizes[Resolution._32x32]);
        // "#mail" must lead to the child inside this copy; a reference to the template's child
        // would be shared by all copies.
        Assert.Same(chooser.Transform.GetChild(0).SceneObject, chooser.Panels["mail"]);
    }

    public sealed class Chooser : Component
    {
        [Expected] public SizesByResolution Sizes { get; private set; } = null!;

        [Expected] public PanelsByName Panels { get; private set; } = null!;
    }

    public sealed class SizesByResolution : SerializedDictionary<Resolution, Vector2Int>;

    public sealed class PanelsByName : SerializedDictionary<string, SceneObject>;
}
