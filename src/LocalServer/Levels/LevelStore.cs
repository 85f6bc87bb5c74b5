using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.ClientServer.Level.Full;

namespace LocalServer.Levels;

/// <summary>Reads and keeps levels and the templates made from them.</summary>
public class LevelStore(Session session, TimeProvider clock)
{
    public LevelFullInfo Get(long id) => Find(id) ?? throw Refusal.NotFound("This video's scene");

    public LevelFullInfo? Find(long id) => session.Record<LevelFullInfo>($"select data from levels where id = {id} and not is_deleted");

    public LevelFullInfo? FindByEvent(long eventId, long owner) => session.Record<LevelFullInfo>(
        $"""
        select data from levels where owner = {owner} and not is_deleted
            and exists (select 1 from json_each(data, '$.Event') where value ->> '$.Id' = {eventId})
        """);

    public long? OwnerOf(long id) => session.Value<long?>($"select owner from levels where id = {id} and not is_deleted");

    /// <summary>Whoever publishes a draft wants it, though he has deleted it on another device meanwhile.</summary>
    public void Restore(long id, long owner) => session.Run($"update levels set is_deleted = false where id = {id} and owner = {owner}");

    /// <summary>It has been published or deleted since.</summary>
    public bool IsFormerDraft(long id, long owner) =>
        session.Value<bool>($"select exists (select 1 from levels where id = {id} and owner = {owner} and (is_deleted or not is_draft))");

    /// <summary>The one whose latest save came with this key.</summary>
    public long? FindDraft(string draftKey, long owner) => session.Value<long?>(
        $"select id from levels where owner = {owner} and draft_key = {draftKey} and is_draft and not is_deleted");

    /// <summary>For an editor's work, by whose time another device learns that its copy is old.</summary>
    public void SaveDraft(LevelFullInfo level, long owner, string? draftKey)
    {
        level.ModifiedTime = clock.GetUtcNow().UtcDateTime;
        Save(level, owner, isDraft: true);
        session.Run($"update levels set draft_key = null where owner = {owner} and draft_key = {draftKey}");
        session.Run($"update levels set draft_key = {draftKey} where id = {level.Id}");
    }

    /// <summary>A level that was published stays so when it is saved again.</summary>
    public void Save(LevelFullInfo level, long owner, bool isDraft)
    {
        session.Run(
            $"""
            insert into levels (id, data, owner, is_draft, created_at) values ({level.Id}, {level}, {owner}, {isDraft}, {clock.GetUtcNow()})
            on conflict do update set data = excluded.data
            """);
        session.Run($"delete from level_cast where level = {level.Id}");
        foreach (var actor in level.Event.SelectMany(e => e.CharacterController))
        {
            session.Run(
                $"""
                insert or ignore into level_cast (level, character, outfit)
                values ({level.Id}, {actor.CharacterId}, {Math.Max(0, actor.OutfitId ?? 0)})
                """);
        }
    }

    /// <summary>The templates that begin with it go too.</summary>
    public void Delete(long id)
    {
        session.Run($"update levels set is_deleted = true where id = {id}");
        session.Run($"update videos set data = json_remove(data, '$.GeneratedTemplateId') where level = {id}");
        session.Run($"delete from templates where level = {id}");
    }

    public void MarkPublished(long id) => session.Run($"update levels set is_draft = false where id = {id}");

    /// <summary>What none of its maker's videos shows any more is a draft again. A message shows it once it is in a chat.</summary>
    public void ReturnToDrafts(long id, long owner) => session.Run(
        $"""
        update levels set is_draft = true where id = {id} and owner = {owner} and not exists (select 1 from videos v
            where v.level = {id} and not v.is_deleted
                and (not v.is_message or exists (select 1 from messages where video = v.id and not is_deleted)))
        """);

    public SavedTemplate GetTemplate(long id) => FindTemplate(id) ?? throw Refusal.NotFound("This template");

    public SavedTemplate? FindTemplate(long id) => session.Record<SavedTemplate>($"select data from templates where id = {id}");

    public bool IsForPremium(long level) =>
        session.Value<bool>($"select exists (select 1 from templates where level = {level} and data ->> '$.IsForPremium')");

    public void DeleteTemplate(long id) => session.Run($"delete from templates where id = {id}");

    /// <summary>
    /// Those of deleted accounts stay where their scenes belong to everybody, but name nobody who is gone. Those of hidden videos go.
    /// </summary>
    public void AdoptTemplates()
    {
        session.Run(
            $"""
            delete from templates where video in (select v.id from videos v join people p on p.id = v.owner
                where v.access <> 0 and p.data ->> '$.IsDeleted')
            """);
        session.Run(
            $"""
            update templates set data = json_set(data, '$.CreatorId', {PeopleLists.OFFICIAL})
            where owner in (select id from people where data ->> '$.IsDeleted')
            """);
    }

    public void Save(SavedTemplate template) =>
        session.Run($"insert into templates (id, data) values ({template.Id}, {template}) on conflict do update set data = excluded.data");
}
