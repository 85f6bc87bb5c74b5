/*
 * Keeps each person as one JSON document in the table people. Get and the Find methods read the
 * document by id, nickname or invitation code. Add creates a person, and Change reads, alters and
 * writes one back. All writing ends in Save, which inserts or replaces the whole document.
 */
using System.Security.Cryptography;
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.People;

/// <summary>Reads and keeps people.</summary>
public class PeopleStore(Session session, TimeProvider clock)
{
    /// <summary>Without those that look alike.</summary>
    private const string CODE_LETTERS = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

    /// <summary>
    /// Throws when there is no such record. People marked as deleted still have one and are
    /// returned, so callers check IsDeleted where it matters.
    /// </summary>
    public Person Get(long id) => Find(id) ?? throw Refusal.NotFound("This user");

    public Person? Find(long id) => session.Record<Person>($"select data from people where id = {id}");

    public Person? Find(string nickname) => session.Record<Person>($"select data from people where nickname = {nickname}");

    public Person? FindByInvitationCode(string? code) =>
        session.Record<Person>($"select data from people where invitation_code = {code}");

    /// <summary>
    /// The code has 8 characters out of 31, without I, L, O, 0 and 1. The person is saved already
    /// on return; whoever alters it further has to save again.
    /// </summary>
    public Person Add(long id, string nickname)
    {
        var now = clock.GetUtcNow().UtcDateTime;
        var person = new Person
        {
            Id = id,
            Nickname = nickname,
            InvitationCode = RandomNumberGenerator.GetString(CODE_LETTERS, 8),
            InvitationGuid = Guid.NewGuid(),
            CharacterAccess = CharacterAccess.ForFriends,
            RegisteredAt = now,
            LastSeenAt = now,
        };
        Save(person);
        return person;
    }

    /// <summary>
    /// If the action throws, nothing is written.
    /// </summary>
    public void Change(long id, Action<Person> change)
    {
        var person = Get(id);
        change(person);
        Save(person);
    }

    /// <summary>
    /// Replaces the whole document, so saving a person that was read earlier undoes what others
    /// have saved in between.
    /// </summary>
    public void Save(Person person) =>
        session.Run($"insert into people (id, data) values ({person.Id}, {person}) on conflict (id) do update set data = excluded.data");
}
