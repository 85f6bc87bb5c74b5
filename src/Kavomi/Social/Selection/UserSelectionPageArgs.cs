/*
 * Carries to the selection page whom to offer, who is chosen beforehand and what to do when the
 * user saves or goes back.
 */
using Ravura.Models.ClientServer;
using UIManaging.Common.SearchPanel;

namespace Navigation.Args;

public sealed class UserSelectionPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.UserSelectionPage;

    public override bool ReturnsToOpener => true;

    public UsersFilter Filter { get; set; }

    /// <summary>Null for the signed-in user.</summary>
    public long? TargetProfileId { get; set; }

    public ICollection<GroupShortInfo>? SelectedProfiles { get; set; }

    /// <summary>Chosen, and they stay so.</summary>
    public ICollection<GroupShortInfo>? LockedProfiles { get; set; }

    /// <summary>
    /// Without it GoBack does nothing, since the page only calls this.
    /// </summary>
    public Action? OnBackButton { get; set; }

    public Action<ICollection<GroupShortInfo>>? OnSaveButton { get; set; }
}
