/*
 * Tests the order in which a component gets its callbacks, and how destroying, copying and closing
 * treat objects. Each test builds a small scene inside its own TestWorld and steps it by hand; a
 * Diary component writes down the callbacks it gets, and the test compares that list with the
 * expected one. The world has to exist before the first SceneObject is made, and disposing it
 * brings on the closing callbacks.
 */
using System.Numerics;

namespace Engine.Tests.Objects;

public class LifecycleTests
{
    [Fact]
    public void Callbacks_come_in_their_order_and_an_inactive_object_gets_none()
    {
        using var test = new TestWorld();
        var holder = new SceneObject("holder");
        holder.SetActive(false);
        // The object is already inactive here, so even "created" has to wait until it is
        // activated; the empty list after the first step shows this.
        var diary = holder.AddComponent<Diary>();

        test.Step();
        Assert.Empty(diary.Lines);

        holder.SetActive(true);
        test.Step();
        // Switching off and on again between two steps is recorded at once, without a frame.
        // "started" does not come a second time.
        holder.SetActive(false);
        holder.SetActive(true);
        holder.DestroyNow();

        Assert.Equal(
            ["created", "enabled", "started", "update", "late update", "disabled", "enabled", "disabled", "destroyed"], diary.Lines);
    }

    [Fact]
    public void An_object_destroyed_in_its_own_event_lives_until_the_frame_ends()
    {
        using var test = new TestWorld();
        var tip = new SceneObject("tip");
        var child = new SceneObject("child", tip.Transform).AddComponent<Diary>();

        // The destruction is put off to the end of the frame, so the object can still be switched
        // off and compares as not null until the step.
        tip.Destroy();
        tip.SetActive(false);
        Assert.True(tip != null);
        test.Step();

        Assert.True(tip == null);
        Assert.True(child == null);
        // The == operator tells that the object is destroyed, while "is not null" looks at the
        // bare reference, which the variable still holds.
        Assert.True(child is not null);
        Assert.Throws<NullReferenceException>(() => child.SceneObject);
        Assert.Empty(test.Errors);
    }

    [Fact]
    public void A_callback_that_throws_is_logged_and_the_others_still_run()
    {
        using var test = new TestWorld();
        var holder = new SceneObject("holder");
        holder.AddComponent<Thrower>();
        var diary = holder.AddComponent<Diary>();

        test.Step(2);

        // One exception in each of two frames gives two errors, so the thrower is called again
        // after it has failed.
        Assert.Equal(2, test.Errors.Count());
        Assert.Equal(2, diary.Lines.Count(line => line == "update"));
    }

    [Fact]
    public void Copies_refer_to_their_own_children_and_keep_activity_and_place()
    {
        using var test = new TestWorld();
        var original = new SceneObject("original");
        original.Transform.LocalPosition = new Vector3(1, 2, 3);
        var child = new SceneObject("child", original.Transform);
        child.SetActive(false);
        original.AddComponent<Pointer>().Target = child;

        var copy = original.Copy();

        var copiedTarget = copy.GetComponent<Pointer>()!.Target!;
        // The reference inside the copy must lead to the copied child; a plain copy of the
        // property would still point to the first one.
        Assert.True(copiedTarget == copy.Transform.GetChild(0).SceneObject);
        Assert.True(copiedTarget != child);
        Assert.False(copiedTarget.IsActive);
        Assert.Equal(new Vector3(1, 2, 3), copy.Transform.LocalPosition);
    }

    [Fact]
    public void Closing_tells_focus_lost_then_quit_then_destroys()
    {
        // There is no using here, because Dispose is the call under test and the diary is read
        // after it.
        var test = new TestWorld();
        var diary = new SceneObject("holder").AddComponent<Diary>();
        test.Step();
        diary.Lines.Clear();

        test.Dispose();

        Assert.Equal(["focus False", "quit", "disabled", "destroyed"], diary.Lines);
    }

    private sealed class Pointer : Component
    {
        [Optional] public SceneObject? Target { get; set; }
    }

    private sealed class Thrower : Component
    {
        protected internal override void OnUpdate() => throw new InvalidOperationException("broken");
    }

    private sealed class Diary : Component
    {
        public List<string> Lines { get; } = [];

        protected override void OnCreated() => Lines.Add("created");

        protected override void OnEnabled() => Lines.Add("enabled");

        protected internal override void OnStarted() => Lines.Add("started");

        protected internal override void OnUpdate() => Lines.Add("update");

        protected internal override void OnLateUpdate() => Lines.Add("late update");

        protected override void OnDisabled() => Lines.Add("disabled");

        protected override void OnDestroyed() => Lines.Add("destroyed");

        protected override void OnApplicationFocus(bool hasFocus)
        {
            // Only the loss of focus is written down, so gaining it adds no line to the expected
            // lists.
            if (!hasFocus) Lines.Add("focus False");
        }

        protected override void OnApplicationQuit() => Lines.Add("quit");
    }
}
