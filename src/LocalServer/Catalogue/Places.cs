/*
 * Searches the places, pages through their backgrounds and puts random scenes together. Places and
 * backgrounds come from WorldTables, and AssetLists does the paging of places. A random scene
 * joins one place, its default position and moves that Moves finds for that position. Whether a
 * place is for video messages is read separately, through PlacePlan, and both the search and the
 * random scene depend on it.
 */
using LocalServer.Web;
using LocalServer.World;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace LocalServer.Catalogue;

/// <summary>Places, the pictures behind them, and scenes put together by chance.</summary>
public class Places(WorldTables tables, AssetLists lists, Moves moves)
{
    /// <summary>
    /// A second, narrower view of the rows in PLACES, read by the same ids as SetLocationFullInfo.
    /// </summary>
    private sealed class PlacePlan : IEntity
    {
        public long Id { get; set; }
        public bool IsForVideoMessages { get; set; }
    }

    /// <summary>
    /// RaceId 0 means any race. Otherwise one fitting position is enough, and a position whose
    /// CompatibleRaceIds is null fits every race, while an empty list fits none.
    /// </summary>
    public List<SetLocationFullInfo> Find(SetLocationFilterModel filter) => lists.Find<SetLocationFullInfo>(
        WorldTable.PLACES, new AssetPage(filter.Target, filter.TakeNext, filter.TakePrevious, filter.Name), place =>
            (filter.SetLocationCategoryId is null || place.CategoryId == filter.SetLocationCategoryId)
            && (filter.ForVideoMessageOnly is null || filter.ForVideoMessageOnly == IsForVideoMessages(place.Id))
            && (filter.RaceId == 0 || place.CharacterSpawnPosition.Any(position =>
                position.CompatibleRaceIds?.Contains(filter.RaceId) ?? true)),
        place => place.CharacterSpawnPosition);

    /// <summary>Pictures and recipes for pictures are one list, though they travel apart.</summary>
    public BackgroundOptions GetBackgrounds(int take, int skip)
    {
        // Both kinds are merged and sorted before paging, so skip and take count them together.
        // With pictures at 1 and 3 and a recipe at 2, taking two gives one picture and one recipe.
        var options = tables.All<SetLocationBackground>(WorldTable.BACKGROUNDS)
            .Concat<IBackgroundOption>(tables.All<SetLocationBackgroundSettings>(WorldTable.BACKGROUND_RECIPES))
            .OrderBy(option => option.SortOrder).Skip(skip).Take(Page.Limit(take)).ToArray();
        return new BackgroundOptions
        {
            Backgrounds = [.. options.OfType<SetLocationBackground>()],
            BackgroundSettings = [.. options.OfType<SetLocationBackgroundSettings>()],
        };
    }

    /// <summary>
    /// Pages in table order, without looking at SortOrder.
    /// </summary>
    public List<SetLocationBackground> GetPictures(int take, int skip) =>
        [.. tables.All<SetLocationBackground>(WorldTable.BACKGROUNDS).Skip(skip).Take(Page.Limit(take))];

    public RandomSetLocationSetup GetRandomScene(int characterCount)
    {
        // A request for 0 becomes 1 and one for 5 becomes 3; the answer reports both the requested
        // and the supported number.
        var count = Math.Clamp(characterCount, 1, 3);
        // GetItems throws on an empty array, so at least one place must not be for video messages.
        var place = Random.Shared.GetItems([.. tables.All<SetLocationFullInfo>(WorldTable.PLACES)
            .Where(place => !IsForVideoMessages(place.Id))], 1)[0];
        // First throws unless the place has a default position.
        var position = place.CharacterSpawnPosition.First(position => position.IsDefault);
        // A count of 1 leaves out groups made for several characters, since each move is given to
        // one character by itself. Moves without a type fit as well.
        var fitting = moves.Find(new BodyAnimationFilterModel { MovementTypeIds = [position.MovementTypeId ?? 3], CharacterCount = 1,
            TakeNext = 100 });
        // GetItems draws with repetition, so two characters may get the same move. All of them
        // share the one default position.
        return new RandomSetLocationSetup
        {
            RequestedCharacterCount = characterCount,
            SupportedCharacterCount = count,
            SetLocation = place,
            CharacterPositions =
            [
                .. Random.Shared.GetItems(fitting.ToArray(), count)
                    .Select(move => new CharacterPosition { CharacterSpawnPosition = position, BodyAnimation = move }),
            ],
        };
    }

    public bool IsForVideoMessages(long id) => tables.Get<PlacePlan>(WorldTable.PLACES, id).IsForVideoMessages;
}
