using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Characters;

/// <summary>Reads and keeps characters. A deleted one keeps its place in paged lists.</summary>
public class CharacterStore(Session session, WorldFiles worldFiles, SampleLooks looks)
{
    private static readonly AssetKind KIND = AssetKind.Named("Character");

    public SavedCharacter Get(long id) => Find(id) ?? throw Refusal.NotFound("This character");

    public SavedCharacter? Find(long? id) => FindActor(id, maker: null);

    /// <summary>Whoever deletes a character keeps the videos that he has begun with it.</summary>
    public SavedCharacter? FindActor(long? id, long? maker) =>
        session.Record<SavedCharacter>($"select data from characters where id = {id} and (not is_deleted or owner = {maker})") is { } character
            ? looks.Dress(character)
            : null;

    public List<SavedCharacter> OwnedBy(long person) =>
        session.Records<SavedCharacter>($"select data from characters where owner = {person} and not is_deleted order by id");

    public void Save(SavedCharacter character) => session.Run(
        $"insert into characters (id, data) values ({character.Id}, {character}) on conflict do update set data = excluded.data");

    public List<FileInfo> FilesOf(SavedCharacter character) => character.Files ?? worldFiles.Of(KIND, character.Id);

    public CharacterInfo Describe(SavedCharacter character, Person owner) => new()
    {
        Id = character.Id,
        Name = character.Name,
        GenderId = character.GenderId,
        GroupId = character.OwnerId,
        Access = owner.CharacterAccess,
        IsKavomiStar = owner.IsStarCreator,
        Files = FilesOf(character),
    };

    /// <summary>With its pictures: who knows their addresses can't open them any more.</summary>
    public void Delete(long id)
    {
        session.Run($"update characters set is_deleted = true where id = {id}");
        session.Run($"delete from files where kind = {KIND.Name} and record = {id}");
    }
}
