using Models;
using Ravura.Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.Common;

namespace Extensions;

/// <summary>Answers questions about a whole level and changes all its events at once.</summary>
public static class LevelExtensions
{
    private static readonly ReplaceIdsIterationAlgorithm REPLACE_ALGORITHM = new();

    /// <summary>In playing order, which is not that of the collection.</summary>
    public static Event[] GetOrderedEvents(this Level level) => [.. level.Event.OrderBy(ev => ev.LevelSequence)];

    public static Event? GetFirstEvent(this Level level) => level.GetOrderedEvents().FirstOrDefault();

    public static Event? GetLastEvent(this Level level) => level.GetOrderedEvents().LastOrDefault();

    public static Event? GetEvent(this Level level, long eventId) => level.Event.FirstOrDefault(ev => ev.Id == eventId);

    public static Event? GetEventBySequenceNumber(this Level level, int sequenceNumber) =>
        level.Event.FirstOrDefault(ev => ev.LevelSequence == sequenceNumber);

    public static Event? GetEventBefore(this Level level, Event target) => level.GetEventsBefore(target).LastOrDefault();

    public static Event[] GetEventsBefore(this Level level, int levelSequence) =>
        [.. level.GetOrderedEvents().TakeWhile(ev => ev.LevelSequence < levelSequence)];

    public static Event[] GetEventsBefore(this Level level, Event target) => level.GetEventsBefore(target.LevelSequence);

    public static Event[] GetEventsAfter(this Level level, Event target) =>
        [.. level.GetOrderedEvents().SkipWhile(ev => ev.LevelSequence <= target.LevelSequence)];

    public static Event GetTemplateEvent(this Level level) => level.Event.First();

    public static void AddEvent(this Level level, Event ev)
    {
        ev.ThrowExceptionIfEventIsNull();
        level.Event ??= [];
        level.Event.Add(ev);
    }

    public static bool IsEmpty(this Level level) => level.Event.IsNullOrEmpty();

    public static Event[] GetEventsWithRefreshedThumbnails(this Level level) =>
        [.. level.Event.Where(ev => ev.Files?.Any(file => file.State == FileState.ModifiedLocally) == true)];

    public static float GetEventsDurationSecBeforeEvent(this Level level, int sequenceNumber, bool include) =>
        level.Event.Where(ev => ev.LevelSequence < sequenceNumber || (include && ev.LevelSequence == sequenceNumber)).Sum(ev => ev.Length)
        / 1000f;

    public static float GetEventsDurationSec(this Level level) =>
        level.IsEmpty() ? 0 : level.GetEventsDurationSecBeforeEvent(level.GetLastEvent()!.LevelSequence, include: true);

    public static bool IsRemix(this Level level) => level.RemixedFromLevelId is not null;

    public static bool IsSavedOnServer(this Level level) => level.Id > 0;

    public static bool IsVideoMessageBased(this Level level) => level.LevelTypeId == ServerConstants.LevelType.VIDEO_MESSAGE;

    public static bool UsesTemplateEvent(this Level level) => level.Event?.Any(ev => ev.TemplateId > 0) == true;

    public static long[] GetUsedTemplates(this Level level)
    {
        ArgumentNullException.ThrowIfNull(level);
        return level.IsEmpty() ? [] : [.. level.Event.Select(ev => ev.TemplateId).OfType<long>().Distinct()];
    }

    public static long[] GetCharacterIds(this Level level) => [.. level.Event.SelectMany(ev => ev.GetUniqueCharacterIds()).Distinct()];

    public static IEnumerable<CharacterController> AllCharacterControllers(this Level level) =>
        level.Event.SelectMany(ev => ev.CharacterController);

    /// <summary>One id for each use of a licensed song.</summary>
    public static long[] GetUsedLicensedSongsIds(this Level level) =>
        [.. level.Event.SelectMany(ev => ev.MusicController).Select(controller => controller.ExternalTrackId).OfType<long>()];

    /// <summary>Each licensed song once.</summary>
    public static IEnumerable<long> GetExternalSongIds(this Level level) =>
        level.Event.Select(ev => ev.GetExternalTrackId()).OfType<long>().Distinct();

    /// <summary>What the user still has to buy for this level, each asset once.</summary>
    public static List<IPurchasable> GetStoreAssets(this Level level, PurchasedAssetsData purchasedAssets) =>
        [.. level.Event.SelectMany(ev => ev.GetStoreAssets(purchasedAssets)).DistinctBy(asset => (asset.GetType(), asset.AssetOffer.AssetId))];

    /// <summary>What the level is saved as from now on is a draft of its own, unless it is an old draft that nobody has changed since.</summary>
    public static void RenewDraftKey(this Level level) => level.DraftKey = Guid.NewGuid().ToString();

    /// <summary>Gives an id to every model of the level that has none.</summary>
    /// <param name="generator">Takes the name of the model's class.</param>
    public static void ReplaceEmptyIds(this Level level, Func<string, long> generator) =>
        REPLACE_ALGORITHM.ReplaceId(level, id => id == 0, generator);

    /// <summary>Does so on a worker thread; nobody else may touch the level until then.</summary>
    public static Task ReplaceEmptyIdsAsync(this Level level, Func<string, long> generator) =>
        Task.Run(() => level.ReplaceEmptyIds(generator));

    /// <summary>Takes away all ids that this device gave, so that the server gives its own.</summary>
    public static void ResetLocalIds(this Level level) => REPLACE_ALGORITHM.ReplaceId(level, id => id < 0, _ => 0);

    /// <summary>Does so on a worker thread; nobody else may touch the level until then.</summary>
    public static Task ResetLocalIdsAsync(this Level level) => Task.Run(level.ResetLocalIds);

    public static void ReplaceCharacters(this Level level, IReadOnlyDictionary<long, CharacterFullInfo> characters)
    {
        foreach (var controller in level.AllCharacterControllers())
        {
            if (characters.TryGetValue(controller.CharacterId, out var character)) controller.SetCharacter(character);
        }
    }

    public static void RemoveAllOutfits(this Level level) => level.AllCharacterControllers().SetOutfitForAllControllers(null);

    public static void UnlinkTemplates(this Level level)
    {
        foreach (var ev in level.Event) ev.TemplateId = null;
    }
}
