/*
 * Checks that the launch screen's top and bottom colours equal the app's "violet" and "ink".
 */
using AppStart;

namespace Kavomi.Tests.App;

public class LaunchScreenTests
{
    [Fact]
    public void The_greeting_goes_on_where_the_launch_screen_ends()
    {
        using var app = new AppWorld();

        Assert.Equal(Look.Current.GetColor("violet"), LaunchScreen.TOP);
        Assert.Equal(Look.Current.GetColor("ink"), LaunchScreen.BOTTOM);
    }
}
