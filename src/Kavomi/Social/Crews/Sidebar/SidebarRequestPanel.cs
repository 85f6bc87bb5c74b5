/*
 * Lists who asks to join a crew and passes the admin's answers to CrewService. Load runs whenever
 * the panel is given a crew and on a retry; it reads the requests, then the blocked profiles, and
 * spawns one item for each request still open. LatestAttempt ties each load to a token, so that an
 * outdated one shows nothing.
 */
using Extensions;
using Modules.Crew;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.Crews.Sidebar;

public sealed record SidebarRequestListItemModel(CrewMemberRequest Request, bool Blocked);

public sealed class SidebarRequestListItem : BaseContextDataView<SidebarRequestListItemModel>
{
    [Expected] private CrewMemberRow _requester = null!;

    [Inject] private CrewService _crewService = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    private CrewMemberRequest Request => ContextData!.Request;

    public async void Accept()
    {
        // Hidden before the await, so that a second tap can't send another answer while the first
        // is on its way.
        SceneObject.SetActive(false);
        await _crewService.AcceptRequest(Request.Group.Id, Request.Group.Nickname, Request.Id);
    }

    public async void Reject()
    {
        SceneObject.SetActive(false);
        await _crewService.RejectRequest(Request.Group.Id, Request.Group.Nickname, Request.Id, showSnackbar: true);
    }

    protected override void OnInitialized() =>
        _requester.Initialize(new CrewMemberRowModel(Request.Group, ContextData!.Blocked ? _texts.BlockedUsersTitle : ""));
}

/// <summary>Who asks to join. Each answer refreshes the crew, and with it this list.</summary>
public sealed class SidebarRequestPanel : CrewTabContent
{
    [Expected] private ViewSpawner _list = null!;
    [Expected] private ContentStates _states = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private CrewService _crewService = null!;

    private readonly LatestAttempt _loading = new();

    protected override void OnCreated() => _states.RetryRequested += Load;

    /// <summary>
    /// Set here and not in Load, so that a reload while the panel is open leaves the rows in view.
    /// </summary>
    protected override void OnEnabled() => _states.Show(ContentState.Loading);

    /// <summary>What is shown stays until there is something newer.</summary>
    protected override void OnInitialized() => Load();

    protected override void OnDisabled() => _loading.Cancel();

    private async void Load()
    {
        // The token isn't passed to the requests: they run to their end, and only their result is
        // dropped below.
        var token = _loading.Begin();
        var result = await _ravura.GetJoinRequests(ContextData!.Id);
        var blocked = await _ravura.GetBlockedProfiles();
        if (result.IsError) Log.Error("Failed to load the join requests: " + result.ErrorMessage);
        if (token.IsCancellationRequested) return;

        // The server may still list a request whose answer is under way. A failed read counts as
        // an empty list here.
        var requests = (result.Models ?? []).Where(request => !_crewService.IsAnswered(request.Group.Id)).ToArray();
        // Failure is tested first, since it also leaves no requests and would pass for an empty
        // list.
        _states.Show(!result.IsSuccess ? ContentState.Failed : requests.Length == 0 ? ContentState.Empty : ContentState.Content);
        // Should the blocked profiles be missing, the requests are still listed, only without the
        // mark.
        _list.Spawn<SidebarRequestListItemModel, SidebarRequestListItem>(requests.Select(request =>
            new SidebarRequestListItemModel(request, blocked.Profiles?.Any(profile => profile.MainGroupId == request.Group.Id) == true)));
    }
}
