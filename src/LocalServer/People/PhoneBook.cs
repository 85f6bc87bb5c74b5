using LocalServer.Identity;
using LocalServer.Web;
using Ravura.Services.UserProfile.PhoneLookup;

namespace LocalServer.People;

/// <summary>Finds who of the caller's contacts is here.</summary>
public class PhoneBook(AccountStore accounts, PeopleStore people, Relations relations, Caller caller)
{
    /// <summary>Only hits, each with the number as it was sent.</summary>
    public List<PhoneLookupInfo> Find(IEnumerable<string?> numbers) =>
        [.. numbers.OfType<string>().Distinct().Select(Find).OfType<PhoneLookupInfo>()];

    private PhoneLookupInfo? Find(string number)
    {
        var plain = "+" + string.Concat(number.Where(char.IsAsciiDigit));
        if (accounts.FindByPhoneNumber(plain) is not { } account || relations.IsBlockBetween(caller.Id, account.Id)) return null;

        var person = people.Get(account.Id);
        return new PhoneLookupInfo
        {
            ProvidedPhoneNumber = number,
            KavomiProfilePhone = plain,
            GroupId = person.Id,
            GroupNickname = person.Nickname,
            IsFollowing = relations.Follows(caller.Id, person.Id),
            RegistrationDate = person.RegisteredAt,
        };
    }
}
