/*
 * Plans the deeds that begin on the home page: following or dismissing a suggestion, claiming a
 * reward, changing the world, and opening discovery to search. Open first writes badges and a
 * score into the content, so that "robin" has plenty to claim, and then visits as him. PlanDeeds
 * clears away popups that would come just once and creates the second character, before any deed
 * runs. Choose, Touch and IsGone share the id of one suggestion, so that preparation, tap and
 * check mean the same card.
 */
using Common;
using Engine.Files;
using Modules.CharacterManagement;
using Navigation.Args;
using Navigation.Bar;
using Newtonsoft.Json.Linq;
using Ravura.Models.ClientServer.SocialActions;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.CreatorScore;
using UIManaging.Pages.Discovery;
using UIManaging.Pages.Home;

namespace Kavomi.Walk;

/// <summary>
/// What begins on the home page: suggestions, the character of the other world, rewards of the creator score, and the search.
/// </summary>
internal sealed class FaultsHomeWalk : FaultSearch
{
    /// <summary>
    /// Both the number of badges and the score of "robin". Levels run from 0 to 199 and each
    /// requires a score equal to its level, so a score of 200 reaches them all. Level 0 has no
    /// reward, which leaves 199 claims for repeated rounds.
    /// </summary>
    private const int BADGES = 200;
    /// <summary>
    /// Paid for one badge, and therefore also the growth expected of a single claim.
    /// </summary>
    private const int COINS = 20;

    /// <summary>Of chats, notifications and the page's own pictures, which come everywhere.</summary>
    private static readonly string[] OTHERS = ["chats/", "notices/", "StorageFile", "auth/", "invitation-code"];

    /// <summary>
    /// The suggestion that Choose picked last; Touch and IsGone look for it by this id.
    /// </summary>
    private long _card;
    /// <summary>
    /// The character that should be selected after the change of world, set anew by each
    /// preparation.
    /// </summary>
    private long _character;

    /// <summary>
    /// A kind is left out as soon as it contains one of these fragments, at whatever place.
    /// </summary>
    protected override bool Concerns(string kind) => !OTHERS.Any(kind.Contains);

    /// <summary>As "robin", who follows few.</summary>
    protected override void Open(Action<User> visit)
    {
        var content = Path.Combine(DataFolder, "content");
        ContentCopy.Change(content, "world/start-pack/progress.json", progress => progress["CreatorBadges"] = new JArray(
            Enumerable.Range(0, BADGES).Select(level => JObject.FromObject(new
            {
                Level = level, Title = $"Badge {level}", CreatorScoreRequired = level, Milestone = level == BADGES - 1 ? "Star" : null,
                Rewards = level == 0 ? [] : new[] { new { Id = level, Title = "20 coins", SoftCurrency = COINS } },
            }))));
        // With the badge at 0 and the full score, the whole row of rewards is still open.
        ContentCopy.Change(content, "world/people/people.json", people =>
        {
            var robin = people.First(person => (string?)person["Nickname"] == "robin");
            (robin["CreatorScore"], robin["Badge"]) = (BADGES, 0);
        });
        // The content is complete by now, before the visit begins.
        SetServerSetting("ContentFolder", content);
        VisitAs("robin", visit, "--size", "270x480");
    }

    protected override Deed[] PlanDeeds(User user)
    {
        var (ravura, characters) = (user.Get<IRavura>(), user.Get<CharacterManager>());
        user.Await(ravura.ClaimPastRewards()); // their popup, like that of the season, would come with the first visit only
        Preferences.Current.Set(Constants.Onboarding.SEEN_SEASON_POPUP_IDENTIFIER, $"{user.Await(ravura.GetCurrentSeason()).Model.Id}");
        // The change of world needs a second main character; without it, the search for another id
        // in that deed's Prepare would throw.
        HomeWalk.CreateCharacterInOtherWorld(user);
        return
        [
            new Deed("open the home page", () => user.Tap<NavBarStyleButton>(), () => user.Pages!.IsCurrentPage(PageId.HomePage))
            {
                // Leaves the home page first, or the check would hold before the tap.
                Prepare = () => new RandomUser(user).ReturnToFeed(),
            },
            new Deed("follow a suggested person", () => Touch("PerformAction"), () => IsGone)
            {
                Prepare = () => Choose(SocialActionType.PopularAccount),
                Count = () => user.Await(ravura.GetMyProfile()).Profile.KPI.FollowingCount,
            },
            new Deed("dismiss a suggestion", () => Touch("Dismiss"), () => IsGone)
            {
                Prepare = () => Choose(SocialActionType.TrendingTemplate),
            },
            new Deed("claim a creator's reward", ClaimBadge, () => user.Sees("Reward claimed"))
            {
                Prepare = OpenScore,
                Count = () => user.Coins,
                Growth = COINS,
            },
            new Deed("change the world", () => user.Tap(Target.Named("Worlds")), () => characters.SelectedCharacterId == _character)
            {
                // Takes an id other than the selected one, so with two characters the rounds go
                // back and forth. The count is 0 while the server's main character is the one
                // selected in the app and 1 while they differ; a growth of 0 means that they agree
                // again afterwards.
                Prepare = () =>
                {
                    OpenHome();
                    _character = characters.RaceMainCharacters.Values.First(id => id != characters.SelectedCharacterId);
                },
                Count = () => user.Await(ravura.GetMyProfile()).Profile.MainCharacter.Id == characters.SelectedCharacterId ? 0 : 1,
                Growth = 0,
            },
            new Deed("open the discovery", () => user.Tap<OpenDiscoveryPageButton>(), () => user.Sees(Target.Of<DiscoveryVideoItem>()))
            {
                Prepare = OpenHome,
            },
            new Deed("search for a person", SearchForKiko, () => user.Sees(((Target)"kikoandsol").Inside(Target.Of<SearchListView>())))
            {
                Prepare = () =>
                {
                    OpenHome();
                    user.Tap<OpenDiscoveryPageButton>();
                    user.WaitForPage(PageId.DiscoveryPage);
                },
            },
        ];

        void OpenHome()
        {
            // Has to come before the early return below: a home page that has been scrolled is
            // still the home page, but must be back at its beginning.
            if (user.Sees(Target.Named("ScrollBack")))
            {
                user.Tap(Target.Named("ScrollBack"));
                user.WaitUntilGone(Target.Named("ScrollBack"));
            }

            if (user.Pages!.IsCurrentPage(PageId.HomePage)) return;

            new RandomUser(user).ReturnToFeed();
            user.Tap<NavBarStyleButton>();
            user.WaitForPage(PageId.HomePage);
        }

        void Choose(SocialActionType type)
        {
            // From the feed, OpenHome can't return early, so the page is entered again before a
            // card is chosen.
            new RandomUser(user).ReturnToFeed();
            OpenHome();
            var list = user.WaitFor<SocialActionsList>(list => list.ContextData?.CardModels.Count > 0);
            // Takes the first suggestion of this type from the server, which must offer one, and
            // then waits until the app's list holds the same id.
            _card = user.Await(ravura.GetPersonalisedSocialActions("")).Models!.First(action => action.ActionType == type).ActionId;
            user.WaitUntil(() => list.ContextData!.CardModels.Exists(card => card.ActionId == _card), "the suggestion");
            // Brings the card into view, since a recycling list has views just for the cards near
            // the visible part and Touch needs a view to tap.
            list.GetComponentsInChildren<RecyclingScroller>()[0]
                .JumpToDataIndex(list.ContextData!.CardModels.FindIndex(card => card.ActionId == _card));
        }

        void Touch(string button) =>
            user.Tap(Target.Named(button).Inside(Target.Of<SocialActionCard>(card => card.ContextData?.ActionId == _card)));

        void OpenScore()
        {
            // The notice of the last claim would still satisfy the check, so it is closed first.
            // After that the score page can stay open for the next claim.
            if (user.Sees("Reward claimed")) user.Tap("OK");
            if (user.Pages!.IsCurrentPage(PageId.CreatorScore)) return;

            OpenHome();
            user.Tap<OpenCreatorScoreButton>();
            user.WaitForPage(PageId.CreatorScore);
        }

        void ClaimBadge() => user.Tap(Target.Named("ClaimReward"));

        void SearchForKiko()
        {
            user.Tap(Target.Of<SearchPanelView>());
            user.Type("kiko");
        }
    }

    /// <summary>
    /// False while there is no list or its data is missing, so a page that has not loaded isn't
    /// taken for a card that has gone.
    /// </summary>
    private bool IsGone =>
        Target.All<SocialActionsList>().FirstOrDefault()?.ContextData is { } shown
        && !shown.CardModels.Exists(card => card.ActionId == _card);
}
