using LocalServer.Storage;
using LocalServer.Web;

namespace LocalServer.Identity;

/// <summary>Reads and keeps accounts.</summary>
public class AccountStore(Session session)
{
    public Account Get(long id) =>
        session.Record<Account>($"select data from accounts where id = {id}") ?? throw Refusal.NotSignedIn();

    public Account? FindByEmail(string? email) => session.Record<Account>($"select data from accounts where email = {email}");

    public Account? FindByPhoneNumber(string? number) => session.Record<Account>($"select data from accounts where phone = {number}");

    public Account? FindByAppleId(string? id) => session.Record<Account>($"select data from accounts where apple_id = {id}");

    public Account? FindByGoogleId(string? id) => session.Record<Account>($"select data from accounts where google_id = {id}");

    public void Save(Account account) =>
        session.Run($"insert into accounts (id, data) values ({account.Id}, {account}) on conflict do update set data = excluded.data");
}
