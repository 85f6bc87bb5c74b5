/*
 * Signs the client in by email code, phone code, name and password, and by the login saved on the
 * device, and checks which errors a failed login gives. The server stands in for the mail and the
 * phone: after a code has been requested, CodeFor hands it to the test. The account's group id
 * serves as proof that different methods lead to the same account. The server's clock can be
 * moved, which lets months pass within a test.
 */
using Ravura;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using Ravura.Authorization.Models;

namespace LocalServer.Tests;

/// <summary>The app's own client against the server: every way to sign in.</summary>
public class ClientLoginTests
{
    [Fact]
    public async Task An_account_made_with_an_email_code_signs_in_by_every_method_it_has()
    {
        await using var server = await TestServer.StartAsync();
        var ravura = server.OpenClient();
        Assert.True((await ravura.GetEnvironmentCompatibilityData(QMEnvironment.Production)).IsCompatibleWithRavura);
        await ravura.RequestEmailVerificationCode("kim@example.com");
        var registration = await ravura.RegisterAsync(new UserRegistrationModel
        {
            Credentials = new EmailCredentials { Email = "kim@example.com", VerificationCode = server.CodeFor("kim@example.com") },
            UserName = "kim",
            BirthDate = new DateTime(2001, 3, 31),
            Country = "GB",
            DefaultLanguage = "eng",
        }, savePassword: false);
        Assert.True(registration.IsSuccess, registration.ErrorMessage);
        // Kept from the registration, to be compared after each later login.
        var group = ravura.Profile!.GroupId;
        Assert.True((await ravura.AddVerificationMethod("lemon-tree-22")).IsSuccess);
        // The code has to be sent before the next statement, whose CodeFor call looks it up by the
        // phone number.
        await ravura.SendVerificationCode(VerifiableCredentialType.PhoneNumber, "+447700900123", isNew: true);
        var phone = await ravura.AddVerificationMethod(
            VerifiableCredentialType.PhoneNumber, "+447700900123", server.CodeFor("+447700900123"));
        Assert.True(phone.IsSuccess, phone.ErrorMessage);
        ravura.LogOut(clearCache: false);

        // Both codes are requested before the array is built, because its elements call CodeFor at
        // once and not when the loop reaches them.
        await ravura.RequestEmailVerificationCode("kim@example.com");
        await ravura.RequestPhoneNumberVerificationCode("+447700900123");
        ICredentials[] methods =
        [
            new EmailCredentials { Email = "kim@example.com", VerificationCode = server.CodeFor("kim@example.com") },
            new PhoneNumberCredentials("+447700900123", server.CodeFor("+447700900123")),
            new UsernameAndPasswordCredentials { Username = "kim", Password = "lemon-tree-22" },
        ];
        foreach (var method in methods)
        {
            // There is no logout between the rounds, so each login takes the place of the one
            // before. Saving the password here is what lets nextRun sign in below without
            // credentials.
            var login = await ravura.LogInAsync(method, savePassword: true);

            Assert.True(login.IsSuccess, login.ErrorMessage);
            Assert.Equal(group, ravura.Profile!.GroupId);
        }

        var nextRun = server.OpenClient();
        Assert.True((await nextRun.LoginToLastSavedUserAsync()).IsSuccess);
        Assert.Equal(group, nextRun.Profile!.GroupId);
        Assert.True((await nextRun.GetCredentialsStatus()).Model is { HasPassword: true, PhoneNumber: not null });
    }

    [Fact]
    public async Task Who_never_closes_the_program_stays_signed_in()
    {
        await using var server = await TestServer.StartAsync();
        var ravura = await server.OpenClientOfSampleUserAsync();
        // Three steps of 31 days make 93 days, with a single call after each. That call must
        // succeed with no new login by the test.
        for (var months = 1; months <= 3; months++)
        {
            server.Clock.Move(TimeSpan.FromDays(31));

            var answer = await ravura.GetMyProfile();

            Assert.True(answer.IsSuccess, answer.ErrorMessage);
        }

        // A second client has nothing in memory and depends on what the first one left saved,
        // which must still be valid after the 93 days.
        Assert.True((await server.OpenClient().LoginToLastSavedUserAsync()).IsSuccess);
    }

    [Fact]
    public async Task A_wrong_password_is_told_apart_from_a_wrong_name()
    {
        await using var server = await TestServer.StartAsync();
        var ravura = server.OpenClient();
        var kim = new UsernameAndPasswordCredentials { Username = "kim", Password = "lemon-tree-22" };
        Assert.True((await ravura.RegisterAsync(new UserRegistrationModel { Credentials = kim, UserName = "kim" }, savePassword: false))
            .IsSuccess);
        ravura.LogOut(clearCache: false);

        // Both failing logins ask for the password to be saved, so that the last assertion can
        // show that a refused login leaves no remembered user.
        var wrongPassword = await ravura.LogInAsync(new UsernameAndPasswordCredentials { Username = "kim", Password = "no" },
            savePassword: true);
        var wrongName = await ravura.LogInAsync(new UsernameAndPasswordCredentials { Username = "nobody", Password = "no" },
            savePassword: true);

        // An unknown user name is reported as WrongEmail, although the credentials hold a name and
        // no email.
        Assert.Equal((LoginErrorType.WrongPassword, LoginErrorType.WrongEmail), (wrongPassword.ErrorType, wrongName.ErrorType));
        Assert.False(ravura.RememberLastUser);
    }
}
