using Engine.Files;

namespace Engine.Device;

public sealed record Contact(string FirstName, string LastName, IReadOnlyList<string> PhoneNumbers);

/// <summary>
/// The people whom the user knows, in the order of the file: "contacts.vcf" among the user's data, as phones export it,
/// else the one that ships with the program.
/// </summary>
public class AddressBook
{
    private const string FILE = "contacts.vcf";

    public static AddressBook Current => World.Current.Get<AddressBook>();

    /// <exception cref="UnauthorizedAccessException">The user does not allow it.</exception>
    public async Task<IReadOnlyList<Contact>> ReadAsync(bool asksForPermission)
    {
        var isAllowed = asksForPermission
            ? await DevicePermissions.Current.Request(Permission.Contacts)
            : DevicePermissions.Current[Permission.Contacts] == true;
        return isAllowed ? ReadAll() : throw new UnauthorizedAccessException("The user does not share contacts.");
    }

    protected virtual IReadOnlyList<Contact> ReadAll()
    {
        var own = Path.Combine(World.Current.Settings.DataFolder, FILE);
        var path = File.Exists(own) ? own : ContentFolder.PathOf("app/settings/" + FILE);
        return File.Exists(path) ? Parse(File.ReadLines(path)) : [];
    }

    internal static IReadOnlyList<Contact> Parse(IEnumerable<string> lines)
    {
        var contacts = new List<Contact>();
        var (first, last, numbers) = ("", "", new List<string>());
        foreach (var line in lines)
        {
            var colon = line.IndexOf(':');
            if (colon < 0) continue;

            var (name, value) = (line[..colon].Split(';')[0].ToUpperInvariant(), line[(colon + 1)..].Trim());
            switch (name)
            {
                case "BEGIN":
                    (first, last, numbers) = ("", "", []);
                    break;
                case "N" when value.Split(';') is [var family, var given, ..]:
                    (first, last) = (given, family);
                    break;
                case "FN" when first.Length + last.Length == 0:
                    first = value;
                    break;
                case "TEL":
                    numbers.Add(value);
                    break;
                case "END":
                    contacts.Add(new Contact(first, last, numbers));
                    break;
            }
        }

        return contacts;
    }
}

/// <summary>Writes a text message to somebody. Without a program for messages nothing happens.</summary>
public sealed class MessageComposer
{
    public static MessageComposer Current => World.Current.Get<MessageComposer>();

    public Action<string, string>? Show { get; set; }

    public void Compose(string recipient, string body) => Show?.Invoke(recipient, body);
}
