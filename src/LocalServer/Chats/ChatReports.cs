/*
 * Keeps the caller's reports on chat messages as rows of message_reports, and lists, hides and
 * closes them. Adding and listing demand membership in the chat. Hiding and closing rely on the
 * conditions of their update instead, so they still work for somebody who has left.
 */
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.ClientServer.Chat;

namespace LocalServer.Chats;

/// <summary>Messages that somebody reports. Nobody else in the chat learns of it.</summary>
public class ChatReports(ChatStore chats, Session session, Caller caller, TimeProvider clock)
{
    public void Add(long chat, ReportMessageModel report)
    {
        chats.RequireMember(chat, caller.Id);
        session.Run(
            $"""
            insert into message_reports (id, chat, message, person, reason, text, at)
            values ({session.NewId()}, {chat}, {report.ChatMessageId}, {caller.Id}, {report.ReasonId}, {report.ReportText}, {clock.GetUtcNow()})
            """);
    }

    public List<MessageReport> List(long chat, int take, int skip)
    {
        chats.RequireMember(chat, caller.Id);
        // A report has no closed_at until it is closed, hence FindTime there and GetTime for the
        // creation time.
        return session.Rows(
            $"""
            select id, message, person, reason, text, at, closed_at, is_hidden from message_reports
            where chat = {chat} and person = {caller.Id} order by id desc {Page.Rows(take, skip)}
            """,
            row => new MessageReport
            {
                Id = row.GetInt64(0),
                ChatMessageId = row.GetInt64(1),
                GroupId = row.GetInt64(2),
                ReasonId = row.GetInt64(3),
                ReportText = row.FindText(4),
                CreatedTime = row.GetTime(5),
                ClosedTime = row.FindTime(6),
                HideMessage = row.GetBoolean(7),
            });
    }

    public void SetHidden(long chat, long id, bool isHidden) =>
        RequireChange(
            session.Run($"update message_reports set is_hidden = {isHidden} where id = {id} and chat = {chat} and person = {caller.Id}"));

    public void SetClosed(long chat, long id, bool isClosed)
    {
        // Reopening clears the time, and closing once more replaces it with the current one.
        DateTimeOffset? closedAt = isClosed ? clock.GetUtcNow() : null;
        RequireChange(
            session.Run($"update message_reports set closed_at = {closedAt} where id = {id} and chat = {chat} and person = {caller.Id}"));
    }

    /// <summary>
    /// No changed row means that the caller has no such report in this chat. SQLite counts matched
    /// rows even if the value stays the same, so hiding twice is not refused.
    /// </summary>
    private static void RequireChange(int rows)
    {
        if (rows == 0) throw Refusal.NotFound("This report");
    }
}
