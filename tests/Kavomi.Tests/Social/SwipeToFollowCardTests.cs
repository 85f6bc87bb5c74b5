/*
 * Checks that a swipe on a follow card counts only when the finger is lifted. The bench presses
 * and moves the finger, then the gesture ends either with a release or with a cancel event from
 * the system.
 */
using System.Numerics;
using Engine.Input;
using Engine.Windowing;
using Kavomi.Tests.UI;
using UIManaging.Pages.Common.FollowersManagement;

namespace Kavomi.Tests.Social;

public sealed class SwipeToFollowCardTests : IDisposable
{
    private static readonly Vector2 START = new(540, 960);
    /// <summary>
    /// 400 units to the right of the start at the same height; a release here must report true,
    /// which means follow.
    /// </summary>
    private static readonly Vector2 END = new(940, 960);

    private readonly PieceBench _bench = new();

    public void Dispose() => _bench.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_swipe_follows_unless_the_system_takes_it_for_itself(bool isTakenAway)
    {
        var chosen = new List<bool>();
        var card = _bench.Put<SwipeToFollowUserCard>("SwipeToFollowUserCard");
        card.Initialize(PieceBench.Person(1));
        card.MoveTo(depth: 0, isAnimated: false);
        card.Chosen = (_, follows) => chosen.Add(follows);
        _bench.Step();

        _bench.Finger.Press(START);
        _bench.Finger.MoveTo(END);
        // Cancel events carry window coordinates, so the point is converted from the viewport
        // first. After it the callback must not run at all, not even with false.
        if (isTakenAway) InputQueue.Current.Add(new PointerCanceled(0, InputQueue.Current.Viewport.ToWindow(END)));
        else _bench.Finger.Release(END);
        _bench.Step();

        Assert.Equal(isTakenAway ? [] : [true], chosen);
    }
}
