/*
 * Checks the forms of login credentials, how they are masked, how server refusals are worded, and
 * the lists and rules that sign-up relies on for countries and user names. Most cases are tables
 * of an input and its expected result. The country tests replace the world's DeviceInfo before
 * they create the provider, so that the default country and the language do not depend on the
 * machine that runs them.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Engine.Device;
using Modules.AccountVerification;
using Ravura.AccountVerification.Models;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.OnBoardingPage;

namespace Kavomi.Tests.Accounts;

public sealed class VerificationTests
{
    [Fact]
    public void The_address_of_the_sample_account_can_be_used()
    {
        var people = File.ReadAllText(Path.Combine(WorldSettings.FindContent(), "world/people/people.json"));

        // Takes the first e-mail in the sample data. If there is no match, the value is an empty
        // string and the check below fails.
        var address = Regex.Match(people, "\"Email\": *\"(.+?)\"").Groups[1].Value;

        Assert.True(new VerificationMethod(CredentialType.Email) { Input = address }.IsInputValid(), address);
    }

    /// <summary>
    /// The rows sit on the edges of the rules: eight characters pass as a password and seven do
    /// not, a phone number needs its plus sign, and after it 11 digits pass while 10 do not. The
    /// address with a line break at its end is there because $ in a .NET pattern also matches
    /// before a final newline.
    /// </summary>
    [Theory]
    [InlineData(CredentialType.Email, "sunny.day@mail.co.uk", true)]
    [InlineData(CredentialType.Email, "sunny@mail.info", false)]
    [InlineData(CredentialType.Email, "   ", false)]
    [InlineData(CredentialType.Email, "sunny@mail.com\n", false)]
    [InlineData(CredentialType.PhoneNumber, "+44123456789", true)]
    [InlineData(CredentialType.PhoneNumber, "+4412345678", false)]
    [InlineData(CredentialType.PhoneNumber, "44123456789", false)]
    [InlineData(CredentialType.Password, "12345678", true)]
    [InlineData(CredentialType.Password, "1234567", false)]
    public void Each_login_method_has_its_form(CredentialType type, string input, bool isValid)
    {
        var method = new VerificationMethod(type);
        bool? told = null;
        // Setting Input raises the event, so the listener has to be there first. If the event
        // never came, told would stay null and match neither expected value.
        method.InputValidated += valid => told = valid;

        method.Input = input;

        Assert.Equal(isValid, told);
    }

    /// <summary>
    /// An address keeps the first and last letter before the @, and a single letter has nothing to
    /// hide. A number keeps its first four and last four characters: +441234567890 has five between
    /// them and shows five stars, while +4412345 is just those eight and stays as it is.
    /// </summary>
    [Theory]
    [InlineData(CredentialType.Email, "sunny@mail.com", "s***y@mail.com")]
    [InlineData(CredentialType.Email, "s@mail.com", "s@mail.com")]
    [InlineData(CredentialType.PhoneNumber, "+441234567890", "+441*****7890")]
    [InlineData(CredentialType.PhoneNumber, "+4412345", "+4412345")]
    public void Only_the_owner_knows_a_masked_address(CredentialType type, string input, string shown) =>
        Assert.Equal(shown, new VerificationMethod(type) { Input = input }.GetCredentialsMasked());

    /// <summary>
    /// The code is found in either spelling of its key. An unknown code is kept but gets a general
    /// message, and an answer that is not JSON gives an empty code and the message about the
    /// connection.
    /// </summary>
    [Theory]
    [InlineData("""{"errorCode":"ERROR_EMAIL_USED"}""", "ERROR_EMAIL_USED", "Another account already uses this e-mail.", true)]
    [InlineData("""{"ErrorCode":"ERROR_NEW"}""", "ERROR_NEW", "That didn't work. Try again in a moment.", false)]
    [InlineData("<html>Bad gateway</html>", "", "We can't reach Kavomi right now. Try again in a moment.", false)]
    public async Task Refusals_of_the_server_come_in_words(string answer, string code, string message, bool isUsed)
    {
        using var program = new OpenedProgram();
        program.Backend.On(nameof(IRavura.AddVerificationMethod), _ => Task.FromResult<Result>(new ErrorResult(answer)));

        var result = await program.Get<AccountVerificationService>()
            .AddVerificationMethodAsync(new VerificationMethod(CredentialType.Email));

        Assert.Equal((true, code, message, isUsed), (result.IsError, result.ErrorCode, result.ErrorMessage, result.ErrorCodeIsUsed));
    }

    [Fact]
    public void Every_country_is_found_by_both_codes()
    {
        using var app = new AppWorld();
        World.Current.Set<DeviceInfo>(new DeviceWithoutCountry());
        var countries = new CountryCodeProvider();

        Assert.Equal(1, countries.GetCountryCodeInfo("us")?.DialCode);
        Assert.Equal("United Kingdom", countries.GetCountryCodeInfo("GBR")?.Name);
        Assert.Null(countries.GetCountryCodeInfo(""));
        // The device names no country, so the provider falls back to the one with dial code 44.
        Assert.Equal(44, countries.DefaultCountryCode.DialCode);
    }

    [Fact]
    public void Countries_have_the_names_and_the_order_of_the_users_language()
    {
        using var app = new AppWorld();
        World.Current.Set<DeviceInfo>(new GermanDevice());
        var countries = new CountryCodeProvider();

        Assert.Equal("Vereinigtes Königreich", countries.GetCountryCodeInfo("GB")?.Name);
        // German sorting places Ä with A, so Ägypten comes second. By plain character values it
        // would stand after Z.
        Assert.Equal(["Afghanistan", "Ägypten"], countries.CountryCodes.Take(2).Select(country => country.Name));
    }

    /// <summary>
    /// The letter ü is refused although it is a letter, so a test for letters in general would be
    /// too wide. The line break guards the end of the pattern, as with the addresses.
    /// </summary>
    [Theory]
    [InlineData("Sunny_day.99@x+y-z", true)]
    [InlineData("sunny day", false)]
    [InlineData("sünny", false)]
    [InlineData("sunny\n", false)]
    [InlineData("", false)]
    public void User_names_take_plain_letters_digits_and_a_few_signs(string name, bool isValid)
    {
        using var app = new AppWorld();
        Assert.Equal(isValid, UserNameValidator.ValidateUserNameSymbols(name).IsValid);
    }

    private sealed class DeviceWithoutCountry : DeviceInfo
    {
        public override string CountryCode => "";
    }

    private sealed class GermanDevice : DeviceInfo
    {
        public override CultureInfo Language => new("de");
    }
}
