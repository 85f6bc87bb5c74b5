/*
 * Checks how WindowSight judges whether a window can be seen, from the calls of Minimize and
 * Restore and from what each question tells it: hidden or not, with or without the keys, and when.
 * Time is passed in, so nothing waits. xUnit makes a new instance for each test, so _sight starts
 * without a past.
 */
using Engine.Windowing;

namespace Engine.Tests.Windowing;

public class WindowSightTests
{
    private readonly WindowSight _sight = new();

    [Fact]
    public void A_minimised_window_is_out_of_sight_until_it_is_said_to_be_back()
    {
        _sight.Minimize(At(5));
        // Keys half a second after minimising do not bring the window back, nor does time alone.
        Assert.False(IsInSight(hasKeys: true, At(5.5)));
        Assert.False(IsInSight(hasKeys: false, At(60)));

        _sight.Restore();

        Assert.True(IsInSight(hasKeys: false, At(61)));
    }

    [Fact]
    public void A_window_that_gets_the_keys_is_in_sight_however_often_it_was_minimised()
    {
        for (var i = 0; i < 20; i += 10)
        {
            _sight.Minimize(At(i));
            Assert.False(IsInSight(hasKeys: false, At(i + 5)));
            Assert.True(IsInSight(hasKeys: true, At(i + 6)));
            // The keys at i + 6 have ended the minimised state, so losing them again changes
            // nothing.
            Assert.True(IsInSight(hasKeys: false, At(i + 7)));
        }
    }

    [Fact]
    public void A_window_that_only_moves_to_another_display_stays_in_sight()
    {
        Assert.True(_sight.IsInSight(isHidden: true, hasKeys: true, At(5)));
        Assert.True(_sight.IsInSight(isHidden: true, hasKeys: true, At(5.4)));
        Assert.True(IsInSight(hasKeys: true, At(5.5)));

        Assert.True(_sight.IsInSight(isHidden: true, hasKeys: false, At(8)));
        // Hidden without the keys is forgiven at 8, but no longer one second later.
        Assert.False(_sight.IsInSight(isHidden: true, hasKeys: false, At(9)));
    }

    [Fact]
    public void A_minimised_window_that_the_desktop_shows_again_is_in_sight_without_the_keys()
    {
        _sight.Minimize(At(5));
        // The window has to be reported hidden first; in the test with Restore it never was, and
        // being shown did not count.
        Assert.False(_sight.IsInSight(isHidden: true, hasKeys: false, At(6)));

        Assert.True(IsInSight(hasKeys: false, At(9)));
    }

    private static TimeSpan At(double seconds) => TimeSpan.FromSeconds(seconds);

    private bool IsInSight(bool hasKeys, TimeSpan now) => _sight.IsInSight(isHidden: false, hasKeys, now);
}
