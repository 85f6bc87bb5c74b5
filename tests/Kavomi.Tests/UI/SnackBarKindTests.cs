/*
 * Runs the kinds of snack bar that the program ships inside the gallery's scene, with its real
 * container, tabs and input services. The constructor loads the scene and takes the
 * SnackBarManager from its container; tests show a configuration, step frames at 30 a second and
 * look at the bar, the back key or the share target. A Time of 60 keeps a bar standing for a whole
 * test, while a short one lets it leave by itself.
 */
using System.Numerics;
using Engine.Device;
using Engine.Files;
using Engine.Input;
using Kavomi.Gallery;
using Modules.InputHandling;
using UIManaging.SnackBarSystem;
using UIManaging.SnackBarSystem.Configurations;
using UIManaging.SnackBarSystem.SnackBars;

namespace Kavomi.Tests.UI;

/// <summary>The snack bars that ship with the program, in the gallery's scene.</summary>
public sealed class SnackBarKindTests : IDisposable
{
    private readonly AppWorld _app = new();
    private readonly Finger _finger = new(World.Current);
    private readonly Container _services;
    private readonly SnackBarManager _bars;

    public SnackBarKindTests()
    {
        _services = World.Current.Scenes.Load("app/scenes/gallery").Container!;
        _bars = _services.Resolve<SnackBarManager>();
    }

    /// <summary>
    /// Measures the bar's first child, not the bar's own rect. Single throws when no bar or more
    /// than one exists, so call it only while exactly one is there.
    /// </summary>
    private Rect ShownBar => _bars.GetComponentsInChildren<SnackBar>().Single().Transform.GetChild(0).SceneObject.Rect!.GetWorldRect();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void A_bar_comes_to_rest_below_title_and_tabs_and_is_as_wide_as_its_text()
    {
        var tabs = World.Current.Scenes.FindComponent<Tabs>()!.SceneObject.Rect!.GetWorldRect();

        _bars.Show(new FailSnackBarConfiguration { Title = "No", Time = 60 });
        _app.Step(30);

        // The bar's upper edge may lie at most 40 units under the tabs and must not overlap them.
        // A two-letter title keeps the width well below that of the screen.
        Assert.InRange(ShownBar.YMax, tabs.YMin - 40, tabs.YMin);
        Assert.InRange(ShownBar.Width, 100, 250);
    }

    [Fact]
    public void Every_bar_comes_and_goes_without_an_error()
    {
        foreach (var bar in GalleryPopups.CreateSnackBars(World.Current.Scenes.Find("Gallery")!.Container!))
        {
            // A tenth of a second is three frames, so thirty are enough for a bar to come, stand
            // and go before the next is shown.
            bar.Time = 0.1f;
            _bars.Show(bar);
            _app.Step(30);
        }

        Assert.Empty(_app.Logged.Select(entry => entry.Text));
    }

    [Fact]
    public void A_bar_can_be_swiped_away_while_a_page_has_switched_its_gestures_off()
    {
        // Switches off the gestures of pages only; the swipe on the bar has to work regardless.
        _services.Resolve<IInputManager>().Enable(false);
        _bars.Show(new FailSnackBarConfiguration { Title = "x", Time = 60 });
        _app.Step(30);

        _finger.Drag(ShownBar.Center, ShownBar.Center + new Vector2(0, 200));
        _app.Step(30);

        Assert.False(_bars.IsShowing(SnackBarType.Fail));
    }

    [Fact]
    public void The_back_key_rests_for_as_long_as_assets_load()
    {
        // The cast is needed because IsActive is read from the concrete handler.
        var backKey = (UserSystemInputEventHandler)_services.Resolve<IBackButtonEventHandler>();
        _bars.Show(new AssetLoadingSnackBarConfiguration { Time = 1 });
        // No frame has passed yet: the key must rest from the moment of Show, not from the bar's
        // arrival.
        Assert.False(backKey.IsActive);

        // Three seconds cover the one that the bar stands and its way in and out.
        _app.Step(90);
        Assert.True(backKey.IsActive);
    }

    [Fact]
    public void The_back_key_rests_on_when_other_assets_are_chosen_meanwhile()
    {
        var backKey = (UserSystemInputEventHandler)_services.Resolve<IBackButtonEventHandler>();
        var former = _bars.Show(new AssetLoadingSnackBarConfiguration { Time = 60 })!;
        _app.Step(30);

        // The former bar is still leaving when the next one is asked for. Its end must not wake
        // the back key, since the new bar stands for another minute.
        former.TryHide();
        _bars.Show(new AssetLoadingSnackBarConfiguration { Time = 60 });
        _app.Step(60);

        Assert.False(backKey.IsActive);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_tap_on_a_published_video_shares_its_file(bool exists)
    {
        var source = Path.Combine(World.Current.Settings.DataFolder, "source.mp4");
        // In the other case the file is missing, and the bar must go without anything being
        // shared.
        if (exists) SafeFile.WriteAllText(source, "film");
        ShareContent? shared = null;
        // Takes the place of the system's share dialog and reports success at once.
        ShareTarget.Current.Show = content =>
        {
            shared = content;
            return Task.FromResult(ShareResult.Shared);
        };
        _bars.Show(new VideoPublishedSnackBarConfiguration { SharingUrl = new Uri(source).AbsoluteUri, Time = 1 });
        // Less than the one second that the bar stands, so it is still there for the tap.
        _app.Step(20);

        _finger.Tap(ShownBar.Center);
        _app.StepUntil(() => !_bars.IsShowing(SnackBarType.VideoPublished) && (shared is not null) == exists);

        // Compares the content, not the path, so the file that is handed over may be a copy.
        Assert.Equal(exists ? "film" : null, shared is null ? null : File.ReadAllText(shared.Files.Single()));
    }
}
