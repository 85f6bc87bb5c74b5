using Engine.Device;
using Engine.Files;
using Ravura.Services.UserProfile.PhoneLookup;

namespace UIManaging.Pages.ContactsPage;

/// <summary>Somebody from the address book.</summary>
public abstract record ContactsItemModel(string Name, string LastName);

public sealed record ContactWithAccountItemModel(string Name, string LastName, long GroupId) : ContactsItemModel(Name, LastName);

public sealed record ContactWithoutAccountItemModel(string Name, string LastName, string PhoneNumber) : ContactsItemModel(Name, LastName);

/// <summary>Finds the people whom the user knows.</summary>
public interface IAddressBookContactsProvider
{
    /// <summary>
    /// Those with an account first, both groups in the order of their names. The user has allowed to read the address book.
    /// </summary>
    /// <exception cref="UnauthorizedAccessException">He has not.</exception>
    /// <exception cref="HttpRequestException">The server did not say who has an account.</exception>
    Task<IReadOnlyList<ContactsItemModel>> ReadContactsAsync(bool onlyKavomiContacts);
}

/// <summary>Reads the address book of the device, and asks the server which of the numbers belong to its users.</summary>
public sealed class ContactsProvider(IRavura ravura) : IAddressBookContactsProvider
{
    private const string SAVED_REGISTERED_CONTACTS = "SavedRegisteredContactsAmount";

    public async Task<IReadOnlyList<ContactsItemModel>> ReadContactsAsync(bool onlyKavomiContacts)
    {
        var contacts = await AddressBook.Current.ReadAsync(asksForPermission: false);
        var result = await ravura.LookupForFriends([.. contacts.Select(FirstNumberOf)]);
        if (!result.IsSuccess) throw new HttpRequestException(result.ErrorMessage);

        var ownId = ravura.Profile?.GroupId;
        var known = GetKavomiContacts(contacts, result.MatchedProfiles, ownId);
        Preferences.Current.Set($"{SAVED_REGISTERED_CONTACTS}_profile_{ownId}", known.Length);
        return [.. InOrder(known), .. onlyKavomiContacts ? [] : InOrder(GetNonKavomiContacts(contacts, result.MatchedProfiles))];
    }

    private static string? FirstNumberOf(Contact contact) => contact.PhoneNumbers.FirstOrDefault();

    /// <summary>With two contacts for one account the last one counts.</summary>
    private static ContactsItemModel[] GetKavomiContacts(IReadOnlyList<Contact> contacts, PhoneLookupInfo[] profiles, long? ownId)
    {
        var known = new Dictionary<long, Contact>();
        foreach (var profile in profiles.Where(profile => profile.GroupId != ownId))
        {
            if (contacts.FirstOrDefault(contact => FirstNumberOf(contact) == profile.ProvidedPhoneNumber) is { } contact)
                known[profile.GroupId] = contact;
        }

        return [.. known.Select(entry => new ContactWithAccountItemModel(entry.Value.FirstName, entry.Value.LastName, entry.Key))];
    }

    private static IEnumerable<ContactsItemModel> GetNonKavomiContacts(IReadOnlyList<Contact> contacts, PhoneLookupInfo[] profiles)
    {
        var known = profiles.Select(profile => NationalPartOf(profile.ProvidedPhoneNumber)).ToHashSet();
        return from contact in contacts
               let number = FirstNumberOf(contact)
               where !string.IsNullOrEmpty(number) && !known.Contains(NationalPartOf(number))
               select new ContactWithoutAccountItemModel(contact.FirstName, contact.LastName, number);
    }

    private static string NationalPartOf(string? number) => ContactPhoneNumber.ProcessPhoneNumber(number).NationalPart;

    private static IEnumerable<ContactsItemModel> InOrder(IEnumerable<ContactsItemModel> contacts) =>
        contacts.OrderBy(contact => contact.Name, StringComparer.CurrentCulture)
            .ThenBy(contact => contact.LastName, StringComparer.CurrentCulture);
}
