using UIManaging.Pages.Common.UsersManagement;

namespace Modules.DeepLinking;

/// <summary>The invitation that a link has brought.</summary>
public sealed class InvitationLinkInfo(string guid)
{
    public Guid InvitationGuid { get; } = Guid.Parse(guid);
}

public interface IInvitationLinkHandler
{
    /// <summary>Null when nobody has invited the user, or when his reward is settled.</summary>
    InvitationLinkInfo? InvitationLinkInfo { get; }

    void Initialize(InvitationLinkInfo info);

    void Clear();
}

/// <summary>Keeps an invitation from the moment its link was opened until the new user has had his reward.</summary>
public sealed class InvitationLinkHandler(LocalUserDataHolder userData) : IInvitationLinkHandler
{
    public InvitationLinkInfo? InvitationLinkInfo { get; private set; }

    public void Initialize(InvitationLinkInfo info)
    {
        if (userData.IsNewUser) InvitationLinkInfo = info;
        else Log.Info($"[{nameof(InvitationLinkHandler)}] User was created previously - initialization skipped");
    }

    public void Clear() => InvitationLinkInfo = null;
}
