/*
 * Tests how suggested social actions become cards and when a card goes away. Suggest fills a list
 * that the scripted backend hands out, SocialActionsManager turns it into cards with the profiles
 * it asks for, and the tests then dismiss or execute them. ModelDeleted and IsLeaving show whether
 * a card is really gone or comes back after a failure. One test goes through the home page,
 * because there the visible cards matter and not only their models.
 */
using Modules.SocialActions;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.SocialActions;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Home;

namespace Kavomi.Tests.Social;

public sealed class SuggestionTests : IDisposable
{
    private readonly OpenedProgram _program = new();
    /// <summary>
    /// Copied anew for each request, so a suggestion added between two requests appears in the
    /// second answer.
    /// </summary>
    private readonly List<SocialActionFullInfo> _suggested = [];
    /// <summary>
    /// Read when a profile is answered, so a test can still change it after the constructor has
    /// run.
    /// </summary>
    private string _nickname = "ann";

    /// <summary>
    /// Profiles are answered for whatever id is asked, except 404, which fails and so plays a user
    /// who cannot be loaded.
    /// </summary>
    public SuggestionTests() => _program.Backend
        .On(nameof(IRavura.GetMyProfile), _ => Answer(1))
        .On(nameof(IRavura.GetProfile), args => (long)args[0]! == 404 ? Task.FromResult(new ProfileResult<Profile>("")) : Answer((long)args[0]!))
        .On(nameof(IRavura.GetPersonalisedSocialActions), _ => Task.FromResult(new ArrayResult<SocialActionFullInfo>([.. _suggested])));

    private SocialActionsManager Manager => _program.Get<SocialActionsManager>();

    private int Requests => _program.Backend.Calls.Count(call => call == nameof(IRavura.GetPersonalisedSocialActions));

    public void Dispose() => _program.Dispose();

    [Fact]
    public async Task What_was_fetched_ahead_is_handed_out_once()
    {
        Suggest(SocialActionType.FollowBack, 7);
        await _program.Get<LocalUserDataHolder>().DownloadProfile(refreshUserInfo: false);
        Manager.Initialize();

        // The list fetched by Initialize serves this first call, so the count of requests stays at
        // 1. The next call has to ask again and then sees both suggestions.
        Assert.Single((await Manager.GetAvailableActions(default))!);
        Assert.Equal(1, Requests);
        Suggest(SocialActionType.FollowBack, 8);
        Assert.Equal(2, (await Manager.GetAvailableActions(default))!.Count);
        Assert.Equal(2, Requests);
    }

    [Fact]
    public async Task What_cannot_be_shown_is_left_out()
    {
        // Five suggestions give two cards. The profile of 404 fails, 99 is cast to a type the test
        // expects to be unknown, and the style battle gets no card either, so only 7 and 10
        // remain, in the order they were suggested.
        Suggest(SocialActionType.FollowBack, 7);
        Suggest(SocialActionType.LikelyFriend, 404);
        Suggest((SocialActionType)99, 8);
        Suggest(SocialActionType.StyleBattle, 9);
        Suggest(SocialActionType.PopularAccount, 10);

        var cards = await Manager.GetAvailableActions(default);

        Assert.Equal([7, 10], cards!.Select(card => card.ActionId));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_dismissed_card_goes_only_when_the_server_agrees(bool isAgreed)
    {
        _program.Backend.On(
            nameof(IRavura.DeleteSocialAction), _ => Task.FromResult<Result>(isAgreed ? new SuccessResult() : new ErrorResult("")));
        Suggest(SocialActionType.FollowBack, 7);
        var card = Assert.Single((await Manager.GetAvailableActions(default))!);
        var gone = new List<long>();
        Manager.ModelDeleted += gone.Add;

        // Set by hand as the state of a card already on its way out. A refusal must turn it back
        // to false, so that the card can be seen again, and must not raise ModelDeleted.
        card.IsLeaving = true;
        card.DeleteAction!(card.RecommendationId, card.ActionId);

        Assert.Equal(isAgreed ? [7] : [], gone);
        Assert.Equal(isAgreed, card.IsLeaving);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Whom_the_user_could_not_follow_is_suggested_still(bool isFollowed)
    {
        // StartFollow decides the case: a profile means the follow worked, a failed result means
        // it did not. Only after success may the card be deleted; otherwise it has to stop leaving
        // and stay.
        _program.Backend
            .On(nameof(IRavura.StartFollow), _ => isFollowed ? Answer(7) : Task.FromResult(new ProfileResult<Profile>("")))
            .On(nameof(IRavura.GetFollowersFor), _ => Task.FromResult(new ProfilesResult<Profile>("")))
            .On(nameof(IRavura.MarkActionAsComplete), _ => Task.FromResult<Result>(new SuccessResult()));
        Suggest(SocialActionType.FollowBack, 7);
        var card = Assert.Single((await Manager.GetAvailableActions(default))!);
        var gone = new List<long>();
        Manager.ModelDeleted += gone.Add;

        card.IsLeaving = true;
        card.SocialAction.Execute();
        // Execute returns nothing to await, so both conditions are polled together until they
        // hold.
        _program.WaitUntil(() => card.IsLeaving == isFollowed && gone.Count == (isFollowed ? 1 : 0));
    }

    [Fact]
    public void Of_two_cards_dismissed_at_once_neither_comes_back()
    {
        // The second argument is the action's id. Deleting 7 succeeds, while deleting 8 is never
        // answered, so card 8 is still pending when the list changes because 7 has gone.
        _program.Backend
            .On(nameof(IRavura.DeleteSocialAction), args => (long)args[1]! == 7 ? Task.FromResult<Result>(new SuccessResult()) : new TaskCompletionSource<Result>().Task)
            .On(nameof(IRavura.ClaimPastRewards), _ => Task.FromResult(Result<ClaimPastRewardsResult>.Error("")))
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Error("")));
        foreach (var user in new long[] { 7, 8, 9 }) Suggest(SocialActionType.PopularAccount, user);
        _program.Pages.MoveNext(new HomePageArgs());
        _program.WaitUntil(() => FindCard(8) is not null);

        Dismiss(7);
        // Short enough that the second card is dismissed soon after the first, when the list may
        // still be moving.
        _program.Rest(0.2f);
        Dismiss(8);
        _program.Rest(1);

        Assert.Equal(2, _program.Backend.Calls.Count(call => call == nameof(IRavura.DeleteSocialAction)));
        Assert.Null(FindCard(7));
        // Card 8 may be missing or invisible, so a missing card counts as 0. Card 9 must be fully
        // visible, which fails if it takes over the faded state of a neighbour.
        Assert.Equal(0, FindCard(8)?.GetComponent<CanvasGroup>()!.Alpha ?? 0);
        Assert.Equal(1, FindCard(9)!.GetComponent<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public async Task A_name_cannot_bring_a_link_of_its_own()
    {
        // The nickname tries to close the card's own link and to open one to user 666. The label
        // must find a single link, to user 7, so the tags in a name have to end up as plain text.
        _nickname = "</link><link=\"mention:666\">ann";
        Suggest(SocialActionType.FollowBack, 7);

        var card = Assert.Single((await Manager.GetAvailableActions(default))!);

        var label = SceneObject.CreateRect("Header").AddComponent<Label>();
        label.Text = card.Header;
        Assert.Equal("mention:7", Assert.Single(label.Links).Id);
    }

    /// <summary>
    /// Gives null while the list is not on screen or has no such card, which lets a test wait for a
    /// card as well as check that it has gone.
    /// </summary>
    private static SocialActionCard? FindCard(long actionId) => World.Current.Scenes.FindComponent<SocialActionsList>()?
        .GetComponentsInChildren<SocialActionCard>().FirstOrDefault(card => card.ContextData?.ActionId == actionId);

    private static void Dismiss(long actionId) =>
        FindCard(actionId)!.GetComponentsInChildren<Button>().First(button => button.SceneObject.Name == "Dismiss").OnClick.Invoke();

    private Task<ProfileResult<Profile>> Answer(long id) => Task.FromResult(new ProfileResult<Profile>(new Profile
    {
        MainGroupId = id, NickName = _nickname, MainCharacter = new CharacterInfo { Id = id }, KPI = new ProfileKPI(),
    }));

    /// <summary>
    /// The user's id serves as the action's id too, so a card can be traced to its person through
    /// ActionId alone.
    /// </summary>
    private void Suggest(SocialActionType type, long user) => _suggested.Add(
        new SocialActionFullInfo { ActionId = user, ActionType = type, TargetGroup = new SocialActionGroupInfoShort { Id = user }, Reason = "" });
}
