/*
 * Chooses new places, effects, spawn positions and moves for events, which come from the client or
 * from a stored level that InputOf turns into the same input. Each event first gets a place that
 * suits its characters, then an effect, then for each character a position in that place and a
 * move. Pick makes these choices, guided by the words of a text if there is one. RemixAsync writes
 * the result into the level that it sends, without saving it. RemixRequests holds the wishes that
 * AnswerRequestAsync carries out later.
 */
using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Extensions;
using LocalServer.Catalogue;
using LocalServer.Characters;
using LocalServer.StartUp;
using LocalServer.Videos;
using LocalServer.Web;
using LocalServer.World;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Level.Shuffle;
using Ravura.Models.Common;

namespace LocalServer.Levels;

/// <summary>Gives the events of a level new places, moves and effects: by chance, or those whose names a text mentions.</summary>
public partial class Shuffler(
    WorldTables tables, Places places, Moves moves, LevelReader levels, LevelAccess access, VideoStore videos, VideoLists lists,
    RemixRequests requests, CharacterStore characters, StartPack pack, Localization localization, Caller caller)
{
    private const ShuffleAssets EVERYTHING = ShuffleAssets.SetLocation | ShuffleAssets.BodyAnimation | ShuffleAssets.Vfx;
    /// <summary>
    /// In letters: "sand" can lead to "Sandy Beach", but "sun" is too short to lead to "Sunset".
    /// </summary>
    private const int SHORTEST_PART = 4;

    public LevelShuffleResult Shuffle(LevelShuffleInput input, string? text = null)
    {
        var events = input.Events.Required().Select(e => Shuffle(e, input.ShuffleAssets, text)).ToList();
        return new LevelShuffleResult
        {
            Events = events,
            SetLocations = [.. events.Select(e => e.SetLocationId).Distinct()
                .Select(id => tables.Get<SetLocationFullInfo>(WorldTable.PLACES, id))],
            BodyAnimations = moves.Get(events.SelectMany(e => e.Characters).Select(character => character.BodyAnimationId)),
            Vfxs = [.. events.Select(e => e.VfxId).OfType<long>().Distinct().Select(id => tables.Get<VfxInfo>(WorldTable.EFFECTS, id))],
        };
    }

    /// <summary>A whole level, shuffled and ready to be opened.</summary>
    public async Task<LevelFullData> RemixAsync(long id)
    {
        await access.OpenAsync(id);
        var level = levels.Read(id).Level;
        var result = Shuffle(InputOf(level));
        // Shuffle keeps the order of events and of characters, so Zip pairs each with its own
        // result. Sorting either list in between would mix them up.
        foreach (var (e, changed) in level.Event.Zip(result.Events))
        {
            e.SetLocationController.SetLocationId = changed.SetLocationId;
            // The event takes over the position of its first actor, so it must have at least one.
            e.CharacterSpawnPositionId = changed.Characters[0].CharacterSpawnPositionId;
            // An event without an effect controller stays without an effect, although the shuffle
            // picked one for it.
            if (e.VfxController is { } effect) effect.VfxId = changed.VfxId ?? effect.VfxId;
            foreach (var (actor, character) in e.CharacterController.Zip(changed.Characters))
            {
                actor.CharacterSpawnPositionId = character.CharacterSpawnPositionId;
                actor.BodyAnimation.BodyAnimationId = character.BodyAnimationId;
            }
        }
        // Has to come last, because it gathers the records of what the level names at this moment.
        return levels.Complete(level);
    }

    public async Task<ShuffleMLResult> AnswerRequestAsync(string requestId)
    {
        var request = requests.Find(caller.Id, requestId) ?? throw Refusal.NotFound("This remix");
        // A video that the caller can't see and one without a level get the same answer.
        if (!lists.CanSee(request.VideoId) || videos.Get(request.VideoId).LevelId is not { } level)
            throw Refusal.NotFound("This video's scene");

        await access.OpenAsync(level);
        // InputOf copies the ids out of this level, so it is sent unchanged beside the shuffled
        // events.
        var original = levels.Read(level);
        return new ShuffleMLResult
        {
            IsReady = true,
            Transcription = request.Text,
            OriginalLevel = original,
            ShuffledLevel = Shuffle(InputOf(original.Level), request.Text),
        };
    }

    private static LevelShuffleInput InputOf(LevelFullInfo level) => new()
    {
        ShuffleAssets = EVERYTHING,
        Events =
        [
            .. level.Event.Select(e => new InputEventInfo
            {
                Id = e.Id,
                SetLocationId = e.SetLocationController.SetLocationId,
                VfxId = e.VfxController?.VfxId,
                Characters =
                [
                    .. e.CharacterController.Select(actor => new CharacterInputInfo
                    {
                        CharacterId = actor.CharacterId,
                        CharacterSpawnPositionId = actor.CharacterSpawnPositionId,
                        BodyAnimationId = actor.BodyAnimation.BodyAnimationId,
                    }),
                ],
            }),
        ],
    };

    private EventShuffleResult Shuffle(InputEventInfo e, ShuffleAssets kinds, string? text)
    {
        // Characters that can't be found are dropped here and put no demand on the place.
        var races = e.Characters.Required().Select(character => characters.FindActor(character.CharacterId)).OfType<SavedCharacter>()
            .Select(character => pack.RaceOf(character.GenderId)).ToArray();
        // One position has to suit all the races together. A place with one position for each
        // race, but none for all, isn't open.
        var open = tables.All<SetLocationFullInfo>(WorldTable.PLACES)
            .Where(place => !places.IsForVideoMessages(place.Id))
            .Where(place => place.CharacterSpawnPosition.Exists(position => Suits(position, races)));
        // An event that names no place yet gets one even if places weren't to be shuffled.
        var keepsPlace = e.SetLocationId is not null && !kinds.HasFlag(ShuffleAssets.SetLocation);
        var place = keepsPlace
            ? tables.Get<SetLocationFullInfo>(WorldTable.PLACES, e.SetLocationId!.Value)
            : Pick(open, text);
        var effect = kinds.HasFlag(ShuffleAssets.Vfx) ? Pick(tables.All<VfxInfo>(WorldTable.EFFECTS), text).Id : e.VfxId;
        return new EventShuffleResult
        {
            Id = e.Id,
            SetLocationId = place.Id,
            VfxId = effect,
            Characters = [.. e.Characters.Select(character => Shuffle(character, PositionOf(character), kinds, text))],
        };

        // True comes first in a descending order: suiting everybody counts most, then being the
        // character's present position, then being the default. If position 4 is the present one
        // but suits only some, and 5 suits all, 5 wins. Because this sorts and doesn't filter, a
        // kept place where no position suits still yields one.
        CharacterSpawnPositionInfo PositionOf(CharacterInputInfo character) => place.CharacterSpawnPosition
            .OrderByDescending(position => Suits(position, races))
            .ThenByDescending(position => position.Id == character.CharacterSpawnPositionId)
            .ThenByDescending(position => position.IsDefault)
            .First();
    }

    /// <summary>
    /// A position with no list, or an empty one, is open to everybody. For races 1 and 3, a list of
    /// 1 and 2 fails, and a list of 1, 2 and 3 passes.
    /// </summary>
    private static bool Suits(CharacterSpawnPositionInfo position, long[] races) =>
        position.CompatibleRaceIds is not { Count: > 0 } compatible || races.All(compatible.Contains);

    private CharacterShuffleResult Shuffle(
        CharacterInputInfo character, CharacterSpawnPositionInfo position, ShuffleAssets kinds, string? text)
    {
        // As with places, a character without a move gets one whatever was asked for.
        var keepsMove = character.BodyAnimationId is not null && !kinds.HasFlag(ShuffleAssets.BodyAnimation);
        // A new move has to match the movement type of the position chosen before, so the position
        // must be settled first. Type 3 is used where the position names none.
        var move = keepsMove
            ? tables.Get<BodyAnimationInfo>(WorldTable.MOVES, character.BodyAnimationId!.Value)
            : Pick(moves.Find(new BodyAnimationFilterModel { MovementTypeIds = [position.MovementTypeId ?? 3], CharacterCount = 1,
                TakeNext = 1000 }), text);
        return new CharacterShuffleResult
        {
            CharacterId = character.CharacterId,
            CharacterSpawnPositionId = position.Id,
            CharacterSpawnPositionMovementTypeId = position.MovementTypeId,
            SpawnPositionGroupId = position.SpawnPositionGroupId,
            BodyAnimationId = move.Id,
            BodyAnimationMovementTypeId = move.MovementTypeId,
        };
    }

    /// <summary>What the text names comes before what it names in part, and that before what its words only stand for.</summary>
    private T Pick<T>(IEnumerable<T> choice, string? text) where T : INamed
    {
        // The choice mustn't be empty, as GetItems throws when it has nothing to draw from.
        var all = choice.ToArray();
        var words = SplitWords(text ?? "");
        // One shared word is enough for a row to count.
        var meanings = tables.All<WishWord>(WorldTable.WISH_WORDS).Where(wish => SplitWords(wish.Words).Intersect(words).Any()).ToArray();
        // A full name wins outright: if it is found, neither parts of names nor meanings are
        // looked at.
        var named = Array.FindAll(all, one => NamesOf(one).Any(name => HasName(words, name)));
        if (named.Length == 0)
        {
            // The words of rows that mean nothing are left out only in this search by parts. A
            // full name that contains such a word has been found already.
            var telling = words.Except(meanings.Where(wish => wish.MeansNothing).SelectMany(wish => SplitWords(wish.Words))).ToArray();
            named = Array.FindAll(all, one => NamesOf(one).Any(name => HasPartOfName(telling, name)));
        }

        // Not everybody can go everywhere: what stands further down is for those who can't have the first.
        if (named.Length == 0) named = meanings.Select(wish => Array.FindAll(all, one => wish.Means(one)))
            .FirstOrDefault(found => found.Length > 0, []);
        // When no step found anything, chance decides among all; otherwise only among the matches
        // of the step that succeeded.
        return Random.Shared.GetItems(named.Length > 0 ? named : all, 1)[0];
    }

    /// <summary>Each as the list of its words: the one that the user sees, and the English one.</summary>
    private string[][] NamesOf(INamed one) =>
        [SplitWords(localization.TranslateCatalogueName(one.Name, caller.Language)), SplitWords(one.Name)];

    /// <summary>
    /// The spaces at both ends make whole words match: "car" isn't found in "cartoon". The words of
    /// a name must stand together and in order, so "old beach house" holds "Beach House", but
    /// "house on the beach" doesn't.
    /// </summary>
    private static bool HasName(string[] words, string[] name) =>
        $" {string.Join(' ', words)} ".Contains($" {string.Join(' ', name)} ", StringComparison.Ordinal);

    /// <summary>Short words, such as "the", say nothing.</summary>
    private static bool HasPartOfName(string[] words, string[] name) => words.Any(word => word.Length >= SHORTEST_PART
        && name.Any(part => part.StartsWith(word, StringComparison.Ordinal)));

    /// <summary>
    /// Texts and names are both folded and split here, which is why they can be compared by ordinal
    /// afterwards. Digits and punctuation only separate words.
    /// </summary>
    private static string[] SplitWords(string text) => [.. Word().Matches(text.Fold()).Select(word => word.Value)];

    [GeneratedRegex(@"\p{L}+")]
    private static partial Regex Word();
}

/// <summary>
/// What words of a wish stand for that no name holds, in any language; a row of "places/wish-words". Small words with which names
/// begin by chance, as "entrevistas" does with "entre", stand for nothing.
/// </summary>
public class WishWord : IEntity
{
    public long Id { get; set; }
    public required string Words { get; set; }
    public string? Name { get; set; }
    public long? MoveCategoryId { get; set; }

    /// <summary>
    /// Such a row is there only to take its words out of the search by parts.
    /// </summary>
    public bool MeansNothing => Name is null && MoveCategoryId is null;

    /// <summary>
    /// The name is compared exactly and untranslated, unlike in the searches by words. The category
    /// applies to moves alone.
    /// </summary>
    public bool Means(INamed one) =>
        one.Name == Name || one is BodyAnimationInfo move && move.BodyAnimationCategoryId == MoveCategoryId;
}

/// <summary>The last remix that each person asked for by text. It is made when they come for it.</summary>
public class RemixRequests
{
    /// <summary>
    /// Shared by all web requests, which may come at the same time. The id and the request are
    /// replaced as one value, so a reader can't get the id of one remix with the text of another.
    /// </summary>
    private readonly ConcurrentDictionary<long, (string Id, MlRemixRequest Request)> _requests = [];

    public string Add(long person, MlRemixRequest request)
    {
        var id = Guid.NewGuid().ToString("N");
        // Takes the place of the person's earlier request: after asking for A and then B, A's id
        // finds nothing.
        _requests[person] = (id, request);
        return id;
    }

    /// <summary>
    /// The request stays after it was found, so polling again with the same id shuffles anew and
    /// may give another result.
    /// </summary>
    public MlRemixRequest? Find(long person, string id) =>
        _requests.TryGetValue(person, out var known) && known.Id == id ? known.Request : null;
}
