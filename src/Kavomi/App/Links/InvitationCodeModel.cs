using Common.Backend;
using Ravura.Models.ClientServer.Invitation;
using Ravura.Results;

namespace Modules.DeepLinking;

/// <summary>How the signed-in user invites others, and who came. It is read with each login.</summary>
public sealed class InvitationCodeModel(IInvitationRavura ravura, IInvitationLinkHandler invitationLinkHandler) : IUserDataOwner
{
    /// <summary>The code has come for the first time since the login.</summary>
    public event Action? CodeFound;

    /// <summary>Null until it has been read.</summary>
    public InvitationCode? InvitationCode { get; private set; }

    /// <summary>Null when there is no link yet.</summary>
    public string? ShareLink { get; private set; }

    private ServerMirror<Result<InvitationCode>> Mirror =>
        field ??= new ServerMirror<Result<InvitationCode>>(ravura.GetInvitationCode, Take);

    public async Task InitializeAsync()
    {
        await GetShareLinkAsync();
        await GetInvitationCodeAsync();
    }

    public async Task GetShareLinkAsync() => ShareLink = await invitationLinkHandler.GenerateLink(isStarCreator: false) ?? ShareLink;

    public async Task GetInvitationCodeAsync()
    {
        var result = await Mirror.Refresh();
        if (result.IsError) Log.Error($"[{nameof(InvitationCodeModel)}] Failed to get invitation code # {result.ErrorMessage}");
    }

    /// <summary>The reward for this user has been claimed.</summary>
    public void ForgetInvitee(long groupId) => InvitationCode?.InviteGroups?.RemoveAll(group => group.Id == groupId);

    void IUserDataOwner.ClearUserData() => (InvitationCode, ShareLink) = (null, null);

    private void Take(Result<InvitationCode> answer)
    {
        var isFirst = InvitationCode is null;
        InvitationCode = answer.Model;
        if (isFirst) CodeFound?.Invoke();
    }
}
