/*
 * Tries single pieces of the interface on a PieceBench, each put there from its template: a wheel,
 * a click detector, the coin balance, thumbnails, page dots and a page header. Input comes from
 * the bench's finger, pictures from a Backend whose GetThumbnailAsync each test answers itself.
 * Movements and loading need frames, so tests step a set number or wait with StepUntil for the
 * state they expect.
 */
using System.Numerics;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;
using SDL;
using UIManaging.Common;
using UIManaging.Common.Args.Buttons;
using UIManaging.Common.PageHeader;
using UIManaging.Common.ScrollSelector;
using UIManaging.Pages.Common.UsersManagement;

namespace Kavomi.Tests.UI;

public sealed class ToolkitPieceTests : IDisposable
{
    private readonly PieceBench _bench = new();

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void A_wheel_begins_at_its_word_and_rests_at_the_next_one()
    {
        var wheel = _bench.Put<ScrollSelectorView>("Wheel", new(500, 560));
        _bench.Step();
        var rested = new List<int>();
        // Starts at 11, the last of twelve words, so the wheel has to begin at its very end.
        wheel.Initialize(new ScrollSelectorModel([.. Enumerable.Range(0, 12).Select(number => $"word {number}")], 11));
        _bench.Step(20);
        Assert.Equal(11, wheel.SelectedIndex);

        // Subscribed only after the wheel has settled, which keeps its first rest out of the list.
        wheel.OnScrollerSnappedEvent += rested.Add;
        var middle = ((RectTransform)wheel.Transform).GetWorldRect().Center;
        _bench.Finger.Press(middle);
        // Pulls down by 130 units in small moves, as a hand would, which brings the word before
        // into the middle.
        for (var y = 0; y >= -130; y -= 10) _bench.Finger.MoveTo(middle + new Vector2(0, y));
        // The finger lies still before it lifts, so that the way it went decides and not its
        // speed.
        _bench.Step(20);
        _bench.Finger.Release(middle + new Vector2(0, -130));
        _bench.Step(40);

        // Distinct allows the same rest to be told twice, but a stop at any other word fails.
        Assert.Equal(10, Assert.Single(rested.Distinct()));
    }

    [Fact]
    public void A_quick_drag_is_no_quick_click()
    {
        var clicks = 0;
        var slider = _bench.Put<Slider>("SliderBar", new(600, 88));
        slider.SceneObject.AddComponent<QuickClickDetector>().Clicked += () => clicks++;
        var middle = ((RectTransform)slider.Transform).GetWorldRect().Center;

        _bench.Finger.Tap(middle);
        Assert.Equal(1, clicks);

        // No frame passes between press and release, so this is as quick as the tap. Only the 100
        // units of movement can tell them apart.
        _bench.Finger.Press(middle);
        _bench.Finger.MoveTo(middle + new Vector2(100, 0));
        _bench.Finger.Release(middle + new Vector2(100, 0));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void New_coins_are_counted_into_the_balance()
    {
        _bench.Put<UserBalanceView>("UserBalance");
        _bench.Services.Resolve<LocalUserDataHolder>().AddSoftCurrency(100);
        _bench.Step(5);
        // The sum must not jump to its end: after 5 frames it is still counting, and by 25 it has
        // arrived.
        Assert.False(_bench.Shows("100"));

        _bench.Step(20);
        Assert.True(_bench.Shows("100"));
    }

    [Fact]
    public void A_picture_goes_with_the_thing_that_it_shows()
    {
        var pictures = new List<Texture>();
        var asked = new List<object?>();
        _bench.Backend.On(nameof(IRavura.GetThumbnailAsync), call =>
        {
            // The second argument of the call is the resolution that is wanted.
            asked.Add(call[1]);
            pictures.Add(new Texture(2, 2));
            return Task.FromResult(new GetAssetResult(pictures[^1], null, null, null));
        });
        var loader = _bench.Put<ThumbnailLoader>("Thumbnail");

        loader.Initialize(Thing(Resolution._256x256, Resolution._512x512));
        // Comes before any frame has passed, so the first picture is replaced at once and has to
        // be destroyed.
        loader.Initialize(Thing(Resolution._128x128));
        _bench.Step();

        // Of 256 and 512 the loader asks for 256 alone; one call is made for each Initialize.
        Assert.Equal([Resolution._256x256, Resolution._128x128], asked);
        Assert.Equal([true, false], pictures.Select(picture => picture.IsDestroyed));
        Assert.Same(pictures[1], loader.GetComponent<RawImage>()!.Texture);
    }

    [Fact]
    public void A_picture_of_an_asset_that_did_not_come_is_loaded_again()
    {
        var picture = new Texture(2, 2);
        // Exactly two answers, a failure and then a picture. A third request would find the queue
        // empty and throw.
        var answers = new Queue<GetAssetResult>([new GetAssetResult("no connection"), new GetAssetResult(picture, null, null, null)]);
        _bench.Backend.On(nameof(IRavura.GetThumbnailAsync), _ => Task.FromResult(answers.Dequeue()));
        var thumbnail = _bench.Put<AssetThumbnail>("AssetThumbnail");

        thumbnail.Show(Thing(Resolution._128x128));

        _bench.StepUntil(() => thumbnail.GetComponentsInChildren<RawImage>().Any(image => image.Texture == picture));
    }

    [Fact]
    public void A_moving_picture_of_an_asset_plays()
    {
        using var gif = new MemoryStream();
        var encoder = new GifEncoder(gif, width: 2, height: 2, secondsPerFrame: 0.1);
        // Two blank frames of four bytes a pixel, 16 bytes each; with a single one there would be
        // nothing to play.
        for (var frame = 0; frame < 2; frame++) encoder.AddFrame(new byte[2 * 2 * 4]);
        encoder.Finish();
        _bench.Backend.On(
            nameof(IRavura.GetThumbnailAsync), _ => Task.FromResult(new GetAssetResult(gif.ToArray(), null, null, null)));
        var thumbnail = _bench.Put<AssetThumbnail>("AssetThumbnail");

        thumbnail.Show(Thing(Resolution._128x128));

        var (player, image) = (thumbnail.GetComponent<GifPlayer>()!, thumbnail.GetComponent<RawImage>()!);
        // Waits for full opacity too, so the picture must have finished fading in and not just be
        // playing.
        _bench.StepUntil(() => player.IsPlaying && image.Texture == player.Texture && image.Color.A == 1);
    }

    [Fact]
    public void Dots_mark_the_item_in_view_of_a_list_that_was_empty_first()
    {
        var dots = _bench.Put<ListPositionIndicator>("PageDots");
        // The empty list comes first because the dots must be made later, when the count grows
        // from 0 to 3.
        dots.Refresh(0, 0);
        dots.Refresh(3, 0);
        _bench.Step(20);

        // The item in view has a dot of 48, wider than the others at 14, once the change of width
        // has run its course.
        Assert.Equal([48, 14, 14], dots.GetComponentsInChildren<Image>().Select(dot => dot.Rect.Width));
    }

    [Fact]
    public void The_back_key_leads_out_while_the_header_takes_no_taps()
    {
        var header = _bench.Put<PageHeaderActionView>("PageActionHeader");
        var timesLeft = 0;
        header.Init(new PageHeaderActionArgs("Drafts", new ButtonArgs("", () => timesLeft++), null));

        // Blocks taps on the back button only; Escape must still run the same action, once for
        // each press.
        header.PageHeaderView.SetBackButtonInteractivity(false);
        _bench.Finger.Press(SDL_Keycode.SDLK_ESCAPE);
        Assert.Equal(1, timesLeft);

        header.PageHeaderView.SetBackButtonInteractivity(true);
        _bench.Finger.Press(SDL_Keycode.SDLK_ESCAPE);
        Assert.Equal(2, timesLeft);
    }

    /// <summary>
    /// Makes a thing with one thumbnail file for each resolution, in the order given, which is what
    /// the loaders choose from.
    /// </summary>
    private static CharacterInfo Thing(params Resolution[] resolutions) =>
        new() { Files = [.. resolutions.Select(resolution => new Ravura.Models.Common.FileInfo("", FileType.Thumbnail, resolution))] };
}
