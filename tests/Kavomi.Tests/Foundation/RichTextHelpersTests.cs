/*
 * Tests links, line breaks and alignments of rich text on a real Label inside a canvas. Tap turns
 * a link's first letter into a point on the screen and sends a finger there, so the link
 * components get their input the way they do from a user. The label's text has to be set before
 * Tap, which reads the letters laid out from it.
 */
using System.Numerics;
using Common;
using Engine.Device;
using Engine.Input;
using Extensions;
using Ravura.Models.ClientServer.Level.Full;

namespace Kavomi.Tests.Foundation;

public sealed class RichTextHelpersTests : IDisposable
{
    private readonly AppWorld _app = new();
    private readonly Label _label;

    public RichTextHelpersTests()
    {
        _label = SceneObject.CreateRect("Page").AddComponent<Canvas>().SceneObject.AddComponent<Label>();
        (_label.Wraps, _label.Alignment) = (true, TextAlignment.TopLeft);
    }

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData(-5, "https://kavomi.example")]
    [InlineData(-15, null)]
    public void A_tap_close_to_a_link_opens_it(float beside, string? expected)
    {
        // Takes the place of the world's browser and notes the addresses it is told to open.
        var browser = new NotedBrowser();
        World.Current.Set<Browser>(browser);
        _label.Text = "See     <link=\"https://kavomi.example\">here</link>     or <link=\"file:///etc/passwd\">there</link>";
        _label.SceneObject.AddComponent<RichTextLinksOpener>();

        // Five units to the left of the link still count as a hit, fifteen do not. The second link
        // is hit squarely, but its file address must not reach the browser.
        Tap(_label.Links[0], beside);
        Tap(_label.Links[1], 1);

        Assert.Equal(expected is null ? [] : [new Uri(expected)], browser.Opened);
    }

    [Fact]
    public void Others_can_hear_of_a_tapped_link()
    {
        var heard = new List<string>();
        _label.Text = "By <link=\"mention:42\">@ann</link>";
        _label.SceneObject.AddComponent<RichTextLinkHandler>().HyperlinkHandled += (id, text) => heard.Add($"{id} {text}");

        Tap(_label.Links[0], 1);

        Assert.Equal(["mention:42 @ann"], heard);
    }

    [Fact]
    public void Wrapped_lines_are_told_from_those_that_the_text_breaks()
    {
        // The large right margin leaves so little width that "wonderful world" has to wrap.
        _label.Rect.Stretch(right: 780);
        _label.Text = "😀 Hello\n<b>wonderful</b> world";

        // The label counts laid-out characters, while the string also holds the tags and two chars
        // for the emoji, so the indexes must be converted before inserting. Only the break before
        // "world" is added; the one after "Hello" is there already.
        var wraps = _label.ConvertCharacterInfoToStringIndexes(_label.GetExpectedNewLineIndexes());

        Assert.Equal("😀 Hello\n<b>wonderful</b> \nworld", _label.Text.InsertNewLinesIfNotAdded(wraps));
    }

    [Fact]
    public void A_caption_knows_three_alignments()
    {
        // Each caption alignment must survive the way there and back; Justified has no counterpart
        // and throws.
        Assert.All(Enum.GetValues<CaptionTextAlignment>(), alignment => Assert.Equal(alignment, alignment.ToRichTextAlignment().ToCaptionTextAlignment()));
        Assert.Throws<ArgumentOutOfRangeException>("alignment", () => TextAlignment.Justified.ToCaptionTextAlignment());
    }

    private void Tap(LinkInfo link, float beside)
    {
        // The point lies at half the letter's height, and a negative distance puts it to the left
        // of the link.
        var letter = _label.Letters[link.FirstLetter];
        var place = _label.Transform.TransformPoint(new Vector3(letter.Left + beside, (letter.Ascender + letter.Descender) / 2, 0));
        new Finger(World.Current).Tap(new Vector2(place.X, place.Y));
    }
}
