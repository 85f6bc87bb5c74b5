/*
 * Fills the card of a crew from the model it is given: cover, name, description, counts, score,
 * member rows and language. OnInitialized does this work and runs again when the crew is given
 * anew, so it has to overwrite what the previous crew left behind. CrewPage drives it as one of
 * its tabs, while CrewInfoPage calls Initialize and then InitFollowerMembers. The language name
 * comes last, because it is awaited.
 */
using Modules.Crew;
using Navigation.Core;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.Crews;

/// <summary>The card of a crew, the user's own or another.</summary>
public sealed class AboutTabContent : CrewTabContent
{
    [Expected] private ThumbnailLoader _background = null!;
    [Expected] private Label _crewName = null!;
    [Expected] private Label _description = null!;
    [Expected] private Label _membersCounter = null!;
    [Expected] private Label _trophyScore = null!;
    [Expected] private Label _languageName = null!;
    [Expected] private Label _languageEmoji = null!;
    [Expected] private LanguageResources _languageResources = null!;
    [Expected] private ViewSpawner _members = null!;
    [Expected] private FollowerMembersView _followerMembersView = null!;

    [Inject] private CrewService _crewService = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    public override bool FollowsUpdates => true;

    public void ViewAllMembers() =>
        _popupManager.ShowPopup(new ViewAllCrewMembersPopupConfiguration(ContextData!.Id, ContextData.CountBlocked()), onTop: true);

    public void InitFollowerMembers(CrewShortInfo info)
    {
        var model = FollowerMembersModel.Of(info);
        // With a total of 0 the view is hidden and not initialized, so whatever it held before
        // stays out of sight.
        _followerMembersView.SceneObject.SetActive(model.TotalMembersCount > 0);
        if (model.TotalMembersCount > 0) _followerMembersView.Initialize(model);
    }

    protected override async void OnInitialized()
    {
        var crew = ContextData!;
        _background.Initialize(crew);
        _crewName.Text = crew.Name;
        _description.ShowIfAny(crew.Description);
        _membersCounter.Text = $"{crew.MembersCount}/{crew.TotalMembersCount}";
        _trophyScore.Text = $"{crew.Competition?.TrophyScore ?? 0}";
        // Blocked members come first, as rows without a group or a tap action: 2 blocked and 3
        // known members give 5 rows. Null Members count as none.
        _members.ShowMembers(
        [
            .. Enumerable.Repeat(new CrewMemberRowModel(null, _texts.BlockedUsersTitle), crew.CountBlocked()),
            .. (crew.Members ?? []).Select(RowOf),
        ]);
        _languageEmoji.Text = _languageResources.FindEmoji(crew.LanguageId);
        _languageEmoji.SceneObject.SetActive(_languageEmoji.Text != "");
        // Emptied before the await, or the language of the previous crew would stand here until
        // the answer comes.
        _languageName.Text = "";
        var language = await _crewService.GetLanguageName(crew.LanguageId);
        // The card may have been given another crew during the await, and a late answer must not
        // overwrite that one's language.
        if (IsShowing(crew)) _languageName.Text = language ?? _texts.NotSet;
    }

    private CrewMemberRowModel RowOf(CrewMember member) =>
        new(member.Group, _texts.GetRankLocalized(member.RoleId), () => _pageManager.OpenProfile(member)) { IsOnline = member.IsOnline };
}
