using LocalServer.Files;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Characters;

/// <summary>Reads and keeps characters. A deleted one keeps its place in paged lists.</summary>
public class CharacterStore(Session session, RecordFiles files, WorldFiles worldFiles, SampleLooks looks)
{
    private static readonly AssetKind KIND = AssetKind.Named("Character");

    /// <summary>Whether somebody shows a character "c" beside the name, in one of the worlds; "p" is its owner.</summary>
    public static FormattableString IsOnShow => $"c.id in (select value from json_each(p.data, '$.MainCharacters'))";

    public SavedCharacter Get(long id) => Find(id) ?? throw Refusal.NotFound("This character");

    public SavedCharacter? Find(long? id) => Dress($"select data from characters where id = {id} and not is_deleted");

    /// <summary>Also one that is deleted: it acts on in the videos that somebody has begun with it.</summary>
    public SavedCharacter? FindActor(long id) => Dress($"select data from characters where id = {id}");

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

    /// <summary>Its pictures get other addresses: only those in whose videos it acts on find them.</summary>
    public void Delete(long id)
    {
        if (session.Record<SavedCharacter>($"select data from characters where id = {id}") is { Files: { } pictures } character)
        {
            foreach (var picture in pictures) picture.Version = files.Move(picture.Version);
            Save(character);
        }

        session.Run($"update characters set is_deleted = true where id = {id}");
    }

    private SavedCharacter? Dress(FormattableString character) =>
        session.Record<SavedCharacter>(character) is { } found ? looks.Dress(found) : null;
}
