/*
 * Checks the tables of the sample world and the metadata pack against each other and against fixed
 * ids and names, and gives back one sentence for each breach. Find runs the checks in a set order
 * and adds the results of VarietyRules and, by way of CheckLevels, of LevelRules. Rules about time
 * compare offset strings through WorldClock. Some lookups, such as the original of a remix, take
 * the row they refer to for granted, so a missing one ends the run with an exception instead of a
 * sentence.
 */
using Extensions;
using LocalServer.Characters;
using LocalServer.Economy;
using LocalServer.Levels;
using LocalServer.People;
using LocalServer.Sound;
using LocalServer.Videos;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using Ravura.NotificationServer;

namespace LocalServer.World;

/// <summary>
/// What the client takes for granted about the sample world. A breach would show much later and elsewhere, so each one is named
/// when the tables are first read.
/// </summary>
public class WorldRules(WorldTables tables, StartPack pack, LicensedTracks licensed)
{
    /// <summary>
    /// A lower bound: further camera moves pass the check.
    /// </summary>
    private const int CAMERA_MOVES = 37;
    private const long STANDING = 3;
    /// <summary>
    /// Multiplied by the number of an owner's followers, this gives the most likes a video may
    /// have.
    /// </summary>
    private const int MOST_LIKES_A_FOLLOWER = 10;

    private MetadataStartPack Pack => pack.Metadata;

    /// <summary>
    /// The spreads read each check to its end, so the caller gets a finished list, not a lazy
    /// sequence. A new check has to be added here to run at all.
    /// </summary>
    public IEnumerable<string> Find() =>
    [
        .. CheckAvatars(), .. CheckPlaces(), .. CheckMoves(), .. CheckCameras(), .. CheckSound(), .. CheckWardrobe(), .. CheckProgress(),
        .. CheckSeasons(), .. CheckOffers(),
        .. CheckLevels(), .. CheckTasks(), .. CheckVideos(), .. CheckNews(), .. new VarietyRules(tables).Find(),
    ];

    /// <summary>
    /// Gives no sentence or one, so that a single condition can be spread into a list beside
    /// queries that give many. The sentence is built even when the rule is kept, so its text must
    /// not depend on the breach.
    /// </summary>
    private static IEnumerable<string> Unless(bool isKept, string rule) => isKept ? [] : [rule];

    private bool Has<T>(string table, long id) where T : class, IEntity => tables.Find<T>(table, id) is not null;

    private IEnumerable<string> CheckAvatars()
    {
        var creating = Pack.Universes.Count(universe => universe.Races.Exists(race => race.Settings.CanCreateCharacters));
        // The template with the most characters sets the bar for each universe: if it has 3, a
        // universe with genders 1 and 2 needs at least 3 star creators of those genders.
        var largestCast = tables.All<SavedTemplate>("levels/templates").Max(template => template.CharacterCount);
        var stars = tables.ReadPlain<SamplePerson>("people/people").Where(person => person.IsStarCreator).ToArray();
        return
        [
            .. Unless(creating > 0, "No universe lets people create characters."),
            .. Unless(Pack.WardrobeCategoryTypes.Select(type => type.Id).SequenceEqual([1L, 3L, 2L]),
                "The wardrobe's category types must be 1, 3 and 2, in this order."),
            .. Unless(Pack.WardrobeCategories.Exists(category => category.Id == 5)
                && Pack.WardrobeCategories.Exists(category => category.Id == 10),
                "The wardrobe needs category 5 for hair and 10 for outfits."),
            .. Pack.Universes.Where(universe => pack.GendersOf(universe.Id).Count == 0).Select(
                universe => $"Universe {universe.Id} has no gender."),
            // New users have no friends yet who could act with them.
            .. Pack.Universes.Where(universe => stars.Count(star => pack.GendersOf(universe.Id).Contains(star.GenderId)) < largestCast)
                .Select(universe => $"Universe {universe.Id} needs {largestCast} star creators to choose from for a template."),
            .. Unless(Pack.ThemeCollections.Exists(theme => theme.HasLargeMarketingThumbnail)
                && Pack.ThemeCollections.Exists(theme => !theme.HasLargeMarketingThumbnail),
                "Theme collections must come with and without a large picture."),
        ];
    }

    private IEnumerable<string> CheckPlaces()
    {
        // Thousandths make 1.5 into 1500, so a value below 1000 points to one written in whole
        // units. A distance of 0 is caught by the same comparison.
        foreach (var size in Pack.SpawnPositionSpaceSizes.Where(size => size.StartDistance < 1000 || size.MinFoV < 1000))
            yield return $"Space size {size.Id} must be in thousandths, with a start distance above 0.";
        foreach (var place in tables.All<SetLocationFullInfo>(WorldTable.PLACES))
        {
            if (Pack.SetLocationCategories.TrueForAll(category => category.Id != place.CategoryId))
                yield return $"{place.Name}: category {place.CategoryId} doesn't exist.";
            // Neither none nor two will do, which is why this counts instead of asking whether one
            // exists.
            if (place.CharacterSpawnPosition.Count(position => position.IsDefault) != 1)
                yield return $"{place.Name} needs exactly one default position.";
            if (!place.CharacterSpawnPosition.Exists(position => position.MovementTypeId == STANDING))
                yield return $"{place.Name} has nowhere to stand.";
            foreach (var position in place.CharacterSpawnPosition)
            {
                if (Pack.SpawnPositionSpaceSizes.TrueForAll(size => size.Id != position.SpawnPositionSpaceSizeId))
                    yield return $"{place.Name}, {position.Name}: space size {position.SpawnPositionSpaceSizeId} doesn't exist.";
                // The length is tested apart from the digits: "FFAA00" passes, "#FFAA00" has seven
                // characters, and "FFA" has only hexadecimal digits but is too short.
                if (position.LightSettings.Exists(light => light.Color.Length != 6 || !light.Color.All(char.IsAsciiHexDigit)))
                    yield return $"{place.Name}, {position.Name}: a light's colour needs six digits without \"#\".";
                if (!HasFittingMove(position))
                    yield return $"{place.Name}, {position.Name}: whoever comes from a seat needs a move that suits the position.";
            }
        }
    }

    /// <summary>
    /// The position's default move must exist and be of a movement type that the position supports.
    /// A move without a type counts as type 0, and so fits only where 0 is among the supported
    /// types.
    /// </summary>
    private bool HasFittingMove(CharacterSpawnPositionInfo position) => tables.All<BodyAnimationInfo>(WorldTable.MOVES).Any(move =>
        move.Id == position.DefaultBodyAnimationId && position.GetAllSupportedMovementTypes().Contains(move.MovementTypeId ?? 0));

    private IEnumerable<string> CheckMoves()
    {
        // These moves and formations are pinned by id, by name or by both, so renumbering or
        // renaming one in the tables is a breach even if everything still refers to it correctly.
        // Formations beyond 9 are allowed.
        var moves = tables.All<BodyAnimationInfo>(WorldTable.MOVES);
        return
        [
            .. Unless(Has<BodyAnimationInfo>(WorldTable.MOVES, 171)
                && Has<BodyAnimationInfo>(WorldTable.MOVES, 173), "Moves 171 and 173 are missing; avatars play them."),
            .. Unless(moves.Count(move => move.Name == "Fashion") == 1, "Exactly one move must be named \"Fashion\"."),
            .. moves.Where(move => Pack.BodyAnimationCategories.TrueForAll(category => category.Id != move.BodyAnimationCategoryId))
                .Select(move => $"{move.Name}: category {move.BodyAnimationCategoryId} doesn't exist."),
            .. Unless(Formations.Exists(formation => formation is { Id: 5, Name: "Trio line" })
                && Enumerable.Range(1, 9).All(id => Formations.Exists(formation => formation.Id == id)),
                "Formations 1 to 9 are needed, and 5 is the \"Trio line\"."),
        ];
    }

    /// <summary>
    /// Flattens the formations of all types into a new list on each access; CheckMoves reads it up
    /// to ten times.
    /// </summary>
    private List<CharacterSpawnPositionFormation> Formations =>
        [.. Pack.CharacterSpawnPositionFormationTypes.SelectMany(type => type.CharacterSpawnPositionFormations)];

    private IEnumerable<string> CheckCameras()
    {
        // A template listed in two categories appears twice here, so the count below goes by
        // distinct ids. For filters, the link must hold both ways: a variant lies in its filter's
        // list and also names that filter's id.
        var templates = Pack.CameraCategories.SelectMany(category => category.CameraAnimationTemplates).ToArray();
        return
        [
            .. Unless(templates.DistinctBy(template => template.Id).Count() >= CAMERA_MOVES,
                $"There must be {CAMERA_MOVES} camera moves; the client knows them by the order of their ids."),
            .. tables.All<CameraFilterInfo>(WorldTable.FILTERS)
                .Where(filter => filter.CameraFilterVariants.Count == 0
                    || filter.CameraFilterVariants.Exists(variant => variant.CameraFilterId != filter.Id))
                .Select(filter => $"Camera filter {filter.Name} needs variants that name it."),
        ];
    }

    /// <summary>
    /// The first voice filter is the one with the lowest sort order, whatever its place in the
    /// list. With no filters at all MinBy gives null, which fails the pattern and is named as a
    /// breach too.
    /// </summary>
    private IEnumerable<string> CheckSound() =>
    [
        .. Unless(Pack.VoiceFilters.MinBy(filter => filter.SortOrder) is { Id: 7, Name: "No effect" },
            "The first voice filter must be 7, \"No effect\"."),
        .. Unless(Pack.Genres.TrueForAll(genre => genre.Id != 29), "No genre may have id 29."),
        .. tables.All<SongInfo>(WorldTable.SONGS).Where(song => Pack.Genres.TrueForAll(genre => genre.Id != song.GenreId))
            .Select(song => $"{song.Name}: genre {song.GenreId} doesn't exist."),
        .. tables.All<Catalogue.EmotionPlan>(WorldTable.EMOTIONS)
            .Where(emotion => !Has<SongInfo>(WorldTable.SONGS, emotion.SongId)
                || !Has<BodyAnimationInfo>(WorldTable.MOVES, emotion.BodyAnimationId))
            .Select(emotion => $"Emotion {emotion.Id} names a song or a move that doesn't exist."),
        .. Unless(licensed.Search("").Any(track => track.IsWithdrawn), "One licensed track must be withdrawn."),
    ];

    private IEnumerable<string> CheckWardrobe()
    {
        var items = tables.All<WardrobeFullInfo>(WorldTable.WARDROBE);
        // Maps each style to its gender. Two styles with one id would throw here, before any
        // sentence is given.
        var styles = tables.All<CharacterInfo>("avatars/styles").ToDictionary(style => style.Id, style => style.GenderId);
        // Pairs each worn item with the gender of the style that wears it, and leaves out looks of
        // characters who aren't styles. If styles of genders 1 and 2 both wear item 40, the set
        // holds (40, 1) and (40, 2), and the item must fit both.
        var wornByStyles = tables.ReadPlain<SampleLook>("people/looks").Where(look => styles.ContainsKey(look.CharacterId))
            .SelectMany(look => look.WornIds, (look, id) => (Id: id, Gender: styles[look.CharacterId])).ToHashSet();
        // Kept as pairs, because an existing subcategory isn't enough: an item of category 5 that
        // names a subcategory found only under category 10 is a breach.
        var subCategories = Pack.WardrobeCategories.SelectMany(category => category.SubCategories, (category, sub) =>
            (Category: category.Id, Sub: sub.Id)).ToHashSet();
        // A beginner's item may have no offer at all, so even an offer with a price of 0 is a
        // breach. Items without a gender group are left out of the price comparison, since
        // grouping by null would throw them all together.
        return
        [
            .. items.GroupBy(item => item.Name).Where(group => group.Count() > 1).Select(group => $"Two clothes are named {group.Key}."),
            .. items.Where(item => item.WardrobeSubCategoryIds.Count == 0
                || item.WardrobeSubCategoryIds.Exists(sub => !subCategories.Contains((item.WardrobeCategoryId, sub))))
                .Select(item => $"{item.Name} lies in a category that doesn't exist."),
            .. Pack.WardrobeCategories.SelectMany(category => category.SubCategories)
                .Where(sub => !items.Any(item => item.WardrobeSubCategoryIds.Contains(sub.Id)))
                .Select(sub => $"Nothing lies in the wardrobe's \"{sub.Name}\"."),
            .. items.Where(item => wornByStyles.Any(worn => worn.Id == item.Id && !item.Fits(worn.Gender)))
                .Select(item => $"{item.Name} isn't made for all who begin with it."),
            .. items.Where(item => item.AssetOffer is not null && wornByStyles.Any(worn => worn.Id == item.Id))
                .Select(item => $"{item.Name} must be free: new users begin with it, and without coins."),
            .. items.Where(item => item.WardrobeGenderGroupId is not null).GroupBy(item => item.WardrobeGenderGroupId)
                .Where(group => group.DistinctBy(PriceOf).Count() > 1)
                .Select(group => $"{group.First().Name} must cost the same for every gender."),
        ];
    }

    /// <summary>
    /// Tuples compare by value, so DistinctBy finds differing prices within a gender group. An item
    /// without an offer or season level gives three nulls, and equals only others that have none of
    /// the three.
    /// </summary>
    private static (int?, int?, long?) PriceOf(WardrobeFullInfo item) =>
        (item.AssetOffer?.AssetOfferSoftCurrencyPrice, item.AssetOffer?.AssetOfferHardCurrencyPrice, item.SeasonLevel);

    private IEnumerable<string> CheckProgress()
    {
        var badges = Pack.CreatorBadges;
        // A badge's level must equal its index, counted from 0, and its score must exceed the one
        // before: scores 0, 100, 250 pass, while 0, 100, 100 don't. The test for index 0 keeps the
        // comparison from reading before the list's start. A quest group passes only if its list
        // holds exactly one reward.
        return
        [
            .. Unless(badges.Select((badge, index) => badge.Level == index
                && (index == 0 || badge.CreatorScoreRequired > badges[index - 1].CreatorScoreRequired)).All(isRight => isRight),
                "Creator badges must rise, and each be at the place of its level."),
            .. Unless(badges.Exists(badge => badge.Milestone is not null)
                && badges.Exists(badge => badge.Rewards.Count > 0), "Some creator badges need a milestone, some a reward."),
            .. Unless(Pack.FeatureFlags.Exists(flag => flag is { Name: "RatingFeed", Value: "Enabled" }),
                "The feature \"RatingFeed\" must be \"Enabled\"."),
            .. Pack.OnboardingQuests.Where(group =>
                group.Rewards is not [{ } reward] || reward.Id != group.Id || HasTwoPrices(reward.SoftCurrency, reward.HardCurrency))
                .Select(group => $"Quest group {group.Id} needs one reward with its own id, in one currency."),
        ];
    }

    /// <summary>
    /// True only if both are set. No price at all also gives false, so callers that need a price
    /// must ask for it themselves.
    /// </summary>
    private static bool HasTwoPrices(int? soft, int? hard) => soft is not null && hard is not null;

    /// <summary>
    /// Goes through each season on its own. An item is for sale if its offer has a soft or hard
    /// price; a season level alone doesn't count, as the pattern ignores the third value.
    /// </summary>
    private IEnumerable<string> CheckSeasons()
    {
        // Places, moves, effects and filters are free to use for everybody.
        var forSale = tables.All<WardrobeFullInfo>(WorldTable.WARDROBE).Where(item => PriceOf(item) is not (null, null, _))
            .Select(item => item.Id).ToHashSet();
        foreach (var season in tables.All<CurrentSeason>("economy/seasons"))
        {
            var levels = season.Levels;
            // "And" binds tighter than "or", so the experience is compared only from the second
            // level on. Levels 1, 2, 3 with experience 0, 100, 100 fail at the third. Any after
            // Where gives one sentence for a season, however many levels are wrong.
            if (levels.Where((level, index) => level.Level != index + 1 || index > 0 && level.XpRequired <= levels[index - 1].XpRequired)
                .Any())
                yield return $"{season.Title}: levels must count up from 1, and their experience with them.";
            // Skips the public levels at the start, after which no further public one may come:
            // public, hidden, public is a breach, and public, public, hidden is not.
            if (levels.SkipWhile(level => level.LevelType == UserLevelType.Public).Any(level => level.LevelType == UserLevelType.Public))
                yield return $"{season.Title}: hidden levels come last.";
            // Two rewards with exactly one premium among them leave one free reward. Levels of
            // other types are exempt.
            if (levels.Where(level => level.LevelType == UserLevelType.Public)
                .Any(level => level.Rewards.Count(reward => reward.IsPremium) != 1 || level.Rewards.Count != 2))
                yield return $"{season.Title}: each level needs one free and one premium reward.";
            if (season.Quests.Exists(quest => quest.Rewards.Count != 1)) yield return $"{season.Title}: each quest needs one reward.";
            if (season.MarketingScreenshots.Count < 3 || season.LevelHardCurrencyPrice <= 0)
                yield return $"{season.Title} needs three screenshots and a price for its levels.";
            // A reward without an asset passes. One with an asset must be a wardrobe item that is
            // for sale, because the other kinds of asset are free for everybody.
            foreach (var reward in levels.SelectMany(level => level.Rewards).Where(reward => reward.Asset is { } asset
                && (asset.AssetType != AssetStoreAssetType.Wardrobe || !forSale.Contains(asset.Id))))
                yield return $"{season.Title}: {reward.Title} is no reward, since everybody has it.";
            // Every gender in the pack must be able to wear the reward, in its own form or through
            // another item of the same gender group.
            foreach (var reward in levels.SelectMany(level => level.Rewards).Where(reward => reward.Asset is { } asset
                && asset.AssetType == AssetStoreAssetType.Wardrobe && !Pack.Genders.TrueForAll(gender => IsMadeFor(gender.Id, asset.Id))))
                yield return $"{season.Title}: {reward.Title} isn't made for everybody.";
        }
    }

    /// <summary>
    /// If item 20 fits gender 1 and shares group 7 with item 21, which fits gender 2, then 20
    /// counts as made for both. The null test matters: without it, an item without a group would
    /// match all others that have none. An unknown id gives false.
    /// </summary>
    private bool IsMadeFor(long gender, long id)
    {
        var items = tables.All<WardrobeFullInfo>(WorldTable.WARDROBE);
        var group = items.FirstOrDefault(item => item.Id == id)?.WardrobeGenderGroupId;
        return items.Any(item => item.Fits(gender) && (item.Id == id || group is not null && item.WardrobeGenderGroupId == group));
    }

    private IEnumerable<string> CheckOffers()
    {
        // Gathers the priced assets of all these tables into one array, so that offer ids are
        // compared across kinds: a move and a piece of clothing may not share one either.
        var offers = WorldTable.OF_ASSETS.Values.SelectMany(table => tables.All<Priced>(table)).Where(asset => asset.AssetOffer is not null)
            .ToArray();
        return
        [
            .. offers.GroupBy(asset => asset.AssetOffer!.Id).Where(group => group.Count() > 1).Select(
                group => $"Two things have offer {group.Key}."),
            .. offers.Where(asset => asset.AssetOffer!.AssetId != asset.Id
                || HasTwoPrices(asset.AssetOffer.AssetOfferSoftCurrencyPrice, asset.AssetOffer.AssetOfferHardCurrencyPrice))
                .Select(asset => $"Offer {asset.AssetOffer!.Id} must name its own asset and one price."),
        ];
    }

    private IEnumerable<string> CheckLevels()
    {
        // Keyed by id for the lookups below; a level id used twice throws here instead of being
        // named.
        var levels = SampleLevels.ReadAll(tables).ToDictionary(level => level.Id);
        var shown = tables.All<SampleVideo>(SampleVideo.TABLE).Select(video => video.LevelId).ToHashSet();
        foreach (var breach in new LevelRules(tables).Find(levels.Values)) yield return breach;
        // The tests form a chain, so a template gets at most one sentence, and a further breach
        // shows only once the first is mended. The later tests need the level that the first one
        // finds.
        foreach (var template in tables.All<SavedTemplate>("levels/templates"))
        {
            if (!levels.TryGetValue(template.LevelId, out var level))
                yield return $"Template {template.Title}: level {template.LevelId} doesn't exist.";
            // The official ones show others.
            else if (template.CreatorId != PeopleLists.OFFICIAL && !Shows(level, template.CreatorId))
                yield return $"Template {template.Title} doesn't show its creator.";
            // Its preview would promise what nobody gets.
            else if (level.Event.Exists(ev => ev.SetLocationController?.SetLocationBackgroundId is not null))
                yield return $"Template {template.Title}: whoever begins with it doesn't get its picture on the wall.";
            else if (template.IsForPremium && shown.Contains(level.Id))
                yield return $"Template {template.Title} comes with the premium pass: nobody could remix the video that shows it.";
        }
    }

    private IEnumerable<string> CheckTasks()
    {
        var levels = SampleLevels.ReadAll(tables).Select(level => level.Id).ToHashSet();
        var tasks = tables.All<TaskPlan>(TaskBook.TABLE);
        // If a task has a level, its template isn't looked at. With neither, id 0 is looked up
        // among the templates. Days run from 0 to 364, and only the first one without a battle is
        // named, so a long gap doesn't flood the list.
        return
        [
            .. tasks.Where(plan =>
                plan.LevelId is { } level ? !levels.Contains(level) : !Has<SavedTemplate>("levels/templates", plan.TemplateId ?? 0))
                .Select(plan => $"Task {plan.Name} needs a level or template that exists."),
            .. Enumerable.Range(0, 365).Where(day => !tasks.Any(plan => plan.IsBattle && plan.IsOpenOn(day))).Take(1)
                .Select(day => $"No style battle is open on day {day}: the page of challenges would be empty."),
        ];
    }

    private IEnumerable<string> CheckVideos()
    {
        var levels = SampleLevels.ReadAll(tables).ToDictionary(level => level.Id);
        var videos = tables.All<SampleVideo>(SampleVideo.TABLE).ToDictionary(video => video.Id);
        var people = tables.ReadPlain<SamplePerson>("people/people");
        var sounds = tables.ReadPlain<Dated>(SampleSounds.TABLE).ToDictionary(sound => sound.Id);
        foreach (var video in videos.Values)
        {
            // The count includes the video itself, so 1 is right and 2 means a shared level; then
            // each of the sharing videos is named. The rest is skipped, as it needs the level.
            if (!levels.TryGetValue(video.LevelId, out var level) || videos.Values.Count(other => other.LevelId == video.LevelId) > 1)
            {
                yield return $"Video {video.Id} needs a level of its own.";
                continue;
            }

            if (!Shows(level, video.OwnerId)) yield return $"Video {video.Id} doesn't show its owner.";
            // OfType drops the nulls of events that have no music or no user sound. The sound must
            // be strictly older than the video; the same offset for both is a breach.
            if (level.Event.Select(e => e.MusicController?.UserSound).OfType<UserSoundFullInfo>()
                .Any(sound => !IsBefore(sounds[sound.Id].Created, video.Created)))
                yield return $"Video {video.Id} plays a sound that is younger.";
            // With 3 followers 30 likes pass and 31 don't; without followers even one like is too
            // many.
            if (video.Likes > people.Count(person => person.Follows.Contains(video.OwnerId)) * MOST_LIKES_A_FOLLOWER)
                yield return $"Video {video.Id} has too many likes for its owner's followers.";
            // Only the direct original is compared, but as each remix gets the same test, a whole
            // chain must rise in time.
            if (video.RemixedFromId is { } original && !IsBefore(videos[original].Created, video.Created))
                yield return $"Video {video.Id} is older than what it remixes.";
        }

        foreach (var comment in tables.All<SampleComment>(SampleComment.TABLE)
            .Where(comment => !IsBefore(videos[comment.VideoId].Created, comment.Created)))
            yield return $"Comment {comment.Id} is older than its video.";
    }

    /// <summary>Nobody hears of a video, or sends it to a friend, before it is there.</summary>
    private IEnumerable<string> CheckNews()
    {
        var videos = tables.All<SampleVideo>(SampleVideo.TABLE).ToDictionary(video => video.Id);
        foreach (var notice in tables.ReadPlain<News>("people/notices").Where(notice => notice.VideoId is not null))
        {
            // A remix named in the notice takes precedence over the video, both for existence and
            // for age. The value is there if the remix is not, since the loop leaves out notices
            // without a video.
            var isThere = videos.TryGetValue(notice.RemixId ?? notice.VideoId!.Value, out var video);
            // A deletion must name a video that is gone, any other type one that exists. So
            // equality is the breach: there and deleted, or not there and not deleted. The age is
            // compared only if the video was found.
            if (isThere == (notice.Type == nameof(NotificationType.VideoDeleted)))
                yield return $"Notice {notice.Id} names a video that {(isThere ? "is still there" : "doesn't exist")}.";
            else if (isThere && !IsBefore(video!.Created, notice.At)) yield return $"Notice {notice.Id} is older than its video.";
        }

        // Messages are read in the same form as notices, but only their video and time count here.
        // A video has to be strictly older than the message that sends it.
        foreach (var chat in tables.ReadPlain<Chat>("people/chats"))
        foreach (var message in chat.Messages.Where(message => message.VideoId is { } id && !IsBefore(videos[id].Created, message.At)))
            yield return $"Chat {chat.Id} has video {message.VideoId} before it was made.";
    }

    /// <summary>
    /// One appearance in any event of the level is enough. People and characters have separate ids,
    /// hence the conversion before comparing.
    /// </summary>
    private static bool Shows(LevelFullInfo level, long person) =>
        level.Event.SelectMany(e => e.CharacterController).Any(actor => actor.CharacterId == SamplePeople.CharacterOf(person));

    /// <summary>
    /// Offsets must be read as spans, as their text doesn't sort by time: "-2d" is before "-1d12h",
    /// being minus 48 hours against minus 36. Equal offsets give false. The opening moment would
    /// shift both sides alike and isn't needed.
    /// </summary>
    private static bool IsBefore(string first, string second) => WorldClock.ReadOffset(first) < WorldClock.ReadOffset(second);

    private sealed record Dated(long Id, string Created);

    /// <summary>
    /// Serves both notices and chat messages; times are offset strings.
    /// </summary>
    private sealed record News(long Id, string Type, string At, long? VideoId, long? RemixId);

    private sealed record Chat(long Id, List<News> Messages);

    private sealed class SamplePerson
    {
        public long GenderId { get; set; }
        public bool IsStarCreator { get; set; }
        public List<long> Follows { get; set; } = [];
    }

    /// <summary>
    /// Holds just what the offer checks need, so that tables of different kinds of asset can be
    /// read as one type.
    /// </summary>
    private sealed class Priced : IEntity
    {
        public long Id { get; set; }
        public AssetOfferInfo? AssetOffer { get; set; }
    }
}
