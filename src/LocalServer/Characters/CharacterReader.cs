/*
 * Turns saved characters into what the client shows, as short entries in lists or as full records.
 * The list methods differ only in the SQL condition they give to List, which searches, sorts and
 * pages ids before it loads any character. Full records go through Describe, which adds the owner,
 * clothes and baked views. FindActor serves levels, where a character may be deleted or its owner
 * out of the caller's reach.
 */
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
public class CharacterReader(CharacterStore characters, PeopleStore people, Relations relations, WardrobeItems wardrobe, BakedViews views,
    StartPack pack, Session session, Caller caller)
{
    /// <summary>
    /// The SQL twin of NameOf: an empty name becomes null and gives way to the nickname. It needs
    /// the aliases c and p from the query in List.
    /// </summary>
    private static readonly FormattableString NAME = $"coalesce(nullif(c.data ->> '$.Name', ''), p.nickname)";

    public List<CharacterInfo> Own(CharacterQuery query) => List(query, $"c.owner = {caller.Id}");

    /// <summary>Also of those who don't share theirs: the client shows that it can't be used.</summary>
    public List<CharacterInfo> OfFriends(CharacterQuery query) =>
        List(query, $"{CharacterStore.IsOnShow} and {Relations.IsFriendOf(caller.Id, $"c.owner")}");

    public List<CharacterInfo> OfStars(CharacterQuery query) => List(
        query, $"{CharacterStore.IsOnShow} and p.data ->> '$.IsStarCreator' and {Relations.HasNoBlockWith(caller.Id, $"c.owner")}");

    /// <summary>
    /// A style is a character whose StyleId is its own id.
    /// </summary>
    public List<CharacterInfo> Styles(CharacterQuery query) => List(query, $"c.data ->> '$.StyleId' = c.id");

    /// <summary>Of those whom the caller may have.</summary>
    public List<CharacterFullInfo> GetFull(IEnumerable<long> ids) => [.. ids.Select(characters.Get).Select(Describe)];

    public CharacterFullInfo GetFull(long id) => Describe(characters.Get(id));

    /// <summary>Whoever acts in a level that the caller may open. Those who are deleted act on in his own.</summary>
    public CharacterFullInfo? FindActor(long id, bool isOwnLevel)
    {
        // Null for a deleted character. In the caller's own level the lookup below finds it all
        // the same; in any other level the result is null.
        var shared = characters.Find(id);
        if ((isOwnLevel ? characters.FindActor(id) : shared) is not { } character) return null;

        var actor = Describe(character);
        var isNobodys = shared is null || relations.IsGoneFor(caller.Id, people.Get(character.OwnerId));
        // An actor who is deleted, or whose owner is gone for the caller, still appears, but
        // without a name and under the OFFICIAL group. The caller's own characters keep both.
        if (isNobodys && character.OwnerId != caller.Id) (actor.Name, actor.GroupId) = ("", PeopleLists.OFFICIAL);
        return actor;
    }

    private CharacterFullInfo Describe(SavedCharacter character)
    {
        var owner = people.Get(character.OwnerId);
        return new CharacterFullInfo
        {
            Id = character.Id,
            // The client sends the name of an own one back.
            Name = character.OwnerId == caller.Id ? character.Name : NameOf(character, owner),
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

    /// <summary>Lists call a character that has no name like its owner.</summary>
    private List<CharacterInfo> List(CharacterQuery query, FormattableString condition)
    {
        var genders = pack.GendersOf(query.UniverseId);
        // Deleted rows are selected too, with a flag, so that they hold their place when a page is
        // counted from a target. The condition stands in brackets so that its own operators can't
        // mix with the filters. A search matches the nickname even if the character has a name of
        // its own.
        var list = session.Rows(
            $"""
            select c.id, not c.is_deleted from characters c join people p on p.id = c.owner
            where ({condition})
                and ({NameSearch.Has($"c.data ->> '$.Name'", query.Filter)} or {NameSearch.Has($"p.nickname", query.Filter)})
                and c.data ->> '$.GenderId' in (select value from json_each({genders}))
            order by {NameSearch.Closeness(NAME, query.Filter)}, c.id
            """,
            row => new ListedId(row.GetInt64(0), row.GetBoolean(1)));
        var page = new Page(query.Target, query.TakeNext, query.TakePrevious);
        // Only the ids on the page are loaded. Describe here is the local function below, which
        // hides the method that makes full records.
        return [.. page.Of(list).Select(characters.Get).Select(Describe)];

        CharacterInfo Describe(SavedCharacter character)
        {
            var owner = people.Get(character.OwnerId);
            var info = characters.Describe(character, owner);
            // CharacterStore fills in the stored name, which may be empty, so the name to show
            // replaces it.
            info.Name = NameOf(character, owner);
            return info;
        }
    }

    /// <summary>
    /// For an owner called "Ann", a character named "Bo" shows as "Bo", and one with a null or
    /// empty name as "Ann".
    /// </summary>
    private static string NameOf(SavedCharacter character, Person owner) => character.Name is { Length: > 0 } name ? name : owner.Nickname;
}

/// <summary>
/// Null in UniverseId or Filter is passed on as it is to GendersOf and NameSearch, which decide
/// what it means.
/// </summary>
public record CharacterQuery(long? Target, int? TakeNext, int? TakePrevious, long? UniverseId, string? Filter);
