/*
 * Fills a chat list with 100 messages of different heights and checks where they stand after
 * scrolling, inserting, replacing, growing and removing. The view is centred at 960 and 1000 high,
 * so its top is at 1460 and its bottom at 460, with Y pointing up. Changes are followed by a frame
 * or a finger move before places are read. Chat names each holder after its message, and Place
 * finds it by that name.
 */
using System.Numerics;
using Engine.UI;

namespace Engine.Tests.UI.Scrolling;

public class ListAdapterTests : UITest
{
    private readonly Chat _chat;

    public ListAdapterTests()
    {
        _chat = Add<Chat>(Page, 540, 960, 1000, 1000);
        // Heights run from 50 to 290 and repeat every seven items, so a list that assumed one
        // common length would put them in the wrong places.
        _chat.ResetItems(Enumerable.Range(0, 100).Select(index => new Message($"m{index}", 50 + index % 7 * 40)));
        Test.Step();
    }

    [Fact]
    public void Every_item_is_as_long_as_its_content()
    {
        // The two ones join the end of the view to the end of the item, so m99 rests on the bottom
        // edge at 460.
        _chat.ScrollTo(_chat.Items.Count - 1, 1, 1);
        Test.Step();

        Assert.Equal(99, _chat.LastVisibleIndex);
        Assert.Equal(460, Place("m99").YMin, 0.5f);
        Assert.Equal(Place("m99").YMax, Place("m98").YMin, 0.5f);
        Assert.Equal(_chat.Items[98].Height + 20, Place("m98").Height);
    }

    [Fact]
    public void The_last_item_of_an_empty_list_cannot_be_scrolled_to()
    {
        _chat.ResetItems([]);

        // On an empty list the index is -1. Both calls must ignore it and leave the position at 0.
        _chat.ScrollTo(_chat.Items.Count - 1, 1, 1);
        _chat.SmoothScrollTo(_chat.Items.Count - 1, 0.1f);
        Test.Step(10);

        Assert.Equal(0, _chat.ScrollPosition);
    }

    /// <summary>
    /// Ten messages of 300 + 20 put 3200 in front, yet m2 must not move on the screen.
    /// </summary>
    [Fact]
    public void Older_messages_at_the_start_move_nothing_on_the_screen()
    {
        _chat.ScrollPosition = 60;
        var before = Place("m2");

        _chat.InsertItemsAtStart([.. Enumerable.Range(0, 10).Select(index => new Message($"older{index}", 300))], freezeEndEdge: true);
        Test.Step(3);
        Assert.Equal(before, Place("m2"));

        Finger.Press(new Vector2(540, 960));
        Finger.MoveTo(new Vector2(540, 930));
        Finger.MoveTo(new Vector2(540, 830));
        // The finger goes down by 130, but the first 30 only start the drag, so the content
        // follows by 100. That is more than the 60 scrolled before, so older9 comes into view
        // above m0.
        Assert.Equal(before.YMin - 100, Place("m2").YMin, 0.5f);
        Assert.Equal(Place("m0").YMax, Place("older9").YMin, 0.5f);
    }

    [Fact]
    public void Older_messages_that_come_during_a_drag_leave_the_read_one_under_the_finger()
    {
        _chat.ScrollPosition = 300;
        Test.Step();
        Finger.Press(new Vector2(540, 960));
        Finger.MoveTo(new Vector2(540, 930));
        // Taken after the drag has begun, so only the last 100 units count. The insertion in
        // between must not disturb where the drag started from.
        var before = Place("m4");

        _chat.InsertItemsAtStart([.. Enumerable.Range(0, 10).Select(index => new Message($"older{index}", 300))], freezeEndEdge: true);
        Finger.MoveTo(new Vector2(540, 830));

        Assert.Equal(before.YMin - 100, Place("m4").YMin, 0.5f);
    }

    [Theory]
    [InlineData(2_000, true)]
    [InlineData(0, false)]
    public void What_is_read_stays_in_place_when_the_items_are_replaced_and_at_the_start_the_new_ones_show(float position, bool stays)
    {
        _chat.ScrollPosition = position;
        Test.Step();
        var (read, before) = (_chat.ShownTexts.First(), Place(_chat.ShownTexts.First()));

        // The key matches old and new items by text. At 2000 the changes all lie above the view:
        // 520 and 90 come in and the 190 of m3 goes, so the position has to shift by 420 for the
        // read item to stay.
        _chat.ReplaceItems([new("news", 500), new("more", 70), .. _chat.Items.Where(item => item.Text != "m3")], item => item.Text);
        Test.Step(2);

        Assert.Equal(!stays, _chat.ShownTexts.Contains("news"));
        if (stays) Assert.Equal(before, Place(read));
    }

    [Fact]
    public void An_item_that_grows_pushes_away_what_follows()
    {
        var (first, second) = (Place("m0"), Place("m1"));

        // The bubble grows without any change to the item, so the adapter has to notice the new
        // length from the layout.
        _chat.Grow("m0", 100);
        Test.Step();

        Assert.Equal(first.YMax, Place("m0").YMax);
        Assert.Equal(second.YMax - 100, Place("m1").YMax);
    }

    [Fact]
    public void Removed_items_leave_no_gap()
    {
        _chat.RemoveItem(1);
        Test.Step();

        Assert.Equal(Place("m0").YMin, Place("m2").YMax);
        Assert.DoesNotContain("m1", _chat.ShownTexts);
    }

    [Fact]
    public void What_is_in_view_stays_in_place_when_an_item_above_it_is_removed()
    {
        _chat.ScrollTo(50);
        Test.Step();
        var before = Place("m50");

        // The removed item is far above the view; its length must come off the position too, or
        // m50 would jump.
        _chat.RemoveItem(3);
        Test.Step();

        Assert.Equal(before, Place("m50"));
    }

    [Fact]
    public void A_smooth_scroll_arrives_though_lengths_are_only_guessed()
    {
        var isDone = false;

        // This joins the middle of the view to the start of the item, hence 960 for its top edge.
        // Items on the way get their length only when they are bound and laid out, so the target
        // can shift during the scroll.
        _chat.SmoothScrollTo(60, 0.3f, 0.5f, 0, () => isDone = true);
        Test.Step(15);

        Assert.True(isDone);
        Assert.Equal(960, Place("m60").YMax, 1f);
        _chat.ResetItems([]);
        // Index 0 does not exist in the emptied list; the call must not report an error.
        _chat.SmoothScrollTo(0, 0.4f);
        Assert.Empty(Test.Errors);
    }

    private Rect Place(string text) => _chat.Find(text).GetWorldRect();

    private sealed record Message(string Text, float Height);

    private sealed class Chat : ListAdapter<Message, Chat.Holder>
    {
        private readonly SceneObject _template = MakeTemplate();

        public IEnumerable<string> ShownTexts => Shown.Select(holder => holder.Root.Name);

        /// <summary>
        /// Single throws when the message is not shown or is shown twice, so each lookup also
        /// checks that.
        /// </summary>
        public RectTransform Find(string text) => Shown.Single(holder => holder.Root.Name == text).Root;

        public void Grow(string text, float by) => ((RectTransform)Find(text).GetChild(0)).SizeDelta += new Vector2(0, by);

        protected override Holder CreateHolder(int index) => Prepare(new Holder(), _template);

        protected override void UpdateHolder(Holder holder)
        {
            // A holder is used for different items, so its name is set at each update; Find and
            // ShownTexts depend on it.
            holder.Root.Name = holder.Root.SceneObject.Name = Items[holder.ItemIndex].Text;
            holder.Bubble.SizeDelta = new Vector2(100, Items[holder.ItemIndex].Height);
        }

        private static SceneObject MakeTemplate()
        {
            var template = SceneObject.CreateRect("message");
            // The padding adds 10 above and 10 below the bubble, which is the 20 the tests add to
            // a message's height.
            template.AddComponent<ColumnLayout>().Padding = new Padding(10, 10, 10, 10);
            SceneObject.CreateRect("bubble", template.Transform);
            return template;
        }

        public sealed class Holder : ItemViewsHolder
        {
            public RectTransform Bubble { get; private set; } = null!;

            /// <summary>
            /// Relies on the bubble being the template's first child.
            /// </summary>
            public override void CollectViews() => Bubble = (RectTransform)Root.GetChild(0);
        }
    }
}
