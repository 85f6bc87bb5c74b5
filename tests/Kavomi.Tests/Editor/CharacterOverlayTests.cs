/*
 * Checks CharacterOverlaysPanel.Spread, which moves the places in its first argument in place. The
 * second argument holds where the buttons stood before and decides their order as long as the
 * characters have not clearly passed each other.
 */
using System.Numerics;
using UIManaging.Pages.LevelEditor;

namespace Kavomi.Tests.Editor;

public class CharacterOverlayTests
{
    /// <summary>
    /// Buttons are 100 wide. For 0 and 40 the middle 20 is kept and each moves 50 from it, giving
    /// -30 and 70. For 300 twice this would give 250 and 350, so both shift left by 50 to stay
    /// within the reach of 300.
    /// </summary>
    [Theory]
    [InlineData(new float[] { -200, 0, 200 }, new float[] { -200, 0, 200 })]
    [InlineData(new float[] { 0, 40 }, new float[] { -30, 70 })]
    [InlineData(new float[] { 0, 0, 0 }, new float[] { -100, 0, 100 })]
    [InlineData(new float[] { 300, 300 }, new float[] { 200, 300 })]
    public void Buttons_of_characters_that_stand_close_together_make_room_for_each_other(float[] wanted, float[] shown)
    {
        var places = InLine(wanted);

        CharacterOverlaysPanel.Spread(places, InLine(wanted), new Vector2(100), reach: 300);

        Assert.All(places.Zip(shown), pair => Assert.Equal(pair.Second, pair.First.X, tolerance: 1));
    }

    /// <summary>
    /// The first button stood left of the second, at -50 and 50. Its character is now 30 or 50 to
    /// the right of the other one: 30 still keeps the old order, 50 swaps it.
    /// </summary>
    [Theory]
    [InlineData(30, false)]
    [InlineData(50, true)]
    public void Buttons_change_places_soon_after_their_characters_and_not_whenever_one_sways(float past, bool changes)
    {
        var places = InLine(past, 0);

        CharacterOverlaysPanel.Spread(places, InLine(-50, 50), new Vector2(100), reach: 300);

        Assert.Equal(changes, places[0].X > places[1].X);
    }

    private static Vector2[] InLine(params float[] places) => [.. places.Select(x => new Vector2(x, 0))];
}
