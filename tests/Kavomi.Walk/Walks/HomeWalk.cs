/*
 * Explores the home page and what it leads to in one session as sunny. Nearly each method starts
 * on the home page and comes back to it, with Visit and ReturnFrom for the usual round trips, so
 * that the next one finds its buttons. What is claimed or created stays for the later steps:
 * CreateCharacterInOtherWorld makes the character to which SwitchWorlds then changes.
 * FollowSuggestions comes last, since it ends in the editor and not at home.
 */
using System.Text;
using Modules.CharacterManagement;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.ClientServer.SocialActions;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Discovery;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.Home;
using UIManaging.Pages.Tasks.TaskRewardFlow;

namespace Kavomi.Walk;

/// <summary>Opens all that the home page leads to, follows each kind of suggestion, claims a creator reward and searches.</summary>
internal sealed class HomeWalk : Walk
{
    protected override void Run()
    {
        // Set before the visit begins, so that it already holds when sunny arrives.
        SetServerSetting("SampleUsers:Active", "false");
        VisitAs("sunny", user =>
        {
            user.Tap<NavBarStyleButton>();
            user.WaitForPage(PageId.HomePage);
            TakePastRewards(user);
            OpenSections(user);
            LookFurtherDown(user);
            CreateCharacterInOtherWorld(user);
            ClaimCreatorReward(user);
            SwitchWorlds(user);
            Discover(user);
            FollowSuggestions(user);
        });
    }

    private static void TakePastRewards(User user)
    {
        user.Tap("Claim");
        WaitForWallet(user);
        user.WaitFor<SocialActionCard>();
        user.TakePicture("home");
    }

    /// <summary>Coins have flown, and the wallet shows what the server has.</summary>
    private static void WaitForWallet(User user)
    {
        // No flow may still be running; this also holds when there is no flow at all. Only then is
        // the balance asked for, so that it is compared with a wallet that has finished counting.
        user.WaitUntil(() => !Target.All<RewardFlowManager>().Any(flow => flow.IsRunning), "the end of the flow");
        var balance = user.Await(user.Get<IRavura>().GetUserBalance()).Model;
        // Looked for inside the balance view, since the same number could stand elsewhere on the
        // page.
        user.WaitFor(((Target)$"{balance.SoftCurrencyAmount}").Inside(Target.Of<UserBalanceView>()));
    }

    private static void OpenSections(User user)
    {
        user.Tap(Target.Named("Season"));
        user.Tap("Explore the season");
        user.GoBack();
        user.WaitForPage(PageId.HomePage);
        Visit(user, "Characters", PageId.RaceSelection);
        Visit(user, "Friends", PageId.FollowersPage);
        Visit(user, "Create", PageId.CreatePost);
        Visit(user, "Crew", PageId.CrewPage);
        // Written out instead of calling Visit, because this page is left through the navigation
        // bar and not by going back.
        user.Tap(Target.Named("Challenges").Inside(Target.Of<HomePage>()));
        user.WaitForPage(PageId.TasksPage);
        user.Tap<NavBarStyleButton>();
        user.WaitForPage(PageId.HomePage);
        Visit(user, "OpenChallenge", PageId.TaskDetails);
        user.Tap<CollectionTileView>();
        user.WaitForPage(PageId.UmaEditorNew);
        // The page is there before the wardrobe is, so the picture waits until the notice has
        // gone.
        user.WaitUntilGone("Opening the wardrobe");
        user.TakePicture("collection");
        user.GoBack();
        user.WaitForPage(PageId.HomePage);
    }

    /// <summary>What is below is there only for those who scroll to it.</summary>
    private static void LookFurtherDown(User user)
    {
        user.Locate(Target.Of<TrendingTemplatesSection>());
        user.Tap<TrendingTemplateCard>();
        ReturnFrom(user, PageId.VideosBasedOnTemplatePage);
        user.Locate(Target.Of<ForMeVideosSection>());
        user.Tap(Target.Of<VideoListItem>().Inside(Target.Of<ForMeVideosSection>()));
        user.WaitForPage(PageId.Feed);
        // The swipe comes only after a video plays, so that it moves on from a feed that is
        // running.
        user.WaitFor<FeedVideoView>(video => video.IsPlaying);
        user.SwipeUp();
        user.Tap<NavBarStyleButton>();
        user.WaitForPage(PageId.HomePage);
        user.Locate(Target.Of<ForMeVideosSection>());
        user.WaitUntil(() => Target.All<SectionInView>().All(IsPlaying), "the clips");
        user.TakePicture("templates-and-videos");
        user.Tap(Target.Named("ScrollBack"));
    }

    /// <summary>
    /// A player counts once its picture has moved past 0. A section without players counts as
    /// playing, so it doesn't hold up the wait.
    /// </summary>
    private static bool IsPlaying(SectionInView section) =>
        section.GetComponentsInChildren<MediaPlayer>().All(player => player.PicturePosition > 0);

    /// <summary>
    /// The button is looked for only inside the home page, so one of the same name elsewhere isn't
    /// tapped. It fits pages from which a single step back leads home.
    /// </summary>
    private static void Visit(User user, string button, PageId page)
    {
        user.Tap(Target.Named(button).Inside(Target.Of<HomePage>()));
        user.WaitForPage(page);
        user.GoBack();
        user.WaitForPage(PageId.HomePage);
    }

    /// <summary>In the shape of one that the server offers to begin with.</summary>
    internal static void CreateCharacterInOtherWorld(User user)
    {
        var characters = user.Get<CharacterManager>();
        // Takes the first style that the server offers for universe 2, so there must be at least
        // one.
        var style = user.Await(characters.GetCharacterStyles(universeId: 2))![0];
        var model = user.Await(characters.FetchCharacterAsync(style.Id)).Model;
        // The recipe arrives as bytes and is handed over as ASCII text, paired with the wardrobes
        // of the same model. The gender comes from that model too, so the parts of the new
        // character belong together.
        var look = (Encoding.ASCII.GetString(model.UmaRecipe.J), model.Wardrobes.ToList());
        user.Await(characters.CreateCharacter(look, [], model.GenderId));
    }

    private static void SwitchWorlds(User user)
    {
        var characters = user.Get<CharacterManager>();
        // The character and the world are noted before the first switch: the one to recognise the
        // return, the other to notice that the tiles have changed.
        var usual = characters.SelectedCharacterId;
        var world = user.WaitFor<CollectionTileView>().ContextData!.UniverseId;
        user.Tap(Target.Named("Worlds"));
        // The selection must have changed as soon as the tap is done, so it is checked without a
        // wait, while the tiles below get time to follow.
        Expect(characters.SelectedCharacterId != usual, "the character of the other world");
        user.WaitFor<CollectionTileView>(tile => tile.ContextData?.UniverseId != world);
        user.Tap(Target.Named("Worlds"));
        Expect(characters.SelectedCharacterId == usual, "the usual character");
    }

    private static void ClaimCreatorReward(User user)
    {
        user.Tap<OpenCreatorScoreButton>();
        user.WaitForPage(PageId.CreatorScore);
        user.WaitFor("Performer");
        user.TakePicture("creator-score");
        user.Tap(Target.Named("ClaimReward"));
        user.WaitFor("New creator badge!");
        user.Tap("OK");
        // The title must go from Performer before the claim to Director after it.
        user.WaitFor("Director");
        WaitForWallet(user);
        user.TakePicture("creator-reward");
        user.PressEscape();
        user.WaitForPage(PageId.HomePage);
    }

    private static void Discover(User user)
    {
        user.Tap<OpenDiscoveryPageButton>();
        user.WaitFor<DiscoveryVideoItem>();
        user.TakePicture("discovery");
        user.Tap(Target.Of<SearchPanelView>());
        user.Type("kiko");
        user.WaitFor(((Target)"kikoandsol").Inside(Target.Of<SearchListView>()));
        user.TakePicture("search");
        user.Tap("Hashtags");
        user.Tap(Target.Named("CancelSearch"));
        user.Tap(Target.Named("MoreHashtags"));
        user.Tap(((Target)"# dance").Inside(Target.Of<DiscoverySearchView>()));
        user.WaitForPage(PageId.VideosBasedOnTemplatePage);
        // The tapped entry reads "# dance" with a space and the page "#dance" without one, so the
        // entry itself can't satisfy this wait.
        user.WaitFor("#dance");
        user.TakePicture("hashtag");
        user.GoBack();
        user.WaitFor(((Target)"# dance").Inside(Target.Of<DiscoverySearchView>()));
        // The search is still open after the return and has to be closed first, so that going back
        // leads home.
        user.Tap(Target.Named("CancelSearch"));
        user.GoBack();
        user.WaitForPage(PageId.HomePage);
    }

    private static void FollowSuggestions(User user)
    {
        // ToDictionary throws if two suggestions are of the same kind. Together with the count
        // below, this means exactly one suggestion for each kind, so kinds[...] finds them all
        // further down.
        var kinds = user.Await(user.Get<IRavura>().GetPersonalisedSocialActions("")).Models!.ToDictionary(action => action.ActionType);
        Expect(kinds.Count == Enum.GetValues<SocialActionType>().Length, $"all kinds of suggestions, not only {string.Join(", ", kinds.Keys)}");
        user.TakePicture("suggestions");
        user.Tap(Target.Named("Header").Inside(Target.Of<SocialActionCard>()));
        ReturnFrom(user, PageId.UserProfile);
        // These three are done on the card without leaving the page. Each is over when its
        // ActionId is no longer among the card models, and only then comes the next.
        foreach (var kind in new[] { SocialActionType.FollowBack, SocialActionType.LikelyFriend, SocialActionType.PopularAccount })
        {
            Perform(user, kinds[kind]);
            var cards = user.WaitFor<SocialActionsList>();
            user.WaitUntil(
                () => !cards.ContextData!.CardModels.Exists(card => card.ActionId == kinds[kind].ActionId), "the end of the card");
        }

        // From here on the suggestions open a page, so each needs its way back before the next can
        // be performed.
        Perform(user, kinds[SocialActionType.LikeVideo]);
        ReturnFrom(user, PageId.Feed);
        Perform(user, kinds[SocialActionType.StyleBattle]);
        ReturnFrom(user, PageId.Feed);
        Perform(user, kinds[SocialActionType.TrendingTemplate]);
        user.Tap("Use");
        ReturnFrom(user, PageId.VideosBasedOnTemplatePage);
        // Last, because it leads into the editor, from which this walk doesn't return.
        Perform(user, kinds[SocialActionType.MutualVideo]);
        user.WaitForPage(PageId.PostRecordEditor);
        user.TakePicture("mutual-video");
    }

    /// <summary>
    /// Does the second half of Visit, for callers that have already tapped what opens the page.
    /// </summary>
    private static void ReturnFrom(User user, PageId page)
    {
        user.WaitForPage(page);
        user.GoBack();
        user.WaitForPage(PageId.HomePage);
    }

    private static void Perform(User user, SocialActionFullInfo action)
    {
        var list = user.WaitFor<SocialActionsList>();
        // The list can be there before its suggestions are, and the index below is only of use
        // once it has cells.
        user.WaitUntil(() => list.GetNumberOfCells(null!) > 0, "the suggestions");
        // A recycling scroller has cards only around what is in view, so it jumps to the action's
        // place first. The action must still be among the models, as FindIndex would otherwise
        // give -1.
        list.GetComponentsInChildren<RecyclingScroller>()[0]
            .JumpToDataIndex(list.ContextData!.CardModels.FindIndex(card => card.ActionId == action.ActionId));
        // Neighbouring cards have the same button, so the card is told by its ActionId.
        user.Tap(Target.Named("PerformAction").Inside(Target.Of<SocialActionCard>(card => card.ContextData?.ActionId == action.ActionId)));
    }
}
