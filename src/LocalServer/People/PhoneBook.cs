/*
 * Looks up which numbers from the caller's contacts belong to an account. The public Find takes
 * each different text once, Read turns it into one or two international numbers to try, and the
 * private Find describes the first account that matches. Numbers without an account, or with a
 * block in either direction, drop out silently.
 */
using LocalServer.Identity;
using LocalServer.StartUp;
using LocalServer.Web;
using Ravura.Services.UserProfile.PhoneLookup;

namespace LocalServer.People;

/// <summary>Finds who of the caller's contacts is here.</summary>
public class PhoneBook(AccountStore accounts, PeopleStore people, Relations relations, DialCodes dialCodes, Caller caller)
{
    /// <summary>Only hits, each with the number as it was sent.</summary>
    public List<PhoneLookupInfo> Find(IEnumerable<string?> numbers) =>
        [.. numbers.OfType<string>().Distinct().Select(Find).OfType<PhoneLookupInfo>()];

    private PhoneLookupInfo? Find(string number)
    {
        // Select is lazy, so the second reading is looked up only if the first finds no account.
        var account = Read(number).Select(accounts.FindByPhoneNumber).FirstOrDefault(found => found is not null);
        if (account is null || relations.IsBlockBetween(caller.Id, account.Id)) return null;

        var person = people.Get(account.Id);
        return new PhoneLookupInfo
        {
            ProvidedPhoneNumber = number,
            KavomiProfilePhone = account.PhoneNumber,
            GroupId = person.Id,
            GroupNickname = person.Nickname,
            IsFollowing = relations.Follows(caller.Id, person.Id),
            RegistrationDate = person.RegisteredAt,
        };
    }

    /// <summary>People write "+44 (0)1632 960961", "0044 1632 960961" or, in their own country, "01632 960961".</summary>
    private IEnumerable<string> Read(string number)
    {
        // Digits alone remain, so "0044 1632 960961" becomes "00441632960961", and the next line
        // makes "+441632960961" of it.
        var digits = string.Concat(number.Where(char.IsAsciiDigit));
        if (digits.StartsWith("00")) return ["+" + digits[2..]];
        if (number.Contains('+')) return ["+" + digits];

        // Reached only without "00" or a plus. The number is read first as one of the caller's own
        // country, then as one that already begins with a dial code.
        var dialCode = dialCodes.Get(accounts.Get(caller.Id).Country);
        return [$"+{dialCode}{digits}", "+" + digits];
    }
}
