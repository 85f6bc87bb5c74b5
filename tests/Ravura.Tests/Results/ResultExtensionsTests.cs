/*
 * Checks that a text under errorCode or ErrorCode in a JSON message is found, and that other
 * values, other JSON, plain text and no message give an empty code.
 */
using Extensions;
using Ravura.Results;

namespace Ravura.Tests.Results;

public class ResultExtensionsTests
{
    [Theory]
    [InlineData("""{"errorCode":"A","ErrorCode":"B"}""", "A")]
    [InlineData("""{"ErrorCode":"B"}""", "B")]
    [InlineData("""{"errorCode":null,"ErrorCode":{}}""", "")]
    [InlineData("[1]", "")]
    [InlineData("<html>502 Bad Gateway</html>", "")]
    [InlineData("", "")]
    [InlineData(null, "")]
    public void The_error_code_is_found_when_the_server_sent_one(string? message, string code) =>
        Assert.Equal(code, new ErrorResult(message).GetErrorCodeFromErrorMessage());
}
