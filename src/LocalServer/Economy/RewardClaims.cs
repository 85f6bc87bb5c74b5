/*
 * Checks that the caller has earned a reward, then pays it in coins, gems, experience or an asset.
 * Claim picks the check by kind, and the checks end in Pay, which books the reward in the ledger
 * under a reason text. The ledger's refusal of a known reason is what stops a second payment,
 * while the claimed lists in the caller's progress are marks kept beside it. ClaimPast goes its
 * own way through the rewards of past seasons, but uses the same season reasons.
 */
using LocalServer.Catalogue;
using LocalServer.Crews;
using LocalServer.Videos;
using LocalServer.Web;
using LocalServer.World;
using Ravura;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.CreatorScore;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.UserActivity;

namespace LocalServer.Economy;

/// <summary>Hands out what people have earned, each reward once.</summary>
public class RewardClaims(
    Seasons seasons, ProgressBook progress, Ledger ledger, Purchases purchases, StartPack pack, StyleBattles battles, Ratings ratings,
    VideoScores scores, VideoStore videos, TrophyHunt hunt,
    WorldTables tables, EconomyRules rules, Caller caller)
{
    /// <summary>
    /// Reason is the key for paying once: if its wording changes, rewards paid under the old text
    /// can be claimed again.
    /// </summary>
    private sealed record Reward(string Reason, Money Money = default, int Xp = 0, AssetInfo? Asset = null);

    /// <summary>
    /// The id means something different for each kind: a quest, a reward, a group, a battle, a
    /// level or a video. An unknown kind throws, whereas a reward that isn't due comes back as a
    /// result with an error code. For "video-rater", Close ends the round before Pay runs, and it
    /// returns true only for the call that closed it.
    /// </summary>
    public ClaimRewardResultDto Claim(string kind, long id) => kind.ToLowerInvariant() switch
    {
        "daily-quest" => ClaimDailyQuest(id),
        "level" => ClaimLevel(id),
        "season-quest" => ClaimSeasonQuest(id),
        "creator-level" => ClaimCreatorLevel(id),
        "onboarding" => ClaimOnboarding(id),
        "battle" => Pay(battles.FindPrize(id) is { } coins ? new Reward($"battle {id}", new Money(coins)) : null),
        "crew" => ClaimTrophyHunt(id),
        "video-rater" => Pay(ratings.Close(id) ? new Reward($"rater {id}", new Money(rules.RaterSoftCurrency)) : null),
        "rated-video" => Pay(videos.IsThere(id) && videos.Get(id).OwnerId == caller.Id
            && scores.RatingOf(id) is { IsRewardAvailable: true } result
            ? new Reward(VideoScores.ReasonOf(id), new Money(result.SoftCurrency))
            : null),
        _ => throw Refusal.NotFound("This reward"),
    };

    /// <summary>What was reached in seasons that are over, and never collected.</summary>
    public ClaimPastRewardsResult ClaimPast()
    {
        var total = new ClaimPastRewardsResult();
        progress.Change(caller.Id, mine =>
        {
            foreach (var reward in mine.PastRewards)
            {
                var money = new Money(reward.SoftCurrency, reward.HardCurrency);
                // Marked before the booking, so that a reward paid earlier gets its mark too.
                if (mine.OtherSeasons.TryGetValue(reward.Season, out var season)) season.ClaimedRewards.Add(reward.RewardId);
                // The reason is the one PayOfSeason uses, so what was collected while the season
                // ran is neither paid nor counted again.
                if (!ledger.Book(caller.Id, ReasonOf(reward.Season, reward.RewardId), money)) continue;

                total.RewardCount++;
                total.SoftCurrency += reward.SoftCurrency;
                total.HardCurrency += reward.HardCurrency;
                if (reward.Asset is not { } asset) continue;

                purchases.Grant(caller.Id, asset.AssetType, asset.Id);
                total.Assets.Add(tables.AttachFiles(new PastSeasonAssetReward { Id = reward.RewardId, Title = reward.Title,
                    Asset = new AssetInfo { Id = asset.Id, AssetType = asset.AssetType } }));
            }
            // Also drops the rewards that were skipped above; a second call finds nothing and
            // returns zeros.
            mine.PastRewards = [];
        });
        return total;
    }

    private ClaimRewardResultDto ClaimDailyQuest(long id)
    {
        var mine = progress.Of(caller.Id);
        // An unknown quest gives null and fails the pattern just like a claimed one.
        if (progress.DailyQuestsOf(mine).Find(quest => quest.DailyQuestId == id) is not { IsClaimed: false } quest
            || mine.LikesToday < quest.LikesToReceive) return NotAvailable();

        progress.Change(caller.Id, changed => changed.ClaimedDailyQuests.Add(id));
        // The day is part of the reason, so the same quest pays again on another day.
        return Pay(new Reward($"daily quest {id} on {mine.Day:yyyy-MM-dd}", new Money(quest.SoftCurrencyPayout ?? 0), quest.Xp));
    }

    private ClaimRewardResultDto ClaimLevel(long id)
    {
        var mine = progress.Of(caller.Id);
        // The id is that of a reward, so the level is found through the rewards it holds.
        var level = seasons.Current.Levels.Find(level => level.Rewards.Exists(reward => reward.Id == id));
        var reward = level?.Rewards.Find(reward => reward.Id == id);
        // Reaching the required experience exactly is enough. Only premium rewards ask for a
        // premium caller.
        if (level is null || reward is null || level.XpRequired > mine.Xp || reward.IsPremium && !mine.IsPremium) return NotAvailable();

        return PayOfSeason(reward, "claim_level_up_reward");
    }

    private ClaimRewardResultDto ClaimSeasonQuest(long id)
    {
        var quest = seasons.Current.Quests.Find(quest => quest.Id == id);
        if (quest is null || progress.Of(caller.Id).LikesThisSeason < quest.Value) return NotAvailable();

        var result = PayOfSeason(quest.Rewards[0], "claim_season_quest_reward");
        // Without this stop, a repeated claim would add the quest's experience again.
        if (!result.Ok) return result;

        progress.Change(caller.Id, mine => mine.Xp += quest.Xp);
        // Pay has already added the reward's own experience. With 20 from the reward and 50 from
        // the quest, progress rises in two steps and the result says 70.
        result.Xp += quest.Xp;
        result.SeasonRewardIds = [quest.Rewards[0].Id];
        return result;
    }

    private ClaimRewardResultDto PayOfSeason(SeasonReward reward, string quest)
    {
        var result = Pay(new Reward(ReasonOf(seasons.Number, reward.Id), reward.Money, reward.Xp ?? 0, reward.Asset));
        if (result.Ok)
        {
            // Marks and counts only after the payment, so a refused claim leaves progress as it
            // was.
            progress.Change(caller.Id, mine =>
            {
                mine.ClaimedSeasonRewards.Add(reward.Id);
                mine.CountQuest(quest);
            });
        }
        return result;
    }

    private ClaimRewardResultDto ClaimCreatorLevel(long id)
    {
        var badge = pack.Metadata.CreatorBadges.Find(badge => badge.Rewards.Exists(reward => reward.Id == id));
        if (badge is null || badge.CreatorScoreRequired > progress.Of(caller.Id).CreatorScore) return NotAvailable();

        CreatorBadgeReward reward = badge.Rewards.Find(reward => reward.Id == id)!;
        // The reason names no season, so this pays once for ever.
        var result = Pay(new Reward($"creator reward {id}", reward.Money, Asset: reward.Asset));
        if (result.Ok) progress.Change(caller.Id, mine => mine.ClaimedCreatorRewards.Add(id));
        return result;
    }

    private ClaimRewardResultDto ClaimOnboarding(long groupId)
    {
        OnboardingQuestGroup? group = pack.Metadata.OnboardingQuests.Find(group => group.Id == groupId);
        var quests = progress.QuestsOf(progress.Of(caller.Id)).ToDictionary(quest => quest.OnboardingQuestId);
        // The group is tested first because the rest reads its quests. Each quest of the group
        // must be in the dictionary, or the lookup throws.
        if (group is null || group.Quests.Exists(quest => !quests[quest.Id].IsCompleted)) return NotAvailable();

        var reward = group.Rewards[0];
        var result = Pay(new Reward($"onboarding {groupId}", reward.Money, reward.Xp ?? 0, reward.Asset));
        if (result.Ok) progress.Change(caller.Id, mine => mine.ClaimedOnboardingRewards.Add(groupId));
        return result;
    }

    private ClaimRewardResultDto ClaimTrophyHunt(long id)
    {
        if (hunt.FindClaimable(id) is not var (reward, reason)) return NotAvailable();

        var possible = reward.LootBox is { } box ? hunt.GetAssets(box.Id) : [];
        // The draw prefers what the caller lacks: with five assets in the box and three owned, it
        // is between the other two. When all are owned it is among all five, and Grant then
        // changes nothing.
        var missing = possible.FindAll(asset => !purchases.Owns(caller.Id, asset.AssetType, asset.Id));
        var choice = missing.Count > 0 ? missing : possible;
        var won = choice.Count == 0 ? reward.Asset : choice[Random.Shared.Next(choice.Count)].Asset;
        var result = Pay(new Reward(reason, reward.Money, Asset: won));
        // Shows everything the box could have held, not just the assets that were drawn from.
        if (result.Ok) result.LootBoxAssets = possible;
        return result;
    }

    /// <summary>Pays once for each reason; no reward, or one that was paid before, is refused.</summary>
    private ClaimRewardResultDto Pay(Reward? reward)
    {
        // Book comes first and is called even when there is no money, since its answer decides
        // whether experience and asset follow.
        if (reward is null || !ledger.Book(caller.Id, reward.Reason, reward.Money)) return NotAvailable();

        if (reward.Xp > 0) progress.Change(caller.Id, mine => mine.Xp += reward.Xp);
        if (reward.Asset is { } asset) purchases.Grant(caller.Id, asset.AssetType, asset.Id);
        return new ClaimRewardResultDto
        {
            Ok = true,
            Xp = reward.Xp,
            SoftCurrency = reward.Money.Coins,
            HardCurrency = reward.Money.Gems,
            Asset = reward.Asset,
            SeasonRewardIds = [],
            LootBoxAssets = [],
        };
    }

    /// <summary>
    /// Season tables come round again with the same reward ids; the season's number keeps their
    /// payments apart.
    /// </summary>
    private static string ReasonOf(int season, long reward) => $"season {season} reward {reward}";

    private static ClaimRewardResultDto NotAvailable() => new() { ErrorCode = "RewardNotAvailable" };
}
