using LocalServer.Storage;
using LocalServer.Web;

namespace LocalServer.Identity;

/// <summary>Reads and keeps accounts.</summary>
public class AccountStore(Session session)
{
    public Account Get(long id) =>
        session.Record<Account>($"select data from accounts where id = {id}") ?? throw Refusal.NotSignedIn();

    public bool Exists(long id) => session.Value<bool>($"select exists (select 1 from accounts where id = {id})");

    /// <summary>A login ends with its account, and when the password is changed on another device.</summary>
    public bool IsSignedIn(long id, long login) =>
        session.Value<bool>($"select exists (select 1 from refresh_tokens where account = {id} and login = {login})");

    public void EndOtherLogins(long id, long login) => session.Run($"delete from refresh_tokens where account = {id} and login <> {login}");

    /// <summary>Many people of the sample world have a name and no account.</summary>
    public Account? FindByNickname(string name) => session.Record<Account>(
        $"select a.data from accounts a join people p on p.id = a.id where p.nickname = {name}");

    public Account? FindByEmail(string? email) => session.Record<Account>($"select data from accounts where email = {email}");

    /// <summary>Whatever form it has here and there. Of two accounts the one comes first that has it just as it is written.</summary>
    public Account? FindByPhoneNumber(string? number) => session.Record<Account>(
        $"""
        select data from accounts
            where phone in ({number}, {ContactRules.WithoutHomeZero(number)}, {ContactRules.WithHomeZero(number)})
            order by phone = {number} desc
        """);

    public Account? FindByAppleId(string? id) => session.Record<Account>($"select data from accounts where apple_id = {id}");

    public Account? FindByGoogleId(string? id) => session.Record<Account>($"select data from accounts where google_id = {id}");

    public void Save(Account account) =>
        session.Run(
            $"insert into accounts (id, data) values ({account.Id}, {account}) on conflict (id) do update set data = excluded.data");
}
