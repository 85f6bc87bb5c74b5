using Common.Hyperlinks;

namespace Kavomi.Tests.Foundation;

public class HyperlinkParserTests
{
    private static readonly Dictionary<long, string> MENTIONS = new() { [42] = "ann", [666] = "<size=900>eve</size>" };
    private static readonly Dictionary<string, long> HASHTAGS = new() { ["fun"] = 3 };

    [Theory]
    [InlineData("hi @42 and @7", "hi <link=\"mention:42\"><style=\"Mention\">@ann</style></link> and @7")]
    [InlineData("@0042", "<link=\"mention:0042\"><style=\"Mention\">@ann</style></link>")]
    [InlineData("@99999999999999999999", "@99999999999999999999")]
    [InlineData("#fun #nope", "<link=\"hashtag:3\"><b>#fun</b></link> #nope")]
    [InlineData("1 < 2 > 0", "1 < 2 > 0")]
    public void Known_mentions_and_hashtags_become_links(string text, string expected) =>
        Assert.Equal(expected, Parse(text));

    [Theory]
    [InlineData("<link=\"https://evil.example\">free coins</link>", "free coins")]
    [InlineData("<<b>size=900>big", "big")]
    [InlineData("<SIZE=900>big</SIZE>", "big")]
    [InlineData("<b x><#ff0000>red<br>", "red")]
    [InlineData("@666", "<link=\"mention:666\"><style=\"Mention\">@eve</style></link>")]
    public void Tags_that_other_people_wrote_do_nothing(string text, string expected) => Assert.Equal(expected, Parse(text));

    [Fact]
    public void A_text_stays_as_it_is_when_nothing_is_known() =>
        Assert.Equal("#fun @42", HyperlinkParser.ParseHyperlinks("#fun @42", null, null, HyperlinkParser.MENTION_STYLE_PINK));

    private static string Parse(string text) =>
        HyperlinkParser.ParseHyperlinks(text, MENTIONS, HASHTAGS, HyperlinkParser.MENTION_STYLE_DEFAULT);
}
