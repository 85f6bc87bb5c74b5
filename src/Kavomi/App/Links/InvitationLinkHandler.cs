using Engine.Files;
using Modules.AppsFlyerManaging;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace Modules.DeepLinking;

/// <summary>The invitation that a link has brought.</summary>
public sealed class InvitationLinkInfo(Guid invitationGuid)
{
    public Guid InvitationGuid => invitationGuid;
}

public interface IInvitationLinkHandler
{
    /// <summary>Null when nobody has invited the user, when his reward is settled, or when he has put it off.</summary>
    InvitationLinkInfo? InvitationLinkInfo { get; }

    void Initialize(InvitationLinkInfo info);

    void Clear();

    /// <summary>The reward is offered again after the program's next start, or the next login.</summary>
    void Postpone();

    /// <summary>
    /// The link by which the signed-in user invites others, or null when there is none. After some seconds of waiting the user is told
    /// so, but the link is still answered when it comes.
    /// </summary>
    Task<string?> GenerateLink(bool isStarCreator);
}

/// <summary>
/// Makes the user's own invitation, and keeps a received one from its link until the new user has had his reward, which may be in a
/// later run of the program or at a later login.
/// </summary>
public sealed class InvitationLinkHandler(
    LocalUserDataHolder userData, IRavura ravura, IAttributionClient attribution, SnackBarHelper snackBarHelper,
    InvitationLocalization localization)
    : IInvitationLinkHandler, IUserDataOwner, IUserDataKeeper
{
    public const string GUID_KEY = "deep_link_sub1";
    public const string STAR_CREATOR_KEY = "deep_link_sub2";

    /// <summary>Earlier versions kept an invitation for whoever was signed in, and only until the logout.</summary>
    private const string UNNAMED_KEY = "ReceivedInvitation";

    public static readonly TimeSpan GENERATE_LINK_TIMEOUT = TimeSpan.FromSeconds(5);

    private bool _isPostponed;

    public InvitationLinkInfo? InvitationLinkInfo =>
        !_isPostponed && Guid.TryParse(Received, out var invitation) ? new InvitationLinkInfo(invitation) : null;

    private string ReceivedKey => $"{UNNAMED_KEY}{ravura.Profile?.Id}";

    private string Received => Preferences.Current.GetString(ReceivedKey, fallback: Preferences.Current.GetString(UNNAMED_KEY));

    public void Initialize(InvitationLinkInfo info)
    {
        if (userData.IsNewUser)
        {
            Preferences.Current.Set(ReceivedKey, info.InvitationGuid.ToString());
            return;
        }

        Log.Info($"[{nameof(InvitationLinkHandler)}] User was created previously - initialization skipped");
        snackBarHelper.ShowInformationSnackBar(localization.OnlyForNewUsers);
    }

    public void Clear()
    {
        _isPostponed = false;
        Preferences.Current.Delete(ReceivedKey);
        Preferences.Current.Delete(UNNAMED_KEY);
    }

    public void Postpone() => _isPostponed = true;

    public async Task<string?> GenerateLink(bool isStarCreator)
    {
        var generation = FindOrMakeLink(isStarCreator);
        var isInTime = await Task.WhenAny(generation, Task.Delay(GENERATE_LINK_TIMEOUT)) == generation;
        if (!isInTime || (await generation).IsError) snackBarHelper.ShowFailSnackBar(Terms.Current.Get("INVITATION_LINK_TIMED_OUT"));
        var link = await generation;
        return link.IsSuccess ? link.Model : null;
    }

    void IUserDataOwner.ClearUserData()
    {
        _isPostponed = false;
        Preferences.Current.Delete(UNNAMED_KEY);
    }

    void IUserDataKeeper.DeleteUserData() => Clear();

    private async Task<Result<string>> FindOrMakeLink(bool isStarCreator)
    {
        var result = await ravura.GetInvitationCode();
        if (result.IsRequestCanceled) return Result<string>.Cancelled();
        if (!result.IsSuccess) return Result<string>.Error(result.ErrorMessage);
        if (!string.IsNullOrEmpty(result.Model.Code)) return Result<string>.Success(InvitationLinks.Make(result.Model.Code));

        var link = await attribution.GenerateInviteLink(new Dictionary<string, string>
        {
            ["deep_link_value"] = "friend_invite",
            ["ttl"] = "ttl=365d",
            [GUID_KEY] = result.Model.InvitationGuid.ToString(),
            [STAR_CREATOR_KEY] = isStarCreator.ToString(),
        });
        return await HandleGeneratedInviteLink(link) ? Result<string>.Success(link) : Result<string>.Error("The link could not be stored");
    }

    /// <summary>From now on the server knows the user by the code of this link.</summary>
    private async Task<bool> HandleGeneratedInviteLink(string link)
    {
        var code = link[(link.LastIndexOf('/') + 1)..];
        var result = await ravura.SaveInvitationCode(code);
        if (result.IsError) Log.Error($"{code}\n{result.ErrorMessage}");
        return result.IsSuccess;
    }
}
