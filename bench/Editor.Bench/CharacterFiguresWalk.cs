/*
 * Walks through the character editor as a user and reports frames until a chosen garment is worn,
 * the cost of a frame while a slider is dragged, and frames until a moved slider takes effect. Run
 * opens the editor and finds the avatar, whose events tell when a change has arrived.
 * MeasureSlider takes its frame times from a FrameTimer and hands the slider's place on to
 * MeasureDelay.
 */
using System.Numerics;
using Engine.Avatars;
using Engine.Input;
using Engine.Windowing;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Walk;

/// <summary>How soon the character editor shows what the user does, and what dragging a slider costs.</summary>
internal sealed class CharacterFiguresWalk : Walk
{
    private const long JEANS = 12202, JOGGERS = 12203;
    private const int ROUNDS = 6;
    private const int FRAMES = 40;

    private User _user = null!;
    private WardrobeUser _wardrobe = null!;
    private Avatar _avatar = null!;

    protected override void Run() => VisitAs("sunny", user =>
    {
        (_user, _wardrobe) = (user, new WardrobeUser(user));
        _wardrobe.OpenFromFeed();
        _avatar = user.WaitFor<Avatar>();
        MeasureItems();
        MeasureSlider();
    });

    /// <summary>The first round brings the items onto the disk.</summary>
    private void MeasureItems()
    {
        _wardrobe.Browse("Clothes", "Bottoms");
        _wardrobe.PutOn(JEANS);
        _wardrobe.PutOn(JOGGERS);
        // The joggers went on last, so round 0 takes the jeans and each round chooses the item
        // that is not worn; otherwise CountFrames would wait for a change that does not come.
        var counts = Enumerable.Range(0, ROUNDS).Select(round => (double)CountFrames(round % 2 == 0 ? JEANS : JOGGERS)).ToArray();
        Report($"frames until an item shows ({string.Join(' ', counts)})", Median(counts), 3);
    }

    private int CountFrames(long itemId)
    {
        _user.Watch(1);
        var cell = _user.Locate(Target.Of<WardrobeUIItem>(cell => cell.Entity?.Id == itemId));
        var worn = _avatar.Wardrobe["Pants"];
        var isShown = false;
        _avatar.CharacterUpdated += OnUpdated;
        _user.Finger.Tap(cell);
        // Counting starts at 1: an item that shows after two steps gives 3.
        var count = 1;
        for (; !isShown; count++) _user.Step();
        _avatar.CharacterUpdated -= OnUpdated;
        return count;

        // An update counts when the slot holds something other than before the tap; once seen, it
        // stays seen.
        void OnUpdated(AvatarData data) => isShown |= _avatar.Wardrobe.TryGetValue("Pants", out var now) && now != worn;
    }

    private void MeasureSlider()
    {
        _wardrobe.Browse("Body", "Build");
        var timer = new FrameTimer(_user);
        var slider = _user.Locate(Target.Of<AdjustmentItemWithSlider>().At(0));
        var (still, dragged) = (new List<double>(), new List<double>());
        for (var round = 0; round < ROUNDS; round++)
        {
            still.AddRange(timer.Measure(FRAMES));
            _user.Finger.Press(slider);
            // Queued just before the step that handles it, one move a frame, swinging up to 200 to
            // either side: frame 0 gives 0, frame 5 about 199.5.
            dragged.AddRange(timer.Measure(FRAMES, frame => InputQueue.Current.Add(new PointerMoved(
                0, InputQueue.Current.Viewport.ToWindow(slider + new Vector2(200 * MathF.Sin(frame * 0.3f), 0))))));
            _user.Finger.Release(slider);
            _user.Watch(0.5);
        }

        Report($"a frame while a slider is dragged against one without ({Median(still):F1} ms)", Median(dragged) / Median(still), 1.5);
        MeasureDelay(slider);
    }

    private void MeasureDelay(Vector2 slider)
    {
        var isShown = false;
        _avatar.DnaUpdated += _ => isShown = true;
        _user.Finger.Press(slider);
        // Cleared again after the press, which may itself update the DNA; the count is to start
        // from the move.
        isShown = false;
        _user.Finger.MoveTo(slider + new Vector2(150, 0));
        var count = 1;
        for (; !isShown; count++) _user.Step();
        _user.Finger.Release(slider);
        Report("frames until a moved slider shows", count, 3);
    }
}
