/*
 * Lists the account calls of the client _kim, from the first requests and the registration to the
 * deletion of the account. Each entry is a lambda, so its arguments are worked out when it is run
 * and not when the list is built. That lets an entry use a code that an earlier one requested, or
 * the token in _proof, and it ties the entries to the order in which they stand.
 */
using Ravura;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using Ravura.Authorization.Models;

namespace LocalServer.Tests.ClientOperations;

public partial class ClientOperationsTests
{
    /// <summary>
    /// The password changes on the way: lemon-tree-22 is added, verified and replaced by
    /// lemon-tree-23, so the later verification and the last login must use the new one. Likewise,
    /// a request for a code stands before each entry that reads it with CodeFor, and the phone
    /// number is added before it is removed.
    /// </summary>
    private Operations Accounts => new()
    {
        () => _kim.GetEnvironmentsCompatibilityData(),
        () => _kim.GetEnvironmentCompatibilityData(QMEnvironment.Production),
        () => _kim.GetCountryInfoAsync("GB"),
        () => _kim.GetLocalizationData("eng"),
        () => _kim.RequestEmailVerificationCode("kim@example.com"),
        () => _kim.RequestPhoneNumberVerificationCode("+447700900123"),
        () => _kim.ValidateRegistrationCredentials(new ValidationModel { UserName = "kim" }),
        () => _kim.ValidateLoginCredentials(new ValidationModel { Email = "kim@example.com" }),
        () => _kim.GetSuggestedNicknames(5),
        () => _kim.ValidateInvitationCode("none"),
        () => _kim.ValidatePasswordStrength("lemon-tree-22", "kim"),
        () => _kim.CheckIfParentEmailBound("kim"),
        () => _kim.StoreEmailForAppleId("apple-1", "kim@example.com"),
        () => _server.OpenClient("watch")
            .RegisterTemporaryAccount(new TemporaryAccountRequestModel { DefaultLanguage = "eng", Country = "GB" }, true),
        () => _kim.RegisterAsync(new UserRegistrationModel
        {
            Credentials = new EmailCredentials { Email = "kim@example.com", VerificationCode = _server.CodeFor("kim@example.com") },
            UserName = "kim", BirthDate = new DateTime(2001, 3, 31), Country = "GB", DefaultLanguage = "eng",
        }, true),
        () => _kim.ReloadLastSavedUserAndLogin(),
        () => _kim.LoginToLastSavedUserAsync(),
        () => _kim.SendVerificationCode(VerifiableCredentialType.Email, "kim@example.com", false),
        () => _kim.VerifyCredentials(CredentialType.Email, _server.CodeFor("kim@example.com")),
        () => _kim.AddVerificationMethod("lemon-tree-22"),
        () => _kim.SendVerificationCode(VerifiableCredentialType.PhoneNumber, "+447700900123", true),
        () => _kim.AddVerificationMethod(VerifiableCredentialType.PhoneNumber, "+447700900123", _server.CodeFor("+447700900123")),
        () => _kim.GetCredentialsStatus(),
        () => _kim.VerifyCredentials(CredentialType.Password, "lemon-tree-22").Keep(proof => _proof = proof.Model.VerificationToken!),
        () => _kim.ChangeVerificationMethod("lemon-tree-23", _proof),
        () => _kim.VerifyCredentials(CredentialType.Password, "lemon-tree-23").Keep(proof => _proof = proof.Model.VerificationToken!),
        () => _kim.RemoveVerificationMethod(CredentialType.PhoneNumber, "", _proof),
        () => _kim.RequestParentEmailVerificationCode("parent@example.com"),
        () => _kim.AssignParentEmail("parent@example.com", _server.CodeFor("parent@example.com")),
        () => _kim.RequestMyParentEmailVerificationCode(),
        () => _kim.VerifyMyParentEmail(_server.CodeFor("parent@example.com")),
        () => _kim.ConfigureParentalConsent(new ConfigureParentalConsentRequest { ParentalConsent = new ParentalConsent { AllowChat = true } }),
        () => _kim.UpdateUserInfo(new UpdateUserModel { Country = "GB", DefaultLanguage = "eng", BirthDate = new DateTime(2001, 4, 30) }),
        () => _kim.LogInAsync(new UsernameAndPasswordCredentials { Username = "kim", Password = "lemon-tree-23" }, true),
    };

    /// <summary>
    /// Holds the token of the latest password check, empty until the first.
    /// ChangeVerificationMethod uses the first token; a second check with the new password then
    /// overwrites it for RemoveVerificationMethod.
    /// </summary>
    private string _proof = "";

    /// <summary>
    /// Has to run after the other entries for _kim, since it deletes the account and then clears
    /// the client's cache together with the login data.
    /// </summary>
    private Operations Goodbye => new()
    {
        () => _kim.DeleteMyAccount(),
        () => _kim.ClearAssetBundleAsync(),
        () => _kim.ClearCacheAsync(true),
    };
}
