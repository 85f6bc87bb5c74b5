using Ravura.Http;
using Ravura.Models.ClientServer;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.AgeControl;

/// <summary>The quiz by which a user confirms their age.</summary>
public interface IAgeControlService
{
    Task<Result<AgeConfirmationQuizResponse>> GetQuizStatus(CancellationToken token = default);
    Task<Result<AgeConfirmationQuizResponse>> GetAgeConfirmationQuestions(CancellationToken token = default);
    Task<Result<AgeConfirmationQuizResponse>> ConfirmAgeWithAnswers(AgeConfirmationAnswer[] answers);
}

public sealed class AgeControlService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), IAgeControlService
{
    private const string END_POINT = "auth/age-confirmation/quiz";

    public Task<Result<AgeConfirmationQuizResponse>> GetQuizStatus(CancellationToken token = default) =>
        SendRequestForSingleModel<AgeConfirmationQuizResponse>(ConcatUrl(Host, $"{END_POINT}/status"), token);

    public Task<Result<AgeConfirmationQuizResponse>> GetAgeConfirmationQuestions(CancellationToken token = default) =>
        SendRequestForSingleModel<AgeConfirmationQuizResponse>(ConcatUrl(Host, END_POINT), token);

    public Task<Result<AgeConfirmationQuizResponse>> ConfirmAgeWithAnswers(AgeConfirmationAnswer[] answers) =>
        SendPostRequest<AgeConfirmationQuizResponse>(ConcatUrl(Host, END_POINT), answers);
}
