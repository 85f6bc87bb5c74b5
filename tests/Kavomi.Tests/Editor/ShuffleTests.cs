using System.Globalization;
using Engine.Device;
using Engine.Documents;
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Pages.LevelEditor;
using UIManaging.SnackBarSystem;

namespace Kavomi.Tests.Editor;

public sealed class ShuffleTests : IDisposable
{
    private readonly AppWorld _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void The_place_that_comes_of_a_shuffle_is_named_in_the_user_s_language()
    {
        World.Current.Set<DeviceInfo>(new GermanDevice());
        var ev = TestEvents.Of();
        ev.SetSetLocation(new SetLocationFullInfo { Id = 1, Name = "Rooftop", CharacterSpawnPosition = [new() { Id = 5, Name = "Bench" }] });
        // Picks the position with id 5 in the list above, so "Bench" should be shown as "Bank".
        ev.CharacterSpawnPositionId = 5;
        Action? done = null;
        var editor = StandIn<ILevelEditor>.Create().OnGet(nameof(ILevelEditor.TargetEvent), () => ev);
        // These two events only accept subscribers; the test never raises them.
        foreach (var name in new[] { nameof(ILevelEditor.ShufflingBegun), nameof(ILevelEditor.ShufflingFailed) })
            editor.OnAdd(name, _ => null).OnRemove(name, _ => null);
        // Holds on to the subscribed handler. Unsubscribing sets it back to null, so the call
        // below fails unless something is listening by then.
        editor.OnAdd(nameof(ILevelEditor.ShufflingDone), handler => done = (Action)handler[0]!)
            .OnRemove(nameof(ILevelEditor.ShufflingDone), _ => done = null);
        var services = new Container();
        services.BindInstance(editor.Object);
        services.BindInstance(new SnackBarHelper(new SnackBarManager()));
        var page = SceneObject.CreateRect("Page");
        page.AddComponent<ObjectContext>();
        services.InjectTree(page);
        var curtain = World.Current.Get<DocumentStore>().GetTemplate("ShuffleCurtain").Copy(page.Transform);

        done!();

        var shown = curtain.GetComponentInChildren<ShuffleText>()!.GetComponentsInChildren<Label>().Select(label => label.Text);
        Assert.Equal(["Bank", "Dachterrasse"], shown);
    }

    private sealed class GermanDevice : DeviceInfo
    {
        public override CultureInfo Language { get; } = new("de");
    }
}
