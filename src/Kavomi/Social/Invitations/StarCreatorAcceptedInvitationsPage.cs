/*
 * Lists the profiles of those who accepted a star creator's invitation. The page args carry the
 * invitations, and OnDisplayStart wraps them in an AcceptedInvitationsListModel for the search
 * list. The model keeps the ids still to be loaded in a queue, asks for one profile at a time and
 * announces each through NewPageAppended. A run ends with LastPageLoaded, or with LoadingFailed
 * after a lost request.
 */
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Invitation;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;

namespace UIManaging.Pages.DiscoverPeoplePage;

public sealed class StarCreatorAcceptedInvitationsPageArgs(InviteGroup[] invitations) : PageArgs
{
    public override PageId TargetPage => PageId.StarCreatorAcceptedInvitations;

    public InviteGroup[] Invitations => invitations;
}

/// <summary>Lists who has accepted the invitation of a star creator.</summary>
public sealed class StarCreatorAcceptedInvitationsPage : AnimatedGenericPage<StarCreatorAcceptedInvitationsPageArgs>
{
    [Expected] private SearchListView _acceptedInvitationsList = null!;

    [Inject] private ISocialRavura _ravura = null!;

    public override PageId Id => PageId.StarCreatorAcceptedInvitations;

    protected override void OnDisplayStart(StarCreatorAcceptedInvitationsPageArgs args)
    {
        base.OnDisplayStart(args);
        _acceptedInvitationsList.Initialize(new AcceptedInvitationsListModel(_ravura, args.Invitations));
    }
}

/// <summary>Those who have come, one after the other. Whoever has left again is left out.</summary>
internal sealed class AcceptedInvitationsListModel(ISocialRavura ravura, InviteGroup[] invitations) : IPagedItems<Profile>
{
    private readonly Queue<long> _missing = new(invitations.Select(invitation => invitation.Id));
    private readonly List<Profile> _profiles = [];

    public event Action? NewPageAppended;

    public event Action? LastPageLoaded;

    public event Action? LoadingFailed;

    public IReadOnlyList<Profile> Items => _profiles;

    public bool AwaitingData { get; private set; }

    /// <summary>
    /// The queue knows what is left, so the first page needs no start of its own.
    /// </summary>
    public void DownloadFirstPage() => DownloadNextPage();

    /// <summary>
    /// One call works through the whole queue, not a fixed number of items; calls made during a run
    /// return at once.
    /// </summary>
    public async void DownloadNextPage()
    {
        if (AwaitingData) return;

        AwaitingData = true;
        var isLost = false;
        while (!isLost && _missing.TryDequeue(out var id))
        {
            var result = await ravura.GetProfile(id);
            if (result.IsError) Log.Error($"[{nameof(AcceptedInvitationsListModel)}] Failed to load profile # {result.ErrorMessage}");
            // A lost request ends the run. With ids 1, 2, 3 and 2 lost, 1 is listed and the queue
            // holds 3, 2; the next call goes on from there.
            isLost = result.IsLost;
            if (isLost) _missing.Enqueue(id); // behind the others, which it must not hold up
            // An id that failed in another way isn't queued again, so that person stays out of the
            // list.
            if (!result.IsSuccess) continue;

            _profiles.Add(result.Profile);
            NewPageAppended?.Invoke();
        }

        // Reset before the events, so that a handler can start the next run directly.
        AwaitingData = false;
        if (isLost) LoadingFailed?.Invoke();
        else LastPageLoaded?.Invoke();
    }
}
