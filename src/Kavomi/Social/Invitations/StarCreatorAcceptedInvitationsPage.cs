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

    protected override async void OnDisplayStart(StarCreatorAcceptedInvitationsPageArgs args)
    {
        base.OnDisplayStart(args);
        var profiles = await LoadProfiles(args.Invitations);
        if (IsShowing(args)) _acceptedInvitationsList.Initialize(new BaseRecyclingScroller<Profile>(profiles));
    }

    /// <summary>Who can't be loaded is left out.</summary>
    private async Task<List<Profile>> LoadProfiles(InviteGroup[] invitations)
    {
        var profiles = new List<Profile>();
        foreach (var invitation in invitations)
        {
            var result = await _ravura.GetProfile(invitation.Id);
            if (result.IsSuccess) profiles.Add(result.Profile);
            else Log.Error($"[{nameof(StarCreatorAcceptedInvitationsPage)}] Failed to load profile # {result.ErrorMessage}");
        }

        return profiles;
    }
}
