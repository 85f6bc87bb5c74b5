/*
 * Carries out the caller's changes to their own profile; each method works on caller.Id, never on
 * an id from the request. Change checks the texts, has AccountEditor change the name, and then
 * saves the other fields in one go. MarkOnline records the visit and rewards the first one of a
 * day. The remaining methods book the welcome gift and set the advertising flag.
 */
using LocalServer.Characters;
using LocalServer.Economy;
using LocalServer.Identity;
using LocalServer.Safety;
using LocalServer.Web;
using Ravura;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.People;

/// <summary>Changes of the caller's own profile.</summary>
public class ProfileEditor(
    PeopleStore people, AccountEditor account, CharacterStore characters, ProgressBook progress, Ledger ledger, Moderation moderation,
    EconomyRules rules, Caller caller, TimeProvider clock)
{
    /// <summary>What is absent or zero stays as it is.</summary>
    public void Change(ProfileChange change)
    {
        // The texts are checked before the first write, so a refused bio or link changes nothing.
        TextLength.Require(change.Bio, TextLength.STORY);
        TextLength.RequireLinks(change.BioLinks);
        if (!moderation.Passes(change.Bio)) throw Refusal.Invalid("ModerationFailed", "This profile bio is inappropriate.");

        // An empty name counts as absent, and sending the present name again doesn't reach
        // ChangeName.
        if (change.Nickname is { Length: > 0 } name && name != people.Get(caller.Id).Nickname) account.ChangeName(name);

        // Read only after the change of name: Save below writes the whole record, and an older
        // copy would undo what was stored meanwhile.
        var person = people.Get(caller.Id);
        if (change.MainCharacterId is > 0 and { } id)
        {
            var character = characters.Get(id);
            if (character.OwnerId != caller.Id) throw Refusal.NotAllowed("This character belongs to somebody else.");
            // Sets the current main character and remembers it for its universe, so the choices
            // for other universes stay.
            person.MainCharacterId = person.MainCharacters[character.UniverseId] = id;
        }
        if (change.Bio is { Length: > 0 }) progress.Change(caller.Id, mine => mine.CountQuest("write_bio"));
        // An empty text is not null, so it clears the bio, though it doesn't count for the quest
        // above.
        person.Bio = change.Bio ?? person.Bio;
        person.BioLinks = change.BioLinks ?? person.BioLinks;
        person.GenderId = change.Gender is > 0 ? change.Gender : person.GenderId;
        person.CountryId = change.CountryId is > 0 ? change.CountryId : person.CountryId;
        person.CharacterAccess = change.CharacterAccess ?? person.CharacterAccess;
        // Can only be switched on: false leaves a completed onboarding completed.
        person.IsOnboardingCompleted |= change.IsOnboardingCompleted ?? false;
        people.Save(person);
    }

    /// <summary>Also the sign of the day's first visit.</summary>
    public void MarkOnline()
    {
        var person = people.Get(caller.Id);
        var now = clock.GetUtcNow().UtcDateTime;
        // Compares UTC dates, so 23:50 and then 00:10 are two days. It must come before LastSeenAt
        // is overwritten. PeopleStore.Add sets LastSeenAt too, so the day of joining brings no
        // reward.
        if (person.LastSeenAt.Date < now.Date) progress.Gain(caller.Id, rules.FirstLoginOfDay);
        person.LastSeenAt = now;
        person.LastSignedInAt = now;
        people.Save(person);
    }

    public void TakeWelcomeGift() =>
        ledger.Book(caller.Id, MyProfiles.WELCOME_GIFT, new Money(rules.WelcomeSoftCurrency, rules.WelcomeHardCurrency));

    public void SetAdvertising(bool isAllowed) => people.Change(caller.Id, me => me.HasAdvertisingId = isAllowed);
}

/// <summary>Any part of a profile.</summary>
public record ProfileChange(
    string? Nickname, long? MainCharacterId, long? Gender, long? CountryId, CharacterAccess? CharacterAccess, string? Bio,
    Dictionary<string, string>? BioLinks,
    bool? IsOnboardingCompleted);
