/*
 * Changes the signed-in user's own account and, for a new name, their person record as well.
 * Methods that change an account load it by caller.Id, alter it in memory and pass it to
 * AccountStore.Save, so a refusal thrown before that keeps the change out of the store. The
 * parent's address has an order: SendNewParentCode sends a code to it, AssignParentEmail checks
 * the code and keeps the address, and only then do SendParentCode and CheckParentCode find one to
 * work with.
 */
using LocalServer.People;
using LocalServer.Web;
using Ravura.Authorization.Models;

namespace LocalServer.Identity;

/// <summary>Changes of the signed-in user's account data: name, birth date, country, and what their parents decide.</summary>
public class AccountEditor(AccountStore accounts, PeopleStore people, Nicknames nicknames, VerificationCodes codes, Caller caller,
    TimeProvider clock)
{
    private const int EARLIEST_BIRTH_YEAR = 1900;
    private static readonly TimeSpan BETWEEN_NAME_CHANGES = TimeSpan.FromDays(30);

    /// <summary>
    /// Null while no change is on record, as null plus a time span stays null; ChangeName takes
    /// that as free to change.
    /// </summary>
    public static DateTime? NameChangeableOn(Account account) => account.NicknameChangedAt + BETWEEN_NAME_CHANGES;

    /// <summary>
    /// Null passes, as &amp;&amp; binds tighter than ||, and means that no date was given. The
    /// extra day admits a date that has begun east of Greenwich but not yet in UTC.
    /// </summary>
    public static DateTime? CheckBirthDate(DateTime? date, TimeProvider clock) =>
        date is null || date.Value.Year >= EARLIEST_BIRTH_YEAR && date <= clock.GetUtcNow().UtcDateTime.AddDays(1)
            ? date
            : throw Refusal.Invalid("BirthDateInvalid", "This can't be your birthday.");

    public UpdateUsernameResult ChangeName(string name)
    {
        var account = accounts.Get(caller.Id);
        var now = clock.GetUtcNow().UtcDateTime;
        // At exactly the given moment the change is allowed again: a change on day 0 blocks until
        // day 30 begins to the second.
        if (NameChangeableOn(account) is { } date && date > now)
        {
            throw Refuse(new UpdateUsernameResult
            {
                ErrorCode = "UsernameUpdateNotAvailable",
                ErrorDetails = "You changed your name not long ago.",
                UsernameUpdateAvailableOn = date,
            });
        }

        var person = people.Get(caller.Id);
        var isSameName = name.Equals(person.Nickname, StringComparison.OrdinalIgnoreCase);
        // A failed validation counts only when more than the capitals differ: "Anna" may become
        // "ANNA" whatever Validate says of it.
        if (nicknames.Validate(name) is { IsValid: false } answer && !isSameName)
        {
            var errors = answer.UserRegistrationErrors!;
            throw Refuse(new UpdateUsernameResult
            {
                ErrorCode = answer.ErrorCode,
                ErrorDetails = answer.ValidationError,
                UpdateErrorDetails = new UserAccountRegistrationErrors
                {
                    UsernameTaken = errors.UsernameTaken,
                    UsernameLengthIncorrect = errors.UsernameLengthIncorrect,
                    UsernameContainsForbiddenSymbols = errors.UsernameContainsForbiddenSymbols,
                    UsernameModerationFailed = errors.UsernameModerationFailed,
                },
            });
        }

        // A temporary account has a name that its user never chose, and other capitals make no other name.
        if (!isSameName) account.NicknameChangedAt = account.HasLoginMethod ? now : null;
        accounts.Save(account);
        person.Nickname = name;
        person.HasChosenNickname = true;
        people.Save(person);
        // The date is null for a temporary account, whose change above starts no waiting time.
        return new UpdateUsernameResult { Ok = true, UsernameUpdateAvailableOn = NameChangeableOn(account) };
    }

    public void ChangeData(DateTime? birthDate, string? country, string? language)
    {
        var account = accounts.Get(caller.Id);
        // Throws before anything is assigned. A null field keeps the old value, so nothing can be
        // cleared this way.
        account.BirthDate = CheckBirthDate(birthDate, clock) ?? account.BirthDate;
        account.Country = country ?? account.Country;
        account.Language = language ?? account.Language;
        accounts.Save(account);
    }

    public void SetConsent(ParentalConsent? consent)
    {
        var account = accounts.Get(caller.Id);
        // Replaces the whole consent; null removes it.
        account.ParentalConsent = consent;
        accounts.Save(account);
    }

    public void SendParentCode() => codes.Send(ParentEmail());

    public void CheckParentCode(string? code) => codes.Check(ParentEmail(), code);

    public void SendNewParentCode(string? parentEmail)
    {
        ContactRules.RequireEmail(parentEmail);
        codes.Send(parentEmail);
    }

    /// <summary>Answers a proof for changing login methods only while there is none: anybody with the token can name a parent.</summary>
    public string AssignParentEmail(string? parentEmail, string? code)
    {
        codes.Check(parentEmail ?? "", code);
        var account = accounts.Get(caller.Id);
        account.ParentEmail = parentEmail;
        accounts.Save(account);
        return account.HasLoginMethod ? "" : codes.IssueProof(caller);
    }

    /// <summary>
    /// False alike for a missing name, an unknown one, a person without an account and an account
    /// without a parent's address.
    /// </summary>
    public bool HasParentEmail(string? nickname) =>
        nickname is not null && accounts.FindByNickname(nickname)?.ParentEmail is not null;

    private string ParentEmail() =>
        accounts.Get(caller.Id).ParentEmail
            ?? throw Refusal.Invalid("ERROR_USER_WITH_EMAIL_NOT_FOUND", "No parent's e-mail address is known.");

    /// <summary>
    /// Needs both error texts set; the whole result travels along as Answer, so the date and the
    /// name errors aren't lost.
    /// </summary>
    private static Refusal Refuse(UpdateUsernameResult update) =>
        new(StatusCodes.Status400BadRequest, update.ErrorCode!, update.ErrorDetails!) { Answer = update };
}
