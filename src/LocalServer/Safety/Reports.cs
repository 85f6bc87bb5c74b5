using LocalServer.Storage;
using LocalServer.Web;

namespace LocalServer.Safety;

/// <summary>What people report, for whoever runs the server to look at.</summary>
public class Reports(Session session, Caller caller, TimeProvider clock)
{
    /// <summary>Answers the number of the report.</summary>
    public long Add(string about, long reason, string? message)
    {
        var id = session.NewId();
        session.Run($"insert into reports values ({id}, {caller.Id}, {about}, {reason}, {message}, {clock.GetUtcNow()})");
        return id;
    }
}
