/*
 * Reads the top list of one crew and shows it as rows, followed by one row for each blocked
 * member. Opening the popup and asking for a retry both run FetchScoreList, which moves the states
 * from Loading to Content or Failed. An answer that comes when the popup no longer shows the same
 * configuration is dropped.
 */
using Modules.Crew;
using Ravura.Services.Crews;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Crews;

/// <summary>All members by their trophies of this week.</summary>
public sealed class ViewAllCrewMembersPopup : BasePopup<ViewAllCrewMembersPopupConfiguration>
{
    [Expected] private ViewSpawner _list = null!;
    [Expected] private ContentStates _states = null!;

    [Inject] private ICrewsService _ravura = null!;
    [Inject] private CrewService _crewService = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _states.RetryRequested += FetchScoreList;
    }

    protected override void OnConfigure(ViewAllCrewMembersPopupConfiguration configuration) => FetchScoreList();

    private async void FetchScoreList()
    {
        var asked = Config!;
        // Emptied before the request, so that rows of an earlier reading do not outlast a failure.
        _list.ShowMembers([]);
        _states.Show(ContentState.Loading);
        var result = await _ravura.GetCrewMembersTopList(asked.CrewId);
        if (!IsShowing(asked)) return;

        _states.Show(result.IsSuccess ? ContentState.Content : ContentState.Failed);
        if (!result.IsSuccess) return;

        // Somebody has come or gone since the crew was read.
        if (_crewService.Model is { Members: { } known } crew && crew.Id == asked.CrewId && known.Count != result.Models.Length)
            _crewService.RefreshCrewData();
        // RankRow gets the index within the answer, so sorting or filtering before this would
        // change what it is given. With 12 models and 2 blocked members the list has 14 rows.
        _list.ShowMembers(
        [
            .. result.Models.Select((member, index) => TrophyHunt.TrophyHuntRules.RankRow(member, index, _localUser.GroupId)),
            .. Enumerable.Repeat(new CrewMemberRowModel(null, _texts.BlockedUsersTitle), asked.BlockedMembers),
        ]);
    }
}
