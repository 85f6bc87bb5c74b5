/*
 * Creates accounts at the identity server and checks or changes what belongs to them, such as
 * credentials, nicknames, e-mail addresses and parental consent. Requests go out either as device
 * requests, whose answers are read here, or through the Send methods of the base class, which add
 * the session's token if there is one. Both ways to create an account hand the answer to
 * TakeTokenAnswer before they report success. Some methods turn exceptions into a failed result
 * while others let them through, so check which kind you call.
 */
using System.Globalization;
using Ravura.Authorization.Models;
using Ravura.Http;
using Ravura.Results;

namespace Ravura.Authorization;

public sealed partial class AuthService
{
    /// <summary>
    /// Missing or invalid credentials end here, before anything is sent. A refusal by the server
    /// becomes a failed result with the body as its text, but an exception while sending reaches
    /// the caller.
    /// </summary>
    public async Task<RegistrationResult> RegisterAsync(UserRegistrationModel userData)
    {
        if (userData.Credentials is not { IsValid: true } credentials) return new RegistrationResult("Credentials are not valid");

        // The invariant culture keeps the birth date in the Gregorian calendar: under a Thai
        // culture the year 2000 would be written as 2543.
        var account = new OrderedDictionary<string, object?>
        {
            ["userName"] = userData.UserName,
            ["birthDate"] = userData.BirthDate.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture),
            ["gender"] = userData.Gender,
            ["allowDataCollection"] = userData.AllowDataCollection,
            ["analyticsEnabled"] = userData.AnalyticsEnabled,
            ["country"] = userData.Country,
            ["defaultLanguage"] = userData.DefaultLanguage,
        };
        // The credentials name their own fields. Add throws on a name that is already present, so
        // none of them may be called "country", for example.
        foreach (var (name, value) in credentials.GetRegistrationCredentials()) account.Add(name, value);

        var request = CreateDeviceRequest(HttpMethod.Post, "/Account/Register", addClientCredential: true);
        request.AddJsonContent(SerializeToJson(account));
        var response = await request.SendAsync();
        if (!response.IsSuccess) return new RegistrationResult(response.DataAsText);

        // This comes before the result, so that success is not reported if the answer cannot be
        // taken.
        TakeTokenAnswer(response.DataAsText);
        return new RegistrationResult();
    }

    public async Task<Result> RegisterTemporaryAccount(TemporaryAccountRequestModel model, CancellationToken token = default)
    {
        var request = CreateDeviceRequest(HttpMethod.Post, "account/RegisterTemporaryAccount");
        request.AddJsonContent(SerializeToJson(model));
        // A repeated try is recognised by equal words, so this text must stay constant.
        // UnansweredChanges hands back the earlier key only for the same address and text, and
        // only within five minutes.
        request.OnlyOnce = "new account"; // whatever the model says by then
        var response = await request.SendAsync(token);
        // Unlike registration, a failure here carries the response's message and status code, not
        // its body.
        if (!response.IsSuccess) return new ErrorResult(response.Message, response.StatusCode);

        TakeTokenAnswer(response.DataAsText);
        return new SuccessResult();
    }

    public Task<CredentialValidationResult> ValidateRegistrationCredentials(ValidationModel validationModel) =>
        ValidateCredentials("ValidateRegistrationInfo", validationModel);

    public Task<CredentialValidationResult> ValidateLoginCredentials(ValidationModel validationModel) =>
        ValidateCredentials("ValidateLoginInfo", validationModel);

    private async Task<CredentialValidationResult> ValidateCredentials(string endPoint, ValidationModel validationModel)
    {
        var response = await PostFromDeviceAsync("Account/" + endPoint, validationModel);
        return response.IsSuccess
            ? new CredentialValidationResult(Read<ValidationResponse>(response))
            : new CredentialValidationResult(response.Message);
    }

    /// <summary>
    /// Error means that the check itself failed, NonValid that the server answered and rejected the
    /// code, with its reason.
    /// </summary>
    public async Task<ValidationInvitationCodeResult> ValidateInvitationCode(string invitationCode)
    {
        var response = await PostFromDeviceAsync("invitation-code/validate", new { Code = invitationCode });
        if (!response.IsSuccess) return ValidationInvitationCodeResult.Error(response.Message);

        var answer = Read<ValidationInvitationCodeResp>(response);
        return answer.IsValid ? ValidationInvitationCodeResult.Valid() : ValidationInvitationCodeResult.NonValid(answer.Error);
    }

    /// <summary>
    /// Cancellation and failure stay apart: a cancelled call gives Cancelled, and any other
    /// exception, including the one Read throws for an empty answer, gives Error.
    /// </summary>
    public async Task<Result<string[]>> GetSuggestedNicknames(int count, CancellationToken token)
    {
        try
        {
            var url = ConcatUrl(AuthUrl, $"account/suggestnicknames?count={count}");
            // The count travels in the query, so this POST has no body.
            var response = await RequestHelper.CreateRequest(url, HttpMethod.Post, addToken: true, protobuf: false).SendAsync(token);
            return response.IsSuccess
                ? Result<string[]>.Success(Read<string[]>(response))
                : Result<string[]>.Error(response.DataAsText, response.StatusCode);
        }
        catch (OperationCanceledException)
        {
            return Result<string[]>.Cancelled();
        }
        catch (Exception e)
        {
            return Result<string[]>.Error(e.Message);
        }
    }

    public async Task<Result> StoreEmailForAppleId(string appleId, string email)
    {
        var url = ConcatUrl(AuthUrl, "/Account/StoreEmailForAppleId");
        // The request stays unsigned even when the session has a token.
        var request = RequestHelper.CreateRequest(url, HttpMethod.Post, addToken: false, protobuf: false);
        request.AddJsonContent(SerializeToJson(new { AppleId = appleId, Email = email }));
        return AsResult(await request.SendAsync());
    }

    /// <summary>
    /// As the method is not async, a blank number throws at the call itself and not when the task
    /// is awaited.
    /// </summary>
    public Task<Result> RequestPhoneNumberVerificationCode(string phoneNumber) => string.IsNullOrWhiteSpace(phoneNumber)
        ? throw new ArgumentException("Value cannot be null or whitespace.", nameof(phoneNumber))
        : RequestVerificationCode("/api/verify-phone-number", new { phoneNumber });

    public Task<Result> RequestEmailVerification(string email) => RequestVerificationCode("/api/verify-email", new { email });

    private async Task<Result> RequestVerificationCode(string path, object receiver) => AsResult(await PostFromDeviceAsync(path, receiver));

    public Task<Result> RequestMyParentEmailVerification() => PostForUser("/Account/VerifyMyAccountEmail");

    public Task<Result> VerifyMyParentEmail(string verificationCode) =>
        PostForUser("Account/VerifyMyAccountEmailCode", new { verificationCode });

    public Task<Result> RequestParentEmailVerificationCode(string parentEmail) =>
        PostForUser("account/verifyparentemail", new { parentEmail });

    public Task<Result> ConfigureParentalConsent(ConfigureParentalConsentRequest request) =>
        PostForUser("account/ConfigureParentalConsent", request);

    /// <summary>
    /// Signed requests whose callers get a result even when sending throws; the exception's message
    /// becomes the error text.
    /// </summary>
    private async Task<Result> PostForUser(string path, object? body = null)
    {
        try
        {
            // The await has to stay inside the try: if the task were returned as it is, its
            // failure would pass the catch by.
            return await SendPostRequest(ConcatUrl(AuthUrl, path), body);
        }
        catch (Exception e)
        {
            return new ErrorResult(e.Message);
        }
    }

    public async Task<AssignParentEmailResult> AssignParentEmail(string parentEmail, string verificationCode)
    {
        try
        {
            var url = ConcatUrl(AuthUrl, "account/assignparentemail");
            var answer = await SendPostRequest<AssignParentEmailResponse>(url, new { parentEmail, verificationCode });
            return answer.IsSuccess
                ? AssignParentEmailResult.Success(answer.Model!.NewEmailCode)
                : AssignParentEmailResult.Error(answer.ErrorMessage);
        }
        catch (Exception e)
        {
            return AssignParentEmailResult.Error(e.Message);
        }
    }

    /// <summary>
    /// A failed request is an Error and not false, so callers can tell "no" from "not known".
    /// Exceptions are not caught here.
    /// </summary>
    public async Task<Result<bool>> CheckIfParentEmailBound(string username)
    {
        var response = await PostFromDeviceAsync("account/CheckIfParentEmailBound", new { username });
        return response.IsSuccess
            ? Result<bool>.Success(Read<ParentEmailCheckResponse>(response).isLoginByParentEmailAvailable)
            : Result<bool>.Error(response.Message);
    }

    /// <summary>
    /// Success only says that the server carried out the check; what it found is in the model.
    /// </summary>
    public async Task<Result<ValidatePasswordStrengthResult>> ValidatePasswordStrength(string password, string nickname)
    {
        try
        {
            var url = ConcatUrl(AuthUrl, "account/ValidatePassword");
            return await SendPostRequest<ValidatePasswordStrengthResult>(url, new { password, UserName = nickname });
        }
        catch (Exception e)
        {
            return Result<ValidatePasswordStrengthResult>.Error(e.Message);
        }
    }

    public async Task<UpdateUsernameResult> UpdateUsername(string username)
    {
        var answer = await SendPostRequest<UpdateUsernameResult>(
            ConcatUrl(AuthUrl, "/api/credential/username"), new { Username = username });
        // On a refusal ErrorMessage holds the body of the answer, which is read as the same model,
        // so the server's details survive. If either way yields null, the caller gets an empty
        // result instead.
        var result = answer.IsSuccess ? answer.Model : DeserializeJson<UpdateUsernameResult>(answer.ErrorMessage ?? "");
        return result ?? new UpdateUsernameResult();
    }

    public Task<Result> UpdateUserInfo(UpdateUserModel model) => SendPutRequest(ConcatUrl(AuthUrl, "account/update"), model);

    /// <summary>
    /// The status is not checked here; each caller has to look at IsSuccess before it reads the
    /// body.
    /// </summary>
    private Task<HttpResponse> PostFromDeviceAsync(string path, object body)
    {
        var request = CreateDeviceRequest(HttpMethod.Post, path);
        request.AddJsonContent(SerializeToJson(body));
        return request.SendAsync();
    }

    /// <summary>
    /// A body that deserializes to null becomes an exception, so callers need no null check. Call
    /// it only after a successful answer, since the body of a failed one is error text.
    /// </summary>
    private T Read<T>(HttpResponse response) =>
        DeserializeJson<T>(response.DataAsText) ?? throw new InvalidDataException("The identity server sent an empty answer");

    /// <summary>
    /// Only the body text of a failure is kept. A caller that needs the status code must build the
    /// result itself, as RegisterTemporaryAccount does.
    /// </summary>
    private static Result AsResult(HttpResponse response) =>
        response.IsSuccess ? new SuccessResult() : new ErrorResult(response.DataAsText);

    public class AssignParentEmailResponse
    {
        public string? NewEmailCode { get; set; }
    }
}
