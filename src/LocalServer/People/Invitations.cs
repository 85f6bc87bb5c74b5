/*
 * Links an invited person to the inviter and pays both. Accept stores the InviterId on the invited
 * person, and everything else rests on it: no coins move there, but each side claims its own with
 * ClaimAsInvitee or ClaimAsInviter. The ledger remembers a claim by its reason, and that is how
 * the code tells an open reward from one already taken.
 */
using Ravura;
using System.Text.RegularExpressions;
using LocalServer.Economy;
using LocalServer.Notices;
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.ClientServer.Invitation;
using Ravura.NotificationServer;

namespace LocalServer.People;

/// <summary>People bring others here: both sides get coins, once for each other.</summary>
public partial class Invitations(PeopleStore people, Profiles profiles, Ledger ledger, NoticeBoard notices, EconomyRules rules,
    Session session, Caller caller)
{
    /// <summary>
    /// One fixed text is enough for this side, since a person can be invited only once; the
    /// inviter's side needs one reason for each person, from ReasonOf. Bookings are looked up by
    /// this text, so after a change of it earlier claims would no longer be found.
    /// </summary>
    public const string INVITEE_REWARD = "was invited";

    private Money Reward => new(rules.InvitationSoftCurrency);

    /// <summary>
    /// InviteGroups holds only people whose reward the caller hasn't claimed yet, so each drops out
    /// once it is paid. Deleted accounts aren't listed, though ClaimAsInviter still accepts them.
    /// </summary>
    public InvitationCode GetOwn()
    {
        var person = people.Get(caller.Id);
        return new InvitationCode
        {
            Code = person.InvitationCode,
            InvitationGuid = person.InvitationGuid,
            SoftCurrency = rules.InvitationSoftCurrency,
            WelcomeMessage = WelcomeOf(person),
            InviteGroups =
            [
                .. session.Records<Person>($"select data from people where data ->> '$.InviterId' = {caller.Id} order by id")
                    .Where(invited => !invited.IsDeleted && !ledger.Has(caller.Id, ReasonOf(invited.Id)))
                    .Select(invited => new InviteGroup { Id = invited.Id, NickName = invited.Nickname }),
            ],
        };
    }

    /// <summary>What a phone's attribution service tells the program that was started with the link of this code.</summary>
    public Dictionary<string, string> DescribeLink(string code) =>
        people.FindByInvitationCode(code) is { IsDeleted: false } inviter
            ? new() { ["deep_link_value"] = "friend_invite", ["deep_link_sub1"] = inviter.InvitationGuid.ToString() }
            : throw Refusal.NotFound("This invitation");

    public void ChooseCode(string code)
    {
        if (!Code().IsMatch(code)) throw Refusal.Invalid("InvitationCodeInvalid", "Use 4 to 20 letters and digits.");
        // Choosing the code one already has is no error, as its owner is then the caller.
        if (people.FindByInvitationCode(code) is { } owner && owner.Id != caller.Id)
            throw Refusal.Invalid("InvitationCodeUsed", "Somebody has this code already.");

        people.Change(caller.Id, me => me.InvitationCode = code);
    }

    public InviteeReward Accept(Guid invitation)
    {
        var inviter = session.Record<Person>($"select data from people where data ->> '$.InvitationGuid' = {invitation.ToString()}")
            ?? throw Refusal.NotFound("This invitation");
        var person = people.Get(caller.Id);
        // An InviterId, once set, is never replaced here, so a second invitation is refused, as is
        // one's own.
        if (inviter.Id == caller.Id || person.InviterId is not null)
            throw Refusal.Invalid("InvitationUsed", "You can't use this invitation.");

        person.InviterId = inviter.Id;
        people.Save(person);
        // Sent only after the link is saved. The notice keeps the number of coins as it is now, so
        // it still shows that number if the rules change.
        notices.Send(inviter.Id,
            new SavedNotice { Type = NotificationType.InvitationAccepted, ActorId = caller.Id,
                SoftCurrency = rules.InvitationSoftCurrency });
        return Describe(inviter);
    }

    /// <summary>
    /// Gives the same description as Accept for as long as the reward is unclaimed, so the client
    /// can ask again later.
    /// </summary>
    public InviteeReward GetReward() =>
        people.Get(caller.Id).InviterId is { } inviter && !ledger.Has(caller.Id, INVITEE_REWARD)
            ? Describe(people.Get(inviter))
            : throw Refusal.NotFound("This reward");

    public void ClaimAsInvitee()
    {
        // Without an inviter nothing is booked, because the second condition isn't reached. When
        // Book returns false, the claim is refused.
        if (people.Get(caller.Id).InviterId is null || !ledger.Book(caller.Id, INVITEE_REWARD, Reward)) throw NotAvailable();
    }

    public void ClaimAsInviter(long invited)
    {
        // An unknown person yields null, which differs from the caller's id, so this is refused
        // just like somebody whom another person invited.
        if (people.Find(invited)?.InviterId != caller.Id || !ledger.Book(caller.Id, ReasonOf(invited), Reward))
            throw NotAvailable();
    }

    /// <summary>
    /// For person 42 this is "invited 42". NoticeReader searches the bookings for the same text,
    /// and passes an actor that may be null.
    /// </summary>
    public static string ReasonOf(long? invited) => $"invited {invited}";

    private static Refusal NotAvailable() => Refusal.Invalid("RewardNotAvailable", "You have this reward already.");

    /// <summary>Only star creators write one.</summary>
    private static string WelcomeOf(Person inviter) => inviter.IsStarCreator ? $"{inviter.Nickname} is waiting for you!" : "";

    private InviteeReward Describe(Person inviter) => new()
    {
        InviterGroupId = inviter.Id,
        InviterNickName = inviter.Nickname,
        InviterCharacterThumbnail = profiles.PortraitOf(inviter),
        SoftCurrency = rules.InvitationSoftCurrency,
        WelcomeMessage = WelcomeOf(inviter),
    };

    /// <summary>
    /// "abc" is too short and "my-code" has a hyphen, while "Rose77" fits. Unlike a dollar sign, \z
    /// doesn't let a line break at the end slip through.
    /// </summary>
    [GeneratedRegex(@"^[A-Za-z0-9]{4,20}\z")]
    private static partial Regex Code();
}
