/*
 * Sends the requests about login methods to the credential address of the identity server and
 * turns exceptions from the sending into error results. Adding and changing share one address and
 * differ in the HTTP method, while status and verification have paths below it. Requests without
 * response data go through Guard; the two that return a model catch for themselves, since Guard
 * handles only the plain Result.
 */
using Ravura.AccountVerification.Models;
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.AccountVerification;

/// <summary>
/// The login methods of the signed-in account. A code is good only once: whoever tries again after a lost answer asks for the same.
/// </summary>
public interface IAccountVerificationService
{
    Task<Result<CredentialStatus>> GetCredentialsStatus(CancellationToken token);
    Task<Result> AddCredentials(AddCredentialsRequest request);
    Task<Result> SendVerificationCode(VerifyCredentialRequest request);
    Task<Result<VerifyUserResponse>> VerifyUserCredentials(VerifyUserRequest request);
    Task<Result> UpdateUserCredentials(UpdateCredentialsRequest request);
}

public sealed class AccountVerificationService(string authUrl, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(authUrl, requestHelper, serializer), IAccountVerificationService
{
    private readonly string _baseUrl = ConcatUrl(authUrl, "/api/credential");

    public async Task<Result<CredentialStatus>> GetCredentialsStatus(CancellationToken token)
    {
        try
        {
            // The await has to stay inside the try: if the bare task were returned, its exceptions
            // would pass the handlers by.
            return await SendRequestForSingleModel<CredentialStatus>(ConcatUrl(_baseUrl, "status"), token, useProtobuf: false);
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
            // Only the caller's own cancellation ends here. A cancellation from elsewhere, such as
            // a timeout, fails the filter and becomes an error below.
            return Result<CredentialStatus>.Cancelled();
        }
        catch (Exception e)
        {
            return Result<CredentialStatus>.Error(e.Message);
        }
    }

    public Task<Result> AddCredentials(AddCredentialsRequest request) => Guard(SendOnce(_baseUrl, request));

    public Task<Result> SendVerificationCode(VerifyCredentialRequest request) =>
        Guard(SendPostRequest(ConcatUrl(_baseUrl, "verify"), request));

    public async Task<Result<VerifyUserResponse>> VerifyUserCredentials(VerifyUserRequest request)
    {
        try
        {
            return await SendOnce<VerifyUserResponse>(ConcatUrl(_baseUrl, "verify/user"), request);
        }
        catch (Exception e)
        {
            return Result<VerifyUserResponse>.Error(e.Message);
        }
    }

    /// <summary>
    /// Removals take this way too, as they are UpdateCredentialsRequest objects without an address
    /// or number.
    /// </summary>
    public Task<Result> UpdateUserCredentials(UpdateCredentialsRequest request) => Guard(SendOnce(_baseUrl, request, HttpMethod.Put));

    /// <summary>
    /// The task is already under way when it arrives; awaiting it here is what brings its exception
    /// into the try. A cancelled task becomes an ErrorResult too, because no case sets it apart.
    /// </summary>
    private static async Task<Result> Guard(Task<Result> sending)
    {
        try
        {
            return await sending;
        }
        catch (Exception e)
        {
            return new ErrorResult(e.Message);
        }
    }
}
