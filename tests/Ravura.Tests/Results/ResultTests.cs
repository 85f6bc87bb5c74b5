/*
 * Checks how the result types tell success, error and cancellation apart, and what each carries
 * along. Results of one request are turned into results of another kind, such as a chat creation,
 * without losing message, status or cancellation.
 */
using Ravura.Models.Common;
using Ravura.Results;

namespace Ravura.Tests.Results;

public class ResultTests
{
    [Fact]
    public void A_result_is_a_success_an_error_or_cancelled()
    {
        // The error has no message, so being an error cannot depend on having one.
        Result[] outcomes = [Result<int>.Success(3), Result<int>.Error(null), Result<int>.Cancelled()];

        Assert.Equal([true, false, false], outcomes.Select(result => result.IsSuccess));
        Assert.Equal([false, true, false], outcomes.Select(result => result.IsError));
        Assert.Equal([false, false, true], outcomes.Select(result => result.IsRequestCanceled));
    }

    [Fact]
    public void An_answer_that_is_itself_a_text_is_told_from_an_error()
    {
        // With a text as the answer type, answer and message are both strings; the factory or the
        // argument name decides which is meant.
        Assert.True(Result<string>.Success("refused").IsSuccess);
        Assert.True(new GenericResult<string>(error: "refused").IsError);
        Assert.True(new SingleObjectResult<bool>(resultObject: true).ResultObject);
    }

    /// <summary>
    /// The match heeds case: "Already Exists" falls to Other, as does a missing message.
    /// </summary>
    [Theory]
    [InlineData("The user already exists", RegistrationErrorType.UserAlreadyExists)]
    [InlineData("The user Already Exists", RegistrationErrorType.Other)]
    [InlineData(null, RegistrationErrorType.Other)]
    public void A_failed_registration_tells_why(string? message, RegistrationErrorType type) =>
        Assert.Equal(type, new RegistrationResult(message).ErrorType);

    [Fact]
    public void Creating_a_chat_passes_on_the_outcome_of_its_request()
    {
        var refused = ChatCreationResult.Result(Result<long>.Error("taken", 409));

        Assert.Equal(("taken", 409), (refused.ErrorMessage, refused.HttpStatusCode));
        Assert.True(ChatCreationResult.Result(Result<long>.Cancelled()).IsRequestCanceled);
        Assert.Equal(7, ChatCreationResult.Result(Result<long>.Success(7)).CreatedChatId);
    }

    [Fact]
    public void A_reward_that_was_not_claimed_pays_nothing()
    {
        var result = ClaimRewardResult.Error("too late");

        Assert.Equal((0, null, null), (result.Xp, result.SoftCurrency, result.Asset));
    }

    /// <summary>
    /// Case is ignored for MOV, a dot in a folder name does not count, and an extension that is not
    /// known gives Null instead of Empty.
    /// </summary>
    [Theory]
    [InlineData("/tmp/a.MOV", FileExtension.Mov)]
    [InlineData("/tmp.d/a", FileExtension.Empty)]
    [InlineData("/tmp/a.zip", FileExtension.Null)]
    public void A_converted_file_is_known_by_its_name(string path, FileExtension extension) =>
        Assert.Equal(extension, ConvertingResult.GetSuccessResult(path, "upload").Extension);
}
