using Common.Backend;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Crews;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Crews.Sidebar;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace Modules.Crew;

/// <summary>Holds the crew of the signed-in user. There is no timer: it is as fresh as the last refresh.</summary>
public sealed partial class CrewService(
    IRavura ravura, LocalUserDataHolder localUser, SnackBarHelper snackBars, PopupManager popups, PopupManagerHelper dialogs,
    CrewPageLocalization texts) : IStartupPrefetch, IUserDataOwner
{
    public const string CREW_BALL_KEY = "CrewBallBackground";

    private const string TH_BACKGROUND_KEY = "TrophyHuntBackground";
    private const string TH_REWARD_BACKGROUND_KEY = "TrophyHuntRewardsBackground";
    private const string CREW_BANNER_KEY = "CrewBannerBackground";
    private const int PROFILE_POLL_MS = 25;

    private LanguageInfo[]? _languages;
    private Task _languagesForNames = Task.CompletedTask;

    /// <summary>The server may have done it before it answers. Nobody has removed the user then.</summary>
    private bool _isLeaving;

    public event Action? SidebarActivated;
    public event Action? SidebarDisabled;
    public event Action<CrewModel>? CrewModelUpdated;
    public event Action<IReadOnlyCollection<CrewMember>>? MembersListUpdated;
    public event Action<string?>? MotDUpdated;
    public event Action<long>? UserInvited;
    public event Action<long>? LanguageUpdated;

    /// <summary>Others have removed the user, or the crew is no more.</summary>
    public event Action? MembershipLost;

    /// <summary>Null while the user is in no crew.</summary>
    public CrewModel? Model { get; private set; }

    public CrewMember? LocalUserMemberData => FindMember(localUser.GroupId);

    public bool LocalUserIsAdmin => LocalUserHasRank(Role.Coordinator);

    public bool LocalUserIsLeader => LocalUserHasRank(Role.Leader);

    private long CrewId => Model?.Id ?? 0;

    private ServerMirror<Result<CrewModel>> Mirror => field ??= new ServerMirror<Result<CrewModel>>(ReadCrew, Show);

    /// <summary>This rank or a higher one.</summary>
    public bool LocalUserHasRank(Role role) => LocalUserMemberData?.RoleId <= (long)role;

    public async Task RefreshCrewDataAsync(CancellationToken token = default)
    {
        if (localUser.UserProfile is null) await WaitForProfile();
        if (localUser.UserProfile?.CrewProfile is not { } crew)
        {
            Model = null;
            return;
        }

        if (Model?.Id != crew.Id) Model = null; // should no answer come, the crew before must not stand in for this one
        LogError(await Mirror.Refresh(token));
    }

    public async void RefreshCrewData() => await RefreshCrewDataAsync();

    public void OpenCrewSidebar() => ShowSideBar(showRequests: false);

    public void OpenJoinRequests() => ShowSideBar(showRequests: true);

    public void EnableChatInput(bool isEnabled) => (isEnabled ? SidebarDisabled : SidebarActivated)?.Invoke();

    public async Task<LanguageInfo[]?> GetCrewLanguages(CancellationToken token = default)
    {
        if (_languages is null) await ReadLanguages(token);
        return _languages;
    }

    /// <summary>Null for a crew without one. While the line is down it waits, since "none" would be wrong.</summary>
    public async Task<string?> GetLanguageName(long? languageId)
    {
        if (languageId is null) return null;

        if (_languages is null && _languagesForNames.IsCompleted)
            _languagesForNames = Persistently.Ask(() => ReadLanguages());
        await _languagesForNames;
        return _languages?.FirstOrDefault(language => language.Id == languageId)?.Name;
    }

    public void PrefetchBackgrounds()
    {
        foreach (var key in new[] { TH_BACKGROUND_KEY, TH_REWARD_BACKGROUND_KEY, CREW_BANNER_KEY, CREW_BALL_KEY }) FetchImage(key);
    }

    public Texture? GetTrophyHuntBackground() => GetImage(TH_BACKGROUND_KEY);

    public Texture? GetTrophyHuntRewardsBackground() => GetImage(TH_REWARD_BACKGROUND_KEY);

    public Texture? GetCrewBall() => GetImage(CREW_BALL_KEY);

    public Texture? GetCrewBanner() => GetImage(CREW_BANNER_KEY);

    /// <summary>The next user doesn't wait for what the former one has asked for.</summary>
    public void ClearUserData()
    {
        (Model, _languagesForNames, _isLeaving, _isHandingOver) = (null, Task.CompletedTask, false, false);
        _answered.Clear();
    }

    void IStartupPrefetch.OnLoadingStarted() => RefreshCrewData();

    void IStartupPrefetch.OnCriticalDataLoaded() => PrefetchBackgrounds();

    private static void LogError(Result result)
    {
        if (result.IsError) Log.Error(result.ErrorMessage ?? "A crew request failed.");
    }

    private async Task<ArrayResult<LanguageInfo>> ReadLanguages(CancellationToken token = default)
    {
        var result = await ravura.GetAvailableLanguages(token);
        LogError(result);
        if (result.IsSuccess) _languages = result.Models;
        return result;
    }

    /// <summary>Cancelled when the user is in no crew, or leaves it while the answer is on its way.</summary>
    private async Task<Result<CrewModel>> ReadCrew(CancellationToken token)
    {
        if (localUser.UserProfile?.CrewProfile?.Id is not { } crewId) return Result<CrewModel>.Cancelled();

        var result = await ravura.GetCrew(crewId, token);
        var hasLeft = _isLeaving || localUser.UserProfile?.CrewProfile?.Id != crewId || await HasLostCrew(crewId, result);
        return hasLeft ? Result<CrewModel>.Cancelled() : result;
    }

    /// <summary>A view that can't show it doesn't end the change after which the crew was read.</summary>
    private void Show(Result<CrewModel> result)
    {
        var model = Model = result.Model;
        model.Members ??= [];
        Guarded.RunAll(CrewModelUpdated, model);
        Guarded.RunAll(MembersListUpdated, model.Members);
        Guarded.RunAll(MotDUpdated, model.MessageOfDay);
    }

    private CrewMember? FindMember(long groupId) => Model?.Members?.Find(member => member.Group.Id == groupId);

    /// <summary>A crew that is gone, or lists the user no more, is only believed when the user's profile says the same.</summary>
    private async Task<bool> HasLostCrew(long crewId, Result<CrewModel> answer)
    {
        var isSuspicious = answer.IsSuccess
            ? answer.Model.Members?.Exists(member => member.Group.Id == localUser.GroupId) != true
            : answer.IsGone;
        if (!isSuspicious) return false;

        await localUser.DownloadProfile(refreshUserInfo: false);
        if (localUser.UserProfile is not { } profile || profile.CrewProfile?.Id == crewId) return false;

        Model = null;
        snackBars.ShowFailSnackBar(texts.MembershipLostMessage);
        MembershipLost?.Invoke();
        return true;
    }

    private async Task WaitForProfile()
    {
        if (!localUser.IsLoadingProfile) await localUser.DownloadProfile(refreshUserInfo: true);
        while (localUser.IsLoadingProfile) await Task.Delay(PROFILE_POLL_MS);
    }

    private void ShowSideBar(bool showRequests)
    {
        if (Model is null)
        {
            SidebarDisabled?.Invoke();
            return;
        }

        if (popups.IsPopupOpen(PopupType.CrewSidebar)) return;

        popups.ShowPopup(new CrewSidebarPopupConfiguration(Model, () => SidebarDisabled?.Invoke(), showRequests));
        SidebarActivated?.Invoke();
    }

    /// <summary>The pictures only decorate: every view does without them.</summary>
    private async void FetchImage(string key)
    {
        if (await ravura.FetchImageAsync(key) is { IsError: true } result) Log.Warning($"{key} was not fetched: {result.ErrorMessage}");
    }

    private Texture? GetImage(string key) => ravura.GetImageFromCache(key) is { IsSuccess: true } result ? result.Model : null;
}
