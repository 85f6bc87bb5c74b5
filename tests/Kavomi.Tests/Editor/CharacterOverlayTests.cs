using System.Numerics;
using UIManaging.Pages.LevelEditor;

namespace Kavomi.Tests.Editor;

public class CharacterOverlayTests
{
    [Theory]
    [InlineData(new float[] { -200, 0, 200 }, new float[] { -200, 0, 200 })]
    [InlineData(new float[] { 0, 40 }, new float[] { -30, 70 })]
    [InlineData(new float[] { 0, 0, 0 }, new float[] { -100, 0, 100 })]
    [InlineData(new float[] { 300, 300 }, new float[] { 200, 300 })]
    public void Buttons_of_characters_that_stand_close_together_make_room_for_each_other(float[] wanted, float[] shown)
    {
        Vector2[] places = [.. wanted.Select(x => new Vector2(x, 0))];

        CharacterOverlaysPanel.Spread(places, new Vector2(100), reach: 300);

        Assert.All(places.Zip(shown), pair => Assert.Equal(pair.Second, pair.First.X, tolerance: 1));
    }
}
