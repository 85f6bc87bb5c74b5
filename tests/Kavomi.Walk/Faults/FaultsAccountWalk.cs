/*
 * Plans the deeds of a search around one account: proving who one is, setting and unlinking an
 * e-mail, taking a password or a name, and deletion. PlanDeeds builds them from local functions
 * that lean on one another: AskForProof raises the question, OpenUpdate answers it, ReachCode goes
 * on to the code and AddEmail enters it. They share _tries, from which the next e-mail, password
 * and name are made, and _password, which has to be that of the account logged in. Has, HasName
 * and KnowsPassword ask the backend, not the screen, whether a change has arrived.
 */
using System.Text.RegularExpressions;
using Common.Backend;
using Modules.AccountVerification.LoginMethods;
using Navigation.Args;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using Ravura.Authorization.Models;
using UIManaging.Pages.AccountVerification;
using UIManaging.Pages.Common.UserLoginManagement;

namespace Kavomi.Walk;

/// <summary>Adds, changes and unlinks ways to log in, takes another name, and deletes accounts.</summary>
internal sealed partial class FaultsAccountWalk : FaultSearch
{
    /// <summary>
    /// What Prove types. It is kept apart from Password because that changes with _tries, while the
    /// account still has the old one.
    /// </summary>
    private string _password = SAMPLE_PASSWORD;
    private int _tries;

    private string Email => $"sunny{_tries}@mail.com";

    private string Password => $"orange-tree-{_tries}";

    private string Name => $"kim.dances{_tries}";

    protected override void Open(Action<User> visit)
    {
        // Comes before the visit is handed on, as an earlier one may have left the password of
        // another account here.
        _password = SAMPLE_PASSWORD;
        base.Open(visit);
    }

    /// <summary>
    /// The end of the line binds only the second alternative: "client/api/me" matches but
    /// "client/api/me/x" does not, and "group/." takes one character, so group/7 but not group/12.
    /// </summary>
    [GeneratedRegex("auth/|client/api/(me|group/.|country/GB)$")]
    private static partial Regex Own { get; }

    protected override bool Concerns(string kind) => Own.IsMatch(kind);

    protected override Deed[] PlanDeeds(User user)
    {
        var account = new AccountUser(user);
        return
        [
            new Deed("look at the account", () => user.Tap("Manage account"), () => IsAtAccount() && Target.All<LoginMethodPreview>().Any())
            {
                Prepare = () => user.GoTo(new AppSettingsPageArgs()),
            },
            new Deed("prove oneself", Prove, () => user.IsAt(PageId.VerificationMethodUpdate)) { Prepare = () => AskForProof("Password") },
            new Deed("ask for a code", AskForCode, () => user.IsAt(PageId.VerificationPage)) { Prepare = () => OpenUpdate("E-mail") },
            new Deed("set the e-mail", EnterCode, () => IsAtAccount() && user.Sees(Email))
            {
                Prepare = ReachCode,
                Count = () => Has(Email),
            },
            new Deed("set the password", SetPassword, IsAtAccount) { Prepare = OpenNewPassword, Count = KnowsPassword },
            new Deed("unlink the e-mail", Unlink, () => IsAtAccount() && !user.Sees(Email)) { Prepare = AddEmail, Count = () => Has(null) },
            new Deed("change the name", ChangeName, () => IsAtAccount() && user.Sees(Name)) { Prepare = OpenName, Count = HasName },
            new Deed("delete the account", Delete, () => user.IsAt(PageId.OnBoardingPage)) { Prepare = BeSomebodyNew },
        ];

        bool IsAtAccount() => user.IsAt(PageId.ManageAccountPage);

        void AskForProof(string method)
        {
            _tries++;
            user.GoTo(new ManageAccountPageArgs());
            user.Tap(method);
            // Has(null) is 0 when an e-mail is set already; only then must "Change" be tapped
            // before the question comes.
            if (method == "E-mail" && Has(null) == 0) user.Tap("Change");
            user.WaitFor("Is it really you?");
        }

        void Prove()
        {
            if (user.Sees(Target.Named("ByPassword"))) user.Tap(Target.Named("ByPassword"));
            // Looked for inside the popup, so that a field of the page beneath it is not filled.
            user.Fill(Target.Of<InputField>().Inside(Target.Of<VerifyUserPopup>()), _password);
            user.Tap("Continue");
        }

        void OpenUpdate(string method)
        {
            AskForProof(method);
            Prove();
            user.WaitForPage(PageId.VerificationMethodUpdate);
        }

        void AskForCode()
        {
            user.Fill(Target.Of<InputField>(), Email);
            user.Tap("Send code");
        }

        void ReachCode()
        {
            OpenUpdate("E-mail");
            AskForCode();
            user.WaitForPage(PageId.VerificationPage);
        }

        void EnterCode() => account.EnterCode(Email);

        // Sunny logs in with hers at the end of the search.
        void OpenNewPassword()
        {
            // The order gives two passwords: the newcomer gets orange-tree-1, then OpenUpdate
            // raises _tries, so that Prove types orange-tree-1 and SetPassword orange-tree-2.
            BeSomebodyNew();
            OpenUpdate("Password");
        }

        void SetPassword()
        {
            user.Fill(Target.Of<InputField>(), Password);
            user.Tap("Save");
        }

        void AddEmail()
        {
            ReachCode();
            EnterCode();
            user.WaitFor(Email);
        }

        void Unlink()
        {
            // When called again with the question still open, only the proof is repeated.
            if (!user.Sees("Is it really you?"))
            {
                user.Tap("E-mail");
                user.Tap("Unlink");
                user.WaitFor("Is it really you?");
            }

            Prove();
        }

        void OpenName()
        {
            BeSomebodyNew();
            EditName();
        }

        void EditName()
        {
            user.Tap("User name");
            user.WaitForPage(PageId.EditUsername);
        }

        // A name that could not be saved leads back to the account.
        void ChangeName()
        {
            if (IsAtAccount()) EditName();
            user.Fill(Target.Of<InputField>(), Name);
            user.Tap("Save");
            user.Tap("Change");
        }

        void Delete()
        {
            if (!user.Sees("Delete your account?")) user.Tap("Delete account");
            user.Tap("Delete");
        }

        // Null asks for the absence of an e-mail, so that a finished unlinking gives 1.
        int Has(string? email) => user.Await(user.Get<IRavura>().GetCredentialsStatus(default)).Model.Email == email ? 1 : 0;

        int HasName() => user.Await(user.Get<IRavura>().GetMyProfile()).Profile.NickName == Name ? 1 : 0;

        int KnowsPassword()
        {
            var isKnown = user.Await(user.Get<IRavura>().VerifyCredentials(CredentialType.Password, Password))
                is { IsSuccess: true, Model.IsSuccessful: true };
            // Counting has this side effect: once the backend accepts the new password, Prove must
            // type it from then on. If it is refused, the old one stays.
            if (isKnown) _password = Password;
            return isKnown ? 1 : 0;
        }

        // Names can be changed once a month, and accounts deleted once.
        void BeSomebodyNew()
        {
            _tries++;
            // The account is made through a second connection and gets its password there, as the
            // login below needs both the name it was given and a password.
            var device = user.Await(BackendLauncher.Current.OpenAsync());
            var newcomer = new TemporaryAccountRequestModel { Country = "GB", DefaultLanguage = "eng" };
            user.Await(device.RegisterTemporaryAccount(newcomer, saveToken: false));
            user.Await(device.AddVerificationMethod(Password));
            var name = user.Await(device.GetMyProfile()).Profile.NickName;
            var credentials = new UsernameAndPasswordCredentials { Username = name, Password = Password };
            Expect(user.Await(user.Get<UserAccountManager>().LogInAsync(credentials, savePassword: true)), "another account");
            _password = Password;
            user.GoTo(new ManageAccountPageArgs());
        }
    }
}
