using LocalServer.Storage;

namespace LocalServer.Web;

/// <summary>
/// Answers to the changes of signed-in users, under the keys that these came with. Each is kept in the transaction of its change, so that
/// a crash loses both or neither.
/// </summary>
public sealed class KeptAnswers(Session session, Caller caller, TimeProvider clock)
{
    private const int MOST_FORGOTTEN_AT_ONCE = 100;

    /// <summary>Stays for longer from now on: it can get lost once more.</summary>
    public Answer? Find(string key) => session.Rows(
        $"update given_answers set at = {clock.GetUtcNow()} where person = {caller.Id} and key = {key} returning type, content",
        row => new Answer(row.GetString(0), row.GetFieldValue<byte[]>(1))).FirstOrDefault();

    public void Keep(string key, Answer answer)
    {
        session.Run($"insert into given_answers values ({caller.Id}, {key}, {answer.Type}, {answer.Content}, {clock.GetUtcNow()})");
        session.Run(
            $"""
            delete from given_answers where (person, key) in (select person, key from given_answers
                where at < {clock.GetUtcNow() - Repeats.ANSWERED_FOR} order by at limit {MOST_FORGOTTEN_AT_ONCE})
            """);
    }
}
