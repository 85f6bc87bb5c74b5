/*
 * Loads, brings up to date and saves what people have reached, and works out levels, quests and
 * rights from it. Of moves a loaded record on to the current season and day in memory alone;
 * Change is the way to alter one, as it loads, applies the change and saves. Gain builds on Change
 * and adds trophies for the crew. The methods that take a Progress expect one that came from Of,
 * since they compare it with the current tables without checking its season or day.
 */
using LocalServer.Storage;
using LocalServer.World;
using Ravura.Models.ClientServer.UserActivity;

namespace LocalServer.Economy;

/// <summary>Keeps everybody's progress, in step with the days and seasons.</summary>
public class ProgressBook(Session session, Seasons seasons, StartPack pack, WorldTables tables, WorldClock world, TimeProvider clock)
{
    /// <summary>
    /// Somebody without a row gets a fresh record, which isn't stored until a Change. The same
    /// holds for a move to a new season or day: until it is saved, each call works it out again
    /// from the stored state.
    /// </summary>
    public Progress Of(long person)
    {
        var progress = session.Record<Progress>($"select data from progress where id = {person}")
            ?? new Progress { Id = person, SeasonNumber = seasons.Number };
        // Before the first start the machine's clock is only wrong for a while, as after a flat battery. That ends nobody's season.
        if (progress.SeasonNumber != seasons.Number && clock.GetUtcNow().UtcDateTime >= world.OpenedAt)
        {
            // Has to come before ChangeSeason, which replaces the XP, likes and claims that this
            // reads. When the clock has gone back, say from season 5 to 4, nothing is gathered;
            // ChangeSeason then restores season 4 and drops its past rewards, as they can be
            // collected normally again.
            if (progress.SeasonNumber < seasons.Number) progress.PastRewards.AddRange(FindUncollected(progress));
            progress.ChangeSeason(seasons.Number);
        }
        // Any other day counts as new, an earlier one too.
        if (progress.Day != Today)
        {
            progress.Day = Today;
            progress.LikesToday = progress.LikesGivenToday = 0;
            progress.ClaimedDailyQuests = [];
        }
        return progress;
    }

    public void Save(Progress progress) =>
        session.Run($"insert into progress values ({progress.Id}, {progress}) on conflict do update set data = excluded.data");

    /// <summary>
    /// The whole record is written back, so the action should work on the object it is given; what
    /// it saved for the same person by another way would be overwritten.
    /// </summary>
    public void Change(long person, Action<Progress> change)
    {
        var progress = Of(person);
        change(progress);
        Save(progress);
    }

    /// <summary>Books what an action is worth, for its author and for their crew.</summary>
    public void Gain(long person, Gain gain)
    {
        Change(person, progress =>
        {
            progress.Xp += gain.Xp;
            progress.CreatorScore += gain.CreatorScore;
        });
        // Without a crew the select finds no row and no trophies are written. Otherwise they add
        // up: two gains of 10 in a week make 20.
        session.Run(
            $"""
            insert into trophies (person, crew, week, count) select {person}, crew, {seasons.Week}, {gain.Trophies} from crew_members where person = {person}
            on conflict do update set count = count + excluded.count
            """);
    }

    /// <summary>
    /// Rights follow LevelOf, so rewards that haven't been collected don't hold anybody back.
    /// </summary>
    public bool AllowsVideoToFeed(long person) => LevelOf(Of(person)) >= pack.Metadata.UnlockVideoToFeedOnLevel;

    public bool AllowsCrewCreation(long person) => LevelOf(Of(person)) >= pack.Metadata.UnlockCrewCreationOnLevel;

    public bool AllowsTemplateFromVideo(long person) => LevelOf(Of(person)) >= pack.Metadata.UnlockCreateTemplateFromVideoOnLevel;

    /// <summary>
    /// Makes new objects, because IsClaimed differs from person to person and the table's entries
    /// are meant for everybody.
    /// </summary>
    public List<DailyQuestLikes> DailyQuestsOf(Progress progress) =>
    [
        .. tables.All<DailyQuestLikes>("economy/daily-quests").Select(quest => new DailyQuestLikes
        {
            DailyQuestId = quest.DailyQuestId,
            LikesToReceive = quest.LikesToReceive,
            Xp = quest.Xp,
            SoftCurrencyPayout = quest.SoftCurrencyPayout,
            IsClaimed = progress.ClaimedDailyQuests.Contains(quest.DailyQuestId),
        }),
    ];

    /// <summary>
    /// With badges 1, 2 and 3 at scores of 0, 100 and 300, a score of 350 and a reward of badge 2
    /// not collected, this gives 1 while LevelOf gives 3. Both need the badges in ascending order
    /// and give 0 if none fits.
    /// </summary>
    public int BadgeOf(long person) => BadgeOf(Of(person));

    /// <summary>What the score alone has reached. It decides what somebody may do.</summary>
    public int LevelOf(Progress progress) =>
        pack.Metadata.CreatorBadges.Where(badge => badge.CreatorScoreRequired <= progress.CreatorScore).Select(badge => badge.Level).LastOrDefault();

    /// <summary>The level whose rewards are all collected, as far as the score reaches.</summary>
    public int BadgeOf(Progress progress) => pack.Metadata.CreatorBadges
        .Where(badge => badge.CreatorScoreRequired <= progress.CreatorScore)
        .TakeWhile(badge => badge.Rewards.All(reward => progress.ClaimedCreatorRewards.Contains(reward.Id)))
        .Select(badge => badge.Level)
        .LastOrDefault();

    /// <summary>There is none before the first level, nor after the last.</summary>
    public XpInfo LevelsAround(int xp)
    {
        var levels = seasons.Current.Levels;
        // The search gives -1 when no level is reached, which is raised to 0 so that the first
        // level counts as current. With levels at 0, 100 and 250, an XP of 120 gives 100 as
        // current, 0 as previous and 250 as next.
        var reached = Math.Max(levels.FindLastIndex(level => level.XpRequired <= xp), 0);
        return new XpInfo
        {
            Xp = xp,
            PreviousLevel = At(reached - 1),
            CurrentLevel = At(reached),
            NextLevel = At(reached + 1),
        };

        UserLevelInfo? At(int index) =>
            levels.ElementAtOrDefault(index) is { } level ? new UserLevelInfo { Level = level.Level, Xp = level.XpRequired } : null;
    }

    public List<OnboardingQuestProgress> QuestsOf(Progress progress) =>
    [
        .. pack.Metadata.OnboardingQuests.SelectMany(group => group.Quests).Select(quest =>
        {
            // Quests of the same type draw on one count: 3 done completes a quest that needs 1 and
            // shows 3 of 5 for another.
            var done = progress.QuestCounts.GetValueOrDefault(quest.QuestType);
            var needed = quest.QuestParameter ?? 1;
            return new OnboardingQuestProgress
            {
                OnboardingQuestId = quest.Id,
                QuestType = quest.QuestType,
                CurrentProgress = Math.Min(done, needed),
                ToComplete = needed,
                IsCompleted = done >= needed,
            };
        }),
    ];

    /// <summary>
    /// Evaluated lazily, so the caller has to run through it while the old season's state is still
    /// in place. Rewards of premium levels need the pass, those of quests don't. XP rewards are
    /// left out, since XP starts again with the season.
    /// </summary>
    private IEnumerable<PastReward> FindUncollected(Progress progress)
    {
        var season = seasons.At(progress.SeasonNumber);
        var ofLevels = season.Levels.Where(level => level.XpRequired <= progress.Xp).SelectMany(level => level.Rewards)
            .Where(reward => progress.IsPremium || !reward.IsPremium);
        var ofQuests = season.Quests.Where(quest => quest.Value <= progress.LikesThisSeason).SelectMany(quest => quest.Rewards);
        return ofLevels.Concat(ofQuests).Where(reward => reward.Xp is null && !progress.ClaimedSeasonRewards.Contains(reward.Id))
            .Select(reward => new PastReward(
            progress.SeasonNumber, reward.Id, reward.Title, reward.SoftCurrency ?? 0, reward.HardCurrency ?? 0,
            reward.Asset is { } asset ? new WonAsset(asset.AssetType, asset.Id) : null));
    }

    /// <summary>
    /// The day changes at midnight UTC, wherever the person is.
    /// </summary>
    private DateTime Today => clock.GetUtcNow().UtcDateTime.Date;
}
