/*
 * Checks small helpers that need no engine world: a delay that can be cancelled, matching against
 * open generic types, messages of silent errors and the pattern for video links. The tests are
 * independent of each other and share no state.
 */
using System.Text.RegularExpressions;
using Common;
using Common.Exceptions;
using Extensions;

namespace Kavomi.Tests.Foundation;

public class SharedHelpersTests
{
    [Fact]
    public async Task A_cancelled_delay_ends_early_and_quietly()
    {
        using var source = new CancellationTokenSource(millisecondsDelay: 20);

        // The token ends the delay after 20 ms. Should it be ignored, WaitAsync fails the test
        // after 30 s; an exception from the cancellation would surface at this await.
        await Extensions.TaskExtensions.DelayWithoutThrowingCancellingException(60_000, source.Token).WaitAsync(TimeSpan.FromSeconds(30));

        Assert.True(source.IsCancellationRequested);
    }

    /// <summary>
    /// Base classes and interfaces count, so Names matches both open types. A closed interface as
    /// the target does not match, even though List&lt;string&gt; implements it, and a null type
    /// gives false.
    /// </summary>
    [Theory]
    [InlineData(typeof(List<string>), typeof(List<>), true)]
    [InlineData(typeof(string), typeof(List<>), false)]
    [InlineData(typeof(string), typeof(string), true)]
    [InlineData(typeof(Names), typeof(List<>), true)]
    [InlineData(typeof(Names), typeof(IEnumerable<>), true)]
    [InlineData(typeof(List<string>), typeof(IEnumerable<string>), false)]
    [InlineData(null, typeof(List<>), false)]
    public void A_type_is_matched_with_a_generic_one(Type? given, Type generic, bool expected) =>
        Assert.Equal(expected, given.IsAssignableToGenericType(generic));

    [Fact]
    public void Silent_errors_carry_their_tag_and_ticket()
    {
        // Without a text only the tag remains; the exception puts its number between the tag and
        // the text.
        Assert.Equal("KAVOMI_SILENT_EXC:", SilentErrorsHelper.BuildSilentErrorMessage(""));
        Assert.Equal("KAVOMI_SILENT_EXC:KAVO-7849:x", new SilentException(7849, "x").Message);
    }

    /// <summary>
    /// The dot in the host must be matched literally, and nothing may follow the video's key.
    /// </summary>
    [Theory]
    [InlineData("https://web.kavomi.example/video/a_B7", true)]
    [InlineData("https://webXkavomi.example/video/a_B7", false)]
    [InlineData("https://web.kavomi.example/video/a_B7/more", false)]
    public void Only_links_of_our_own_host_open_a_video(string link, bool expected) =>
        Assert.Equal(expected, Regex.IsMatch(link, Constants.Regexes.VIDEO_LINK));

    private sealed class Names : List<string>;
}
