/*
 * Rewrites the seasons in the content so that each has 400 levels and 400 quests for likes, and
 * plans deeds that open the season, claim both kinds of rewards and buy levels. Open changes the
 * content before the visit begins, and gives sunny the points, likes and currency that the deeds
 * use up. The preparations move _level and _likes on, and the Reward and Likes targets are built
 * from these numbers whenever they are read.
 */
using Common;
using Engine.Files;
using Navigation.Args;
using Navigation.Bar;
using Newtonsoft.Json.Linq;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Home;
using UIManaging.Pages.SeasonPage;
using UIManaging.Pages.Tasks.TaskRewardFlow;

namespace Kavomi.Walk;

/// <summary>Claims rewards of levels and of likes, and buys levels, in a season that has enough of them for a whole search.</summary>
internal sealed class FaultsSeasonWalk : FaultSearch
{
    private const int LEVELS = 400;
    /// <summary>
    /// Ids are set apart by range: free rewards have 100,001 to 100,400, premium ones 100,401 to
    /// 100,800, and those for likes 200,001 to 200,400.
    /// </summary>
    private const int FIRST_REWARD = 100_000;
    private const int FIRST_LIKES_REWARD = 200_000;
    /// <summary>
    /// Two rows come before the first level in the scroller, so row 0, which is level 1, has the
    /// data index 2.
    /// </summary>
    private const int ROWS_ABOVE_LEVELS = 2;
    private const int COINS = 20;

    private static readonly string[] OWN = ["gamification", "season", "client/api/me", "MarketingScreenshot"];

    private int _level;
    private int _likes;

    protected override bool Concerns(string kind) => OWN.Any(kind.Contains);

    /// <summary>
    /// Both counters go back to zero, so each visit begins again with the rewards for level 1 and
    /// for one like.
    /// </summary>
    protected override void Open(Action<User> visit)
    {
        (_level, _likes) = (0, 0);
        var content = Path.Combine(DataFolder, "content");
        ContentCopy.Change(content, "world/economy/seasons.json", seasons =>
        {
            // All seasons are changed, so it doesn't matter which of them is the current one.
            foreach (var season in seasons) MakeEndless(season);
        });
        ContentCopy.Change(content, "world/people/people.json", people =>
        {
            // Level n takes n - 1 points, so 200 points reach level 201: the rewards up to there
            // can be claimed, and the levels above are left to buy. 400 likes fulfil all the
            // quests for likes, and 400 of the hard currency pay for as many levels at a price of
            // 1.
            var sunny = people.First(person => (string?)person["Nickname"] == "sunny");
            (sunny["SeasonXp"], sunny["SeasonLikes"], sunny["HardCurrency"]) = (LEVELS / 2, LEVELS, LEVELS);
        });
        SetServerSetting("ContentFolder", content);
        base.Open(visit);
    }

    protected override Deed[] PlanDeeds(User user)
    {
        var (ravura, me) = (user.Get<IRavura>(), user.Get<LocalUserDataHolder>());
        user.Await(ravura.ClaimPastRewards()); // their popup, like that of the season, would come with the first visit only
        // Marks the popup of the current season as seen, which keeps it out of the way of the
        // other deeds.
        Preferences.Current.Set(Constants.Onboarding.SEEN_SEASON_POPUP_IDENTIFIER, $"{user.Await(ravura.GetCurrentSeason()).Model.Id}");
        return
        [
            new Deed("open the season", () => user.Tap(Target.Named("Season").Inside(Target.Of<HomePage>())),
                () => user.Sees("Explore the season"))
            {
                Prepare = () =>
                {
                    OpenHome();
                    // Here the popup is wanted, since the deed's check looks for its text, so the
                    // mark that it was seen is taken away again.
                    Preferences.Current.Delete(Constants.Onboarding.SEEN_SEASON_POPUP_IDENTIFIER);
                },
            },
            new Deed("claim a reward", () => user.Tap(Reward), () => Reward.Candidates.Any(IsClaimed))
            {
                Prepare = () => OpenTrack(_level++),
                Count = () => user.Coins,
                Growth = COINS,
            },
            new Deed("buy a level", BuyLevel, () => me.CurrentLevel == _level && !user.Sees("Yes, unlock"))
            {
                Prepare = () =>
                {
                    // The level to buy is the one after the present: at level 201 this gives 202,
                    // the track opens at row 201, and the check passes when the user's level is
                    // 202.
                    _level = me.CurrentLevel + 1;
                    OpenTrack(_level - 1);
                },
                Count = () => user.Await(ravura.GetUserBalance()).Model.HardCurrencyAmount,
                Growth = -1,
            },
            new Deed("claim a reward for likes", () => user.Tap(((Target)"Claim").Inside(Likes)), () => HasClaimedLikes)
            {
                Prepare = OpenLikes,
                Count = () => user.Coins,
                Growth = COINS,
            },
        ];

        void OpenHome()
        {
            if (user.Pages!.IsCurrentPage(PageId.HomePage)) return;

            new RandomUser(user).ReturnToFeed();
            user.Tap<NavBarStyleButton>();
            user.WaitForPage(PageId.HomePage);
        }

        void OpenSeason(string tab)
        {
            // The steps go from what may cover the page to the page itself: a running reward flow,
            // then leftover popups, then the way there through the home page. The tab is tapped
            // last, when nothing should be in front of it.
            user.WaitUntil(() => !Target.All<RewardFlowManager>().Any(flow => flow.IsRunning), "the end of the flow");
            user.Watch(0.5);
            if (user.Sees("See rewards")) user.Tap("See rewards");
            if (user.Sees("Explore the season")) user.Tap("Explore the season");
            if (!user.Pages!.IsCurrentPage(PageId.SeasonInfo))
            {
                OpenHome();
                user.Tap(Target.Named("Season").Inside(Target.Of<HomePage>()));
                user.WaitForPage(PageId.SeasonInfo);
            }

            user.Tap(tab);
        }

        void OpenTrack(int row)
        {
            OpenSeason("Rewards");
            user.WaitFor<SeasonRewardsListView>().GetComponent<RecyclingScroller>()!.JumpToDataIndex(ROWS_ABOVE_LEVELS + row);
        }

        void OpenLikes()
        {
            // Raised before the page opens, so the first claim is for one like. The same number is
            // the row's data index in the scroller.
            _likes++;
            OpenSeason("Quests");
            user.WaitFor<SeasonLikesListView>().GetComponent<RecyclingScroller>()!.JumpToDataIndex(_likes);
        }

        void BuyLevel()
        {
            // Goes on from wherever an earlier try stopped: at the question, at the Unlock button,
            // or at the reward's tile.
            if (!user.Sees("Yes, unlock"))
            {
                if (!user.Sees("Unlock")) user.Tap(Reward);
                user.Tap("Unlock");
            }

            user.Tap("Yes, unlock");
        }
    }

    /// <summary>
    /// Matches only the free reward of the level: for level 5 that is 100,005, while the premium
    /// one has 100,405. The claim's preparation passes _level++ to OpenTrack, so from 0 it opens
    /// row 0 and leaves 1 here, which is the level in that row.
    /// </summary>
    private Target Reward => Target.Of<CurrencyRewardView>(tile => tile.Reward?.Id == FIRST_REWARD + _level);

    private Target Likes => Target.Of<SeasonLikesQuestView>(row => row.ContextData?.CurrentQuestLikes == _likes);

    /// <summary>
    /// Asks the row's data and not the Claim button, so the result doesn't hang on how a claimed
    /// row looks.
    /// </summary>
    private bool HasClaimedLikes => Likes.Candidates.Any(row => row.GetComponent<SeasonLikesQuestView>()!.ContextData!.Claimed);

    private static bool IsClaimed(SceneObject tile) => tile.GetComponent<CurrencyRewardView>()!.State == RewardState.Claimed;

    /// <summary>Each level takes one point and pays coins, and so does each like, which also lifts to the next level.</summary>
    private static void MakeEndless(JToken season)
    {
        // The price of 1 goes with the Growth of -1 in the deed that buys a level; change them
        // together.
        season["LevelHardCurrencyPrice"] = 1;
        season["Levels"] = new JArray(Enumerable.Range(1, LEVELS).Select(level => JObject.FromObject(new
        {
            Id = level, Level = level, XpRequired = level - 1, LevelType = 1,
            Rewards = new[] { Pay(FIRST_REWARD + level, isPremium: false), Pay(FIRST_REWARD + LEVELS + level, isPremium: true) },
        })));
        season["Quests"] = new JArray(Enumerable.Range(1, LEVELS).Select(likes => JObject.FromObject(new
        {
            Id = likes, Type = "SeasonLikes", Title = "Get likes", Value = likes, Xp = 1,
            Rewards = new[] { Pay(FIRST_LIKES_REWARD + likes, isPremium: false) },
        })));

        // Uses the id of the season being changed, so that each reward belongs to its own season.
        object Pay(int id, bool isPremium) =>
            new { Id = id, SeasonId = season["Id"], IsPremium = isPremium, Title = "20 coins", SoftCurrency = COINS };
    }
}
