using Engine.Device;

namespace UIManaging.Pages.ContactsPage;

/// <summary>Somebody from the address book who has an account.</summary>
public sealed record ContactWithAccountItemModel(string Name, string LastName, long GroupId);

/// <summary>Finds the people whom the user knows.</summary>
public interface IAddressBookContactsProvider
{
    /// <summary>In the order of their names. The user has allowed to read the address book.</summary>
    /// <exception cref="UnauthorizedAccessException">He has not.</exception>
    /// <exception cref="HttpRequestException">The server did not say who has an account.</exception>
    Task<IReadOnlyList<ContactWithAccountItemModel>> ReadContactsWithAccountAsync();
}

/// <summary>Reads the address book of the device, and asks the server which of the numbers belong to its users.</summary>
public sealed class ContactsProvider(IRavura ravura) : IAddressBookContactsProvider
{
    public async Task<IReadOnlyList<ContactWithAccountItemModel>> ReadContactsWithAccountAsync()
    {
        var contacts = await AddressBook.Current.ReadAsync(asksForPermission: false);
        var result = await ravura.LookupForFriends([.. contacts.Select(contact => contact.PhoneNumbers.FirstOrDefault())]);
        if (!result.IsSuccess) throw new HttpRequestException(result.ErrorMessage);

        var found = new List<ContactWithAccountItemModel>();
        foreach (var match in result.MatchedProfiles.Where(match => match.GroupId != ravura.Profile?.GroupId).DistinctBy(match => match.GroupId))
        {
            var contact = contacts.First(contact => contact.PhoneNumbers.FirstOrDefault() == match.ProvidedPhoneNumber);
            found.Add(new ContactWithAccountItemModel(contact.FirstName, contact.LastName, match.GroupId));
        }

        return [.. found.OrderBy(contact => contact.Name, StringComparer.CurrentCulture).ThenBy(contact => contact.LastName, StringComparer.CurrentCulture)];
    }
}
