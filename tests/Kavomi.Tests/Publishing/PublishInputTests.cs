/*
 * Checks the rules for what a user brings to a publication from outside: a gallery file, a typed
 * link and a web link to the program. The three theories are independent, share no state and start
 * no program; each row passes one input to one call or set of readers and compares the answer.
 * Many rows sit right on a limit or differ from a neighbour in one detail, so a changed row may
 * drop the rule it stands for.
 */
using Engine.Device;
using Models;
using Modules.DeepLinking;
using Navigation.Args;
using UIManaging.Pages.PublishPage;

namespace Kavomi.Tests.Publishing;

public sealed class PublishInputTests
{
    /// <summary>
    /// The order of the checks matters: a.m4v with one byte over 52,428,800 is TooBig, though its
    /// format is wrong too. Exactly 52,428,800 bytes and 60,000 ms still pass, and so does an
    /// ending in capitals.
    /// </summary>
    [Theory]
    [InlineData("a.MOV", 52_428_800, 60_000, null)]
    [InlineData("a.m4v", 52_428_801, 1000, "TooBig")]
    [InlineData("a.m4v", 1, 1000, "WrongFormat")]
    [InlineData("a.mp4", 1, 60_001, "TooLong")]
    public void A_file_is_refused_for_the_first_limit_that_it_breaks(string path, long bytes, long milliseconds, string? refusal) =>
        Assert.Equal(refusal, UploadGalleryVideoService.Check(path, bytes, new VideoProperties(360, 640, milliseconds, 0))?.ToString());

    /// <summary>
    /// The host must be discord.gg itself: discord.gg.example.com merely begins with it and counts
    /// as OtherLink.
    /// </summary>
    [Theory]
    [InlineData("", ExternalLinkType.Invalid)]
    [InlineData("no link", ExternalLinkType.Invalid)]
    [InlineData("discord.gg/crew", ExternalLinkType.Discord)]
    [InlineData("discord.gg.example.com/crew", ExternalLinkType.OtherLink)]
    [InlineData("http://example.com/me", ExternalLinkType.OtherLink)]
    public void Typed_links_are_told_apart(string link, ExternalLinkType type) => Assert.Equal(type, ExternalLinks.GetLinkType(link));

    /// <summary>
    /// A path inside the query, such as to=/season/1, must not be read, and the last number doesn't
    /// fit into a long.
    /// </summary>
    [Theory]
    [InlineData("https://kavomi.example/@ann.b+c/abc", "ann.b+c")]
    [InlineData("https://kavomi.example/@ann?utm_source=x&to=/season/1", "ann")]
    [InlineData("https://kavomi.example/@ann b", "")]
    [InlineData("https://kavomi.example/video/v_Ab3", "Ab3")]
    [InlineData("https://kavomi.example/video/v_Ab3?fbclid=1#top", "Ab3")]
    [InlineData("https://kavomi.example/video/V_Ab3", "")]
    [InlineData("https://kavomiXexample/video/v_Ab3", "")]
    [InlineData("https://kavomi.example/season/12", "12")]
    [InlineData("https://kavomi.example/season/99999999999999999999", "")]
    public void A_link_names_one_thing_or_nothing(string link, string named)
    {
        var links = new WebLinks("kavomi.example");

        // Joining the three answers also catches a link that two readers accept: the result would
        // be longer than the one expected name.
        Assert.Equal(named, links.ReadNickname(link) + links.ReadShareKey(link) + links.ReadSeasonId(link));
    }
}
