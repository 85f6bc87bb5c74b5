/*
 * Keeps ready-made views of characters and hands out those that still fit. Views are stored as
 * JSON beside the id of their character, and Of compares the version in each with the character's
 * current one. FindMissing tells which of the caller's characters have none yet, and Add and
 * Replace both end in Save, which accepts only the caller's own.
 */
using LocalServer.Files;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.AdminService;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Characters;

/// <summary>Characters that somebody put together ahead of time. A view is good as long as its character looks the same.</summary>
public class BakedViews(CharacterStore characters, RecordFiles files, Session session, Caller caller)
{
    private static readonly AssetKind KIND = AssetKind.Named("CharacterBakedView");

    /// <summary>
    /// CharacterEditor.Save gives a character a new version, which drops its earlier views from
    /// this list, whereas a rename keeps them.
    /// </summary>
    public List<BakedView> Of(SavedCharacter character) =>
    [
        .. session.Rows($"select id, data from baked_views where character = {character.Id} order by id",
            row => (Id: row.GetInt64(0), View: Newtonsoft.Json.JsonConvert.DeserializeObject<CharacterBakedViewDto>(row.GetString(1))!))
            .Where(baked => baked.View.IsValid && baked.View.CharacterVersion == character.Version)
            .Select(baked => new BakedView { Id = baked.Id, OutfitId = baked.View.OutfitId, HeelsHeight = baked.View.HeelsHeight,
                Files = baked.View.Files }),
    ];

    /// <summary>
    /// A character with only an outdated view is not reported, since any row in baked_views counts.
    /// </summary>
    public List<long> FindMissing(int count) => session.Values<long>(
        $"""
        select id from characters where owner = {caller.Id} and not is_deleted and id not in (select character from baked_views)
        order by id limit {Page.Limit(count)}
        """);

    public void Add(CharacterBakedViewDto view) => Save(session.NewId(), view);

    public void Replace(long id, CharacterBakedViewDto view)
    {
        // Id and character must belong together, because the update in Save changes only the data
        // and leaves the character column as it was.
        if (!session.Value<bool>($"select exists (select 1 from baked_views where id = {id} and character = {view.CharacterId})"))
            throw Refusal.NotFound("This view");
        Save(id, view);
    }

    private void Save(long id, CharacterBakedViewDto view)
    {
        if (characters.Get(view.CharacterId).OwnerId != caller.Id) throw Refusal.NotFound("This character");
        view.Files = files.Save(KIND, id, view.Files);
        session.Run($"insert into baked_views values ({id}, {view.CharacterId}, {view}) on conflict do update set data = excluded.data");
    }
}
