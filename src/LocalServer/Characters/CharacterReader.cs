using LocalServer.Catalogue;
using LocalServer.Levels;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Characters;

/// <summary>
/// Shows characters to the caller: their own, those of friends, and the ones that everybody may begin with.
/// </summary>
public class CharacterReader(CharacterStore characters, PeopleStore people, WardrobeItems wardrobe, BakedViews views, StartPack pack,
    CastAccess cast, Session session, Caller caller)
{
    public List<CharacterInfo> Own(CharacterQuery query) => List(query, $"c.owner = {caller.Id}");

    /// <summary>Also of those who don't share theirs: the client shows that it can't be used.</summary>
    public List<CharacterInfo> OfFriends(CharacterQuery query) => List(query, $"""
        exists (select 1 from people p where p.id = c.owner and p.data ->> '$.MainCharacterId' = c.id)
        and {Relations.IsFriendOf(caller.Id, $"c.owner")}
        """);

    public List<CharacterInfo> OfStars(CharacterQuery query) => List(query, $"""
        exists (select 1 from people p where p.id = c.owner and p.data ->> '$.IsStarCreator' and p.data ->> '$.MainCharacterId' = c.id)
        and {Relations.HasNoBlockWith(caller.Id, $"c.owner")}
        """);

    public List<CharacterInfo> Styles(CharacterQuery query) => List(query, $"c.data ->> '$.StyleId' = c.id");

    public List<CharacterFullInfo> GetFull(IEnumerable<long> ids) =>
        [.. ids.Distinct().Where(IsKnown).Select(id => characters.Find(id)).OfType<SavedCharacter>().Select(Describe)];

    public CharacterFullInfo GetFull(long id) => Describe((IsKnown(id) ? characters.Find(id) : null) ?? throw Refusal.NotFound("This character"));

    /// <summary>
    /// Others know the character that somebody shows beside their name, or did when they began a video with it, unless there is a block,
    /// and those that act in videos which they may see.
    /// </summary>
    public bool IsKnown(long id) => session.Value<bool>(
        $"""
        select exists (select 1 from characters c join people p on p.id = c.owner
            where c.id = {id} and (c.owner in ({caller.Id}, {PeopleLists.OFFICIAL})
                or (p.data ->> '$.MainCharacterId' = c.id or c.was_main and not c.is_deleted)
                    and {Relations.HasNoBlockWith(caller.Id, $"c.owner")}))
        """)
        || cast.IsCharacterKnown(id);

    /// <summary>Of a level that the caller may open, whoever acts there.</summary>
    public CharacterFullInfo? FindActor(long id) => characters.FindActor(id, maker: caller.Id) is { } actor ? Describe(actor) : null;

    private CharacterFullInfo Describe(SavedCharacter character)
    {
        var owner = people.Get(character.OwnerId);
        return new CharacterFullInfo
        {
            Id = character.Id,
            Name = character.Name,
            GenderId = character.GenderId,
            GroupId = character.OwnerId,
            CharacterStyleId = character.StyleId,
            IsKavomiStar = owner.IsStarCreator,
            Access = owner.CharacterAccess,
            Files = characters.FilesOf(character),
            UmaRecipe = new UmaRecipeFullInfo { Id = character.Id, J = character.Recipe },
            Wardrobes = wardrobe.Find(character.WardrobeIds),
            BakedViews = views.Of(character),
            Version = character.Version,
        };
    }

    private List<CharacterInfo> List(CharacterQuery query, FormattableString condition)
    {
        var genders = pack.GendersOf(query.UniverseId);
        var list = session.Rows(
            $"""
            select c.id, not c.is_deleted from characters c
            where ({condition}) and {NameSearch.Has($"c.data ->> '$.Name'", query.Filter)}
                and c.data ->> '$.GenderId' in (select value from json_each({genders}))
            order by {NameSearch.Closeness($"c.data ->> '$.Name'", query.Filter)}, c.id
            """,
            row => new ListedId(row.GetInt64(0), row.GetBoolean(1)));
        var page = new Page(query.Target, query.TakeNext, query.TakePrevious);
        return [.. page.Of(list).Select(characters.Get).Select(character => characters.Describe(character, people.Get(character.OwnerId)))];
    }
}

public record CharacterQuery(long? Target, int? TakeNext, int? TakePrevious, long? UniverseId, string? Filter);
