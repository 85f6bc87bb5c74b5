/*
 * Tests the parser that turns mentions and hashtags into links, using tables of known names and
 * ids. Some tests compare the marked-up string; another puts it on a label and compares what a
 * reader would see.
 */
using Common.Hyperlinks;

namespace Kavomi.Tests.Foundation;

public class HyperlinkParserTests
{
    private static readonly Dictionary<long, string> MENTIONS = new() { [42] = "ann", [666] = "<size=900>eve</size>", [9] = "" };
    private static readonly Dictionary<string, long> HASHTAGS = new() { ["fun"] = 3 };

    /// <summary>
    /// The id is read as a number, so 0042 finds 42, but the link keeps the digits as they were
    /// typed. A number too large for a long stays plain text, as does an unknown name.
    /// </summary>
    [Theory]
    [InlineData("hi @42 and @7", "hi <link=\"mention:42\"><style=\"Mention\">@ann</style></link> and @7")]
    [InlineData("@0042", "<link=\"mention:0042\"><style=\"Mention\">@ann</style></link>")]
    [InlineData("@99999999999999999999", "@99999999999999999999")]
    [InlineData("#fun #nope", "<link=\"hashtag:3\"><b>#fun</b></link> #nope")]
    public void Known_mentions_and_hashtags_become_links(string text, string expected) =>
        Assert.Equal(expected, Parse(text));

    [Theory]
    [InlineData("1 < 2 > 0")]
    [InlineData("<link=\"https://evil.example\">free coins</link>")]
    [InlineData("</noparse><<b>size=900>big</SIZE>")]
    [InlineData("<b x><#ff0000>red<br>")]
    public void Tags_that_other_people_wrote_only_show(string text)
    {
        using var world = new AppWorld();
        var label = SceneObject.CreateRect("Label", null).AddComponent<Label>();

        label.Text = Parse("@42 " + text);

        // The word joiner U+2060 has no visible shape and is taken out before comparing.
        Assert.Equal("@ann " + text, label.ShownText.Replace("\u2060", ""));
    }

    [Fact]
    public void Tags_in_a_nickname_do_nothing() =>
        Assert.Equal("<link=\"mention:666\"><style=\"Mention\">@eve</style></link>", Parse("@666"));

    [Fact]
    public void Somebody_without_a_name_is_someone_and_leads_nowhere()
    {
        using var world = new AppWorld();

        Assert.Equal("hi @someone", Parse("hi @9"));
    }

    [Fact]
    public void A_text_stays_as_it_is_when_nothing_is_known() =>
        Assert.Equal("#fun @42", HyperlinkParser.ParseHyperlinks("#fun @42", null, null, HyperlinkParser.MENTION_STYLE_PINK));

    private static string Parse(string text) =>
        HyperlinkParser.ParseHyperlinks(text, MENTIONS, HASHTAGS, HyperlinkParser.MENTION_STYLE_DEFAULT);
}
