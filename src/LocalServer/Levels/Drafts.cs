/*
 * Shows saved levels in short form, each by its first event and that event's files. List pages
 * through the caller's own drafts and leaves out video messages, while Get fetches one level by
 * id. Both read the stored JSON and hand their rows to Describe.
 */
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models;
using Ravura.Models.ClientServer.Level;

namespace LocalServer.Levels;

/// <summary>What the caller has saved and not published, newest first.</summary>
public class Drafts(LevelAccess access, WorldTables tables, Session session, Caller caller)
{
    public List<LevelShortInfo> List(int take, int skip) =>
    [
        .. session.Rows(
            $"""
            select data, created_at from levels where owner = {caller.Id} and is_draft and not is_deleted
                and data ->> '$.LevelTypeId' <> {ServerConstants.LevelType.VIDEO_MESSAGE}
            order by id desc {Page.Rows(take, skip)}
            """,
            Describe),
    ];

    /// <summary>
    /// The query doesn't ask for owner or draft, so Require alone decides who may read the level
    /// and must come first.
    /// </summary>
    public LevelShortInfo Get(long id)
    {
        access.Require(id);
        return session.Rows($"select data, created_at from levels where id = {id}", Describe)[0];
    }

    /// <summary>
    /// Reads columns by position: queries must select data, then created_at. A level needs at least
    /// one event, and the lowest LevelSequence counts as first, wherever it stands in the list.
    /// </summary>
    private LevelShortInfo Describe(Microsoft.Data.Sqlite.SqliteDataReader row)
    {
        var level = tables.AttachFiles(Newtonsoft.Json.JsonConvert.DeserializeObject<LevelFullInfo>(row.GetString(0))!);
        var first = level.Event.MinBy(e => e.LevelSequence)!;
        return new LevelShortInfo
        {
            Id = level.Id,
            FirstEventId = first.Id,
            FirstEventFiles = first.Files,
            CreatedTime = row.GetTime(1),
        };
    }
}
