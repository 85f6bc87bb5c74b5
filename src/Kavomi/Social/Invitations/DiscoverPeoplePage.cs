/*
 * Builds the two pages for finding and inviting people, one for ordinary users and one for star
 * creators. The shared base shows the search results over the page, and puts a former search back
 * when the user returns. Each page fills its own panels in InitializeModels from the one
 * InvitationCodeModel. That happens at each display and again when the code is found while the
 * page is enabled. The accepted invitations appear as rewards to claim on one page and as a count
 * on the other.
 */
using Common;
using Engine.Files;
using Modules.DeepLinking;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Invitation;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Common.SearchPanel;

namespace UIManaging.Pages.DiscoverPeoplePage;

public abstract class BaseDiscoverPeoplePageArgs : PageArgs
{
    /// <summary>
    /// Empty means that there is no search to resume.
    /// </summary>
    public string SearchText { get; set; } = "";
}

public sealed class DiscoverPeoplePageArgs : BaseDiscoverPeoplePageArgs
{
    public override PageId TargetPage => PageId.DiscoverPeoplePage;
}

public sealed class StarCreatorDiscoverPeoplePageArgs : BaseDiscoverPeoplePageArgs
{
    public override PageId TargetPage => PageId.StarCreatorDiscoverPeople;
}

/// <summary>Finds people by name, and lets the user invite others.</summary>
public abstract class BaseDiscoverPeoplePage<T> : AnimatedGenericPage<T> where T : BaseDiscoverPeoplePageArgs
{
    [Expected] private SearchHandler _searchHandler = null!;
    [Expected] private CanvasGroup _searchCanvasGroup = null!;

    [Inject] protected InvitationCodeModel InvitationCodeModel { get; private set; } = null!;

    protected override float Place => _searchHandler.Place;

    protected override T BackToPageArgs
    {
        get
        {
            // Writes the query into the arguments with which the page was opened, so that coming
            // back finds it in OnDisplayStart.
            OpenPageArgs.SearchText = _searchHandler.Query;
            return OpenPageArgs;
        }
    }

    protected override void OnInit(PageManager pageManager)
    {
        // The results show only once profiles have loaded, and go when the search is cleared.
        _searchHandler.SearchedProfilesLoaded += () => ShowSearch(true);
        _searchHandler.SearchCleared += () => ShowSearch(false);
    }

    /// <summary>On a bad line the page can be there before the code.</summary>
    protected override void OnEnabled() => InvitationCodeModel.CodeFound += InitializeModels;

    protected override void OnDisabled() => InvitationCodeModel.CodeFound -= InitializeModels;

    protected override void OnDisplayStart(T args)
    {
        base.OnDisplayStart(args);
        // The button that leads here takes 0 for a first visit and shows its dot; from now on only
        // waiting friends light it.
        Preferences.Current.Set(Constants.DotIndicators.Invite, 1);
        // The results are hidden first, since they may still show from the last display;
        // ResumeSearch brings them back if there is a query.
        ShowSearch(false);
        InitializeModels();
        if (args.SearchText.Length > 0) ResumeSearch(args);
    }

    /// <summary>
    /// Can run several times during one display and before the code is there, so it must bear
    /// repetition and a missing code.
    /// </summary>
    protected abstract void InitializeModels();

    private void ResumeSearch(T args)
    {
        ShowSearch(true);
        _searchHandler.Query = args.SearchText;
        _searchHandler.SetUsersFilter(UsersFilter.All);
        // The place belongs to the list of the former query, so it is set after the query and the
        // filter.
        _searchHandler.Place = args.Place;
    }

    /// <summary>
    /// The three go together: results that are only made transparent would still catch the touches
    /// meant for the page below.
    /// </summary>
    private void ShowSearch(bool isShown) =>
        (_searchCanvasGroup.Alpha, _searchCanvasGroup.Interactable, _searchCanvasGroup.BlocksTouches) = (isShown ? 1 : 0, isShown, isShown);
}

/// <summary>Also lists the coins for friends who have accepted an invitation.</summary>
public sealed class DiscoverPeoplePage : BaseDiscoverPeoplePage<DiscoverPeoplePageArgs>
{
    [Expected] private InvitationLinkSharePanel _sharePanel = null!;
    [Expected] private ViewSpawner _rewards = null!;
    [Expected] private SceneObject _rewardsTitle = null!;

    public override PageId Id => PageId.DiscoverPeoplePage;

    protected override void InitializeModels()
    {
        _sharePanel.Initialize(InvitationCodeModel);
        ShowRewards();
    }

    private void ShowRewards()
    {
        // Without a code there are no groups, so the list is empty and the title is hidden.
        var code = InvitationCodeModel.InvitationCode;
        InvitationAcceptedRewardModel[] rewards =
            [.. (code?.InviteGroups ?? []).Select(group => new InvitationAcceptedRewardModel(group.Id, group.NickName, code!.SoftCurrency))];
        // The models are new on each call, so each gets the handler just once.
        foreach (var reward in rewards) reward.OnRewardClaimed += OnRewardClaimed;
        _rewardsTitle.SetActive(rewards.Length > 0);
        _rewards.Spawn<InvitationAcceptedRewardModel, InvitationAcceptedRewardItemView>(rewards);
    }

    private void OnRewardClaimed(InvitationAcceptedRewardModel reward)
    {
        // The claim can come after a server's answer, when the page may be gone or no longer
        // displayed.
        if (!IsDestroyed && IsDisplayed) ShowRewards();
    }
}

/// <summary>Star creators get no coins for others, but see how many came.</summary>
public sealed class StarCreatorDiscoverPeoplePage : BaseDiscoverPeoplePage<StarCreatorDiscoverPeoplePageArgs>
{
    [Expected] private AcceptedInvitationsButton _acceptedInvitationsButton = null!;
    [Expected] private InvitationLinkSharePanel _sharePanel = null!;

    public override PageId Id => PageId.StarCreatorDiscoverPeople;

    protected override void InitializeModels()
    {
        _acceptedInvitationsButton.Initialize(InvitationCodeModel);
        _sharePanel.Initialize(InvitationCodeModel);
    }
}

/// <summary>Shows how many accepted the user's invitation, and leads to them.</summary>
public sealed class AcceptedInvitationsButton : BaseContextDataButton<InvitationCodeModel>
{
    [Expected] private Label _countText = null!;

    [Inject] private PageManager _manager = null!;

    /// <summary>
    /// Empty while the code is missing, so the button shows 0 and opens a page without entries.
    /// </summary>
    private List<InviteGroup> Invitations => ContextData?.InvitationCode?.InviteGroups ?? [];

    protected override void OnInitialized() => _countText.Text = $"{Invitations.Count}";

    protected override void OnUIInteracted()
    {
        base.OnUIInteracted();
        // Passes on a copy, so later changes to the code's list do not reach that page.
        _manager.MoveNext(new StarCreatorAcceptedInvitationsPageArgs([.. Invitations]));
    }
}
