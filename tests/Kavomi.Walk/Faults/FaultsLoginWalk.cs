/*
 * Plans the ways of logging in as "sunny": by name and password, by a code sent to an e-mail
 * address or phone, and by Google. Open first adds the last three methods to the account, as they
 * could not be used otherwise. The deeds begin logged out, or on the code page where entering the
 * code is the deed itself. The login actions return early when the app is already signed in or
 * starting up, so they can be repeated after a failure.
 */
using System.Text.RegularExpressions;
using Modules.AccountVerification;
using Modules.AccountVerification.Providers;
using Navigation.Args;
using Ravura.AccountVerification.Models;
using UIManaging.Pages.OnBoardingPage;

namespace Kavomi.Walk;

/// <summary>Logs in by name, e-mail, phone and Google. Who has forgotten his password takes one of the last three.</summary>
internal sealed partial class FaultsLoginWalk : FaultSearch
{
    private const string EMAIL = "sunny@mail.com";
    /// <summary>
    /// Without the country code, as it is typed at login; AddMethods puts "+44" before it when it
    /// adds the number to the account.
    /// </summary>
    private const string PHONE_NUMBER = "7700900123";
    private const string GOOGLE_ACCOUNT = "sunny@google.com";

    /// <summary>
    /// The methods are added before the visit, because its deeds log out and rely on them.
    /// </summary>
    protected override void Open(Action<User> visit) => base.Open(user =>
    {
        AddMethods(user);
        visit(user);
    });

    /// <summary>
    /// Matches "auth/" anywhere, but the other paths just at the end: "client/api/group/7" matches,
    /// while "client/api/group/12" doesn't, as the dot stands for a single character.
    /// </summary>
    [GeneratedRegex("auth/|client/api/(me|group/.|country/GB)$")]
    private static partial Regex Own { get; }

    protected override bool Concerns(string kind) => Own.IsMatch(kind);

    protected override Deed[] PlanDeeds(User user)
    {
        var account = new AccountUser(user);
        return
        [
            new Deed("log in by name", LogInByName, IsSignedIn) { Prepare = account.LogOut },
            new Deed("ask for a code by e-mail", () => AskForCode("ByEmail", EMAIL), IsAskedForCode) { Prepare = account.LogOut },
            new Deed("log in by e-mail", () => EnterCode(EMAIL), IsSignedIn) { Prepare = () => ReachCode("ByEmail", EMAIL) },
            new Deed("ask for a code by phone", () => AskForCode("ByPhone", PHONE_NUMBER), IsAskedForCode) { Prepare = account.LogOut },
            new Deed("log in by phone", () => EnterCode(PHONE_NUMBER), IsSignedIn) { Prepare = () => ReachCode("ByPhone", PHONE_NUMBER) },
            new Deed("log in by Google", LogInByGoogle, IsSignedIn) { Prepare = account.LogOut },
        ];

        bool IsSignedIn() => user.IsAt(PageId.Feed);

        // After a notice that only looked like a failure.
        bool IsOnTheWay() => IsSignedIn() || user.IsAt(PageId.StartupLoadingPage);

        bool IsAskedForCode() => user.IsAt(PageId.VerificationPage);

        void OpenLogin(string? way)
        {
            // Skips what an earlier attempt has already opened. A null way keeps the login by
            // name.
            if (!user.Sees("Welcome back")) user.Tap("Log in");
            user.WaitFor("Welcome back");
            if (way is not null && user.Sees(Target.Named(way))) user.Tap(Target.Named(way));
        }

        void LogInByName()
        {
            if (IsOnTheWay()) return;

            OpenLogin(null);
            // The first field takes the name and the second the password, so their order on the
            // page matters.
            var fields = Target.Of<InputField>().Inside(Target.Of<UsernameLoginSection>());
            user.Fill(fields.At(0), "sunny");
            user.Fill(fields.At(1), SAMPLE_PASSWORD);
            user.Tap("Continue");
        }

        void AskForCode(string way, string address)
        {
            OpenLogin(way);
            user.Fill(Target.Of<InputField>().Inside(Target.Of<LoginPopup>()), address);
            user.Tap("Continue");
        }

        // Logs out first, so it can be called from whatever state a failed attempt left behind.
        void ReachCode(string way, string address)
        {
            account.LogOut();
            AskForCode(way, address);
            user.WaitForPage(PageId.VerificationPage);
        }

        // Who is back at the entry page after a failure begins again.
        void EnterCode(string address)
        {
            if (IsOnTheWay()) return;

            // The address tells the way: the e-mail constant leads to "ByEmail", and another
            // address to "ByPhone".
            if (!IsAskedForCode()) ReachCode(address == EMAIL ? "ByEmail" : "ByPhone", address);
            account.EnterCode(address);
        }

        void LogInByGoogle()
        {
            if (IsOnTheWay()) return;

            OpenLogin("ByGoogle");
            account.SignInWithGoogle(GOOGLE_ACCOUNT);
        }
    }

    private static void AddMethods(User user)
    {
        var verification = user.Get<AccountVerificationService>();
        Add(VerifiableCredentialType.Email, EMAIL);
        Add(VerifiableCredentialType.PhoneNumber, "+44" + PHONE_NUMBER);
        // Not awaited yet, since the request is answered by the sign-in on the next line; waiting
        // here would hold up the very step that completes it.
        var google = user.Get<ICredentialsHandler>().RequestCredentialsAsync();
        new AccountUser(user).SignInWithGoogle(GOOGLE_ACCOUNT);
        var method = AccountVerificationService.ToVerificationMethodModel(user.Await(google).Credentials!);
        Expect(!user.Await(verification.AddVerificationMethodAsync(method)).IsError, "Google");

        void Add(VerifiableCredentialType type, string address)
        {
            // The code must be sent before it can be read, and the method is added with that code
            // as its proof.
            user.Await(verification.SendVerificationCodeAsync(type, address, isNew: true));
            // The cast goes by number, so both enums have to number these types alike.
            var proven = new VerificationMethod((CredentialType)type) { Input = address, VerificationCode = user.ReadCode(address) };
            Expect(!user.Await(verification.AddVerificationMethodAsync(proven)).IsError, address);
        }
    }
}
