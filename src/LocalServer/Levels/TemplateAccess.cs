using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;

namespace LocalServer.Levels;

/// <summary>
/// Who may begin with a template: its maker, and others while the video that it was made from is public. Ready-made ones and those of
/// the official account are for everybody.
/// </summary>
public class TemplateAccess(Session session, Caller caller)
{
    /// <summary>As a condition for statements that go through templates "t".</summary>
    public FormattableString IsOpen => $"""
        (t.owner in ({caller.Id}, {PeopleLists.OFFICIAL}) or t.video is null
            or exists (select 1 from public_videos where id = t.video) and {HasNoBlock})
        """;

    /// <summary>The same for what names the maker: a block hides also somebody's ready-made ones.</summary>
    public FormattableString IsShown => $"{IsOpen} and {HasNoBlock}";

    public SavedTemplate GetOpen(long id) =>
        session.Record<SavedTemplate>($"select data from templates t where id = {id} and {IsOpen}")
        ?? throw Refusal.NotFound("This template");

    public SavedTemplate? FindShown(long id) =>
        session.Record<SavedTemplate>($"select data from templates t where id = {id} and {IsShown}");

    private FormattableString HasNoBlock => Relations.HasNoBlockWith(caller.Id, $"t.owner");
}
