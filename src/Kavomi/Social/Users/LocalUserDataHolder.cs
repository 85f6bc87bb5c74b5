using Common.Backend;
using Engine.Device;
using Extensions;
using Modules.Amplitude;
using Ravura.Authorization.Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Results;
using Ravura.Services.UserProfile;

namespace UIManaging.Pages.Common.UsersManagement;

/// <summary>What the program knows of the signed-in user. It is filled with each login; nothing of it is kept on disk.</summary>
public sealed class LocalUserDataHolder : IUserDataOwner
{
    private const int AGE_GATE = 13;
    private const int FORBIDDEN = 403;

    private readonly IRavura _ravura;
    private readonly AmplitudeManager _amplitudeManager;
    private readonly ServerMirror<ProfileResult<MyProfile>> _info;
    private readonly ServerMirror<ProfileResult<Profile>> _profile;
    private readonly ServerMirror<Result<UserBalance>> _balance;
    private readonly ServerMirror<Result<PurchasedAssetsData>> _purchases;

    /// <summary>What the start reads right after the login, until somebody asks for it.</summary>
    private UserProfileFetcher? _readAtStart;
    private Task _infoFromStart = Task.CompletedTask;

    public LocalUserDataHolder(IRavura ravura, AmplitudeManager amplitudeManager, UserProfileFetcher userProfileFetcher)
    {
        _ravura = ravura;
        _amplitudeManager = amplitudeManager;
        _readAtStart = userProfileFetcher;
        _info = new ServerMirror<ProfileResult<MyProfile>>(ravura.GetCurrentUserInfo, answer => TakeUserInfo(answer.Profile));
        _profile = new ServerMirror<ProfileResult<Profile>>(ravura.GetMyProfile, answer => UserProfile = answer.Profile);
        _balance = new ServerMirror<Result<UserBalance>>(ravura.GetUserBalance, TakeBalance);
        _purchases = new ServerMirror<Result<PurchasedAssetsData>>(ravura.GetPurchasedAssetsInfo, answer => PurchasedAssets = answer.Model);
        _info.CaughtUp += OnInfoCaughtUp;
        _balance.CaughtUp += () => UserBalanceUpdated?.Invoke();
        _purchases.CaughtUp += () => UserBalanceUpdated?.Invoke();
        if (userProfileFetcher.UserInfo is { } known) TakeInfoFromStart(known);
        else userProfileFetcher.UserInfoFetched += TakeInfoFromStart;

        UserProfile = userProfileFetcher.Profile;
        userProfileFetcher.UserProfileFetched += profile => UserProfile ??= profile;
    }

    public event Action? UserBalanceUpdated;

    public event Action? MainCharacterChanged;

    public DateTime BirthDate { get; set; }

    public DateTime RegistrationDate { get; private set; }

    public bool? DataCollection { get; private set; } = true;

    /// <summary>The user may be counted as having come from an advertisement.</summary>
    public bool AdvertisingTrackingEnabled { get; private set; }

    public bool IsModerator => IsEmployee;

    public bool IsEmployee { get; private set; }

    /// <summary>The user as others see them; null until the first login.</summary>
    public Profile? UserProfile { get; private set; }

    public string NickName => UserProfile?.NickName ?? "";

    /// <summary>The id by which every list, chat and video names the user.</summary>
    public long GroupId => UserProfile?.MainGroupId ?? 0;

    public UserBalance UserBalance { get; private set; } = new();

    /// <summary>False while the balance only stands at zero because the server has not told it yet.</summary>
    public bool IsBalanceKnown { get; private set; }

    public UserCard? LevelingProgress { get; private set; }

    public PurchasedAssetsData PurchasedAssets { get; private set; } = new();

    public bool HasPremiumPass => LevelingProgress?.IsPremium ?? false;

    /// <summary>What the user may do already; null until the server has told.</summary>
    public FeatureSettings? FeatureSettings { get; private set; }

    public bool IsStarCreator { get; private set; }

    public bool IsStarCreatorCandidate { get; private set; }

    public string Bio { get; private set; } = "";

    public Dictionary<string, string> BioLinks { get; private set; } = [];

    public string? DetectedLocationCountry { get; set; }

    public bool MusicEnabled { get; set; }

    public bool IsOnboardingCompleted { get; set; }

    /// <summary>The welcome gift.</summary>
    public InitialAccountBalanceInfo? InitialAccountBalance { get; set; }

    /// <summary>Registered in this run.</summary>
    public bool IsNewUser { get; set; }

    public bool IsLoadingProfile { get; private set; }

    /// <summary>The user has chosen a way to log in, so the account can be found again.</summary>
    public bool HasSetupCredentials { get; private set; }

    public bool IsUnderAge => GetUserFullYears() < AGE_GATE;

    public int CurrentLevel => LevelingProgress?.Xp?.CurrentLevel?.Level ?? 0;

    public long[] ClaimedRewards => [.. LevelingProgress?.RewardClaimed ?? []];

    public DateTime? UsernameUpdateAvailableOn { get; set; }

    /// <summary>Names a stored value that is this user's alone, such as what he has closed: the next one on the device still sees it.</summary>
    public string KeyOf(string name) => $"{name}.{GroupId}";

    public int GetUserFullYears() => UserAge.Between(BirthDate, Time.UtcNow).Years;

    /// <summary>The profile of a former user never stays: without an answer there is none.</summary>
    /// <returns>Whether it is what the server holds now.</returns>
    public async Task<bool> DownloadProfile(bool refreshUserInfo)
    {
        IsLoadingProfile = true;
        try
        {
            if (await IsReadByStart()) return true;

            var userInfo = refreshUserInfo ? RefreshUserInfoInternal() : Task.CompletedTask;
            var result = await _profile.Read();
            if (result.IsError)
            {
                Log.Error($"Failed to download the profile. Reason: {result.ErrorMessage}");
                if (UserProfile?.MainGroupId != _ravura.Profile?.GroupId) UserProfile = null;
            }

            await userInfo;
            return result.IsSuccess;
        }
        finally
        {
            IsLoadingProfile = false;
        }
    }

    public async Task UpdateBalance(CancellationToken token = default, bool silently = false)
    {
        var result = await _balance.Refresh(token);
        if (result.IsError) Log.Error("Failed to download user balance. Reason: " + result.ErrorMessage);
        if (!result.IsSuccess) return;

        if (!silently) UserBalanceUpdated?.Invoke();
        _amplitudeManager.SendUserCurrencyProperties(UserBalance);
    }

    public async Task UpdatePurchasedAssetsInfo(CancellationToken token = default)
    {
        var result = await _purchases.Refresh(token);
        if (result.IsError) Log.Error("Failed to download purchased assets. Reason: " + result.ErrorMessage);
    }

    public async Task<UpdateUsernameResult> UpdateUserName(string username)
    {
        var result = await _ravura.UpdateUsername(username);
        if (result is { Ok: false, ErrorCode: null, IsRequestCanceled: false })
        {
            // Without an answer the name may have changed all the same.
            await DownloadProfile(refreshUserInfo: true);
            result.Ok = NickName == username;
            return result;
        }

        if (!result.Ok) return result;

        UsernameUpdateAvailableOn = result.UsernameUpdateAvailableOn;
        Change(profile => profile.NickName = username);
        return result;
    }

    public async Task<bool> RefreshUserInfoAsync()
    {
        var isRefreshed = await RefreshUserInfoInternal();
        if (isRefreshed) UserBalanceUpdated?.Invoke();
        return isRefreshed;
    }

    public async void RefreshUserInfo() => await RefreshUserInfoAsync();

    /// <summary>When only the answer to a claim got lost, the user's progress tells that the server has paid.</summary>
    public async Task<bool> IsPaid(Result claim, Func<UserCard, bool> isClaimed) =>
        claim.IsSuccess
        || claim.IsLost && await RefreshUserInfoAsync() && !claim.HasLoginEnded && LevelingProgress is { } progress && isClaimed(progress);

    public async Task<Result> SetProfileBio(string bio)
    {
        var result = await _ravura.UpdateUserBio(bio);
        if (result.IsSuccess) Bio = bio;
        return result;
    }

    public async Task<Result> SetProfileBioLinks(Dictionary<string, string> links)
    {
        var result = await _ravura.UpdateUserBioLinks(links);
        if (result.IsSuccess) BioLinks = links;
        return result;
    }

    public async Task<Result> SetAccessForCharacter(CharacterAccess access)
    {
        var result = await _ravura.UpdateCharacterAccess(access);
        if (result.IsError) Log.Error($"Failed to update Access to value \"{access}\". Reason: {result.ErrorMessage}");
        if (result.IsSuccess) Change(profile => profile.CharacterAccess = access);
        else if (result.IsLost) await DownloadProfile(refreshUserInfo: false); // it may be set all the same
        return result;
    }

    public async void SetUserGenderId(long id) => await _ravura.UpdateUserGender(id);

    /// <summary>Nobody has to wait until the server takes note.</summary>
    public async void CompleteOnboarding()
    {
        IsOnboardingCompleted = true;
        var result = await Persistently.Ask(_ravura.CompleteOnboarding);
        if (result.IsError) Log.Error("Failed to mark onboarding as completed, reason: " + result.ErrorMessage);
    }

    /// <summary>Tells the server the country of this device.</summary>
    public async void UpdateCountryInfo()
    {
        var countries = await _ravura.GetCountriesListAsync();
        if (countries.IsError) Log.Error("Failed to download Country. Reason: " + countries.ErrorMessage);

        var code = DeviceInfo.Current.CountryCode;
        var country = countries.Models?.FirstOrDefault(known => code.Equals(known.Iso2Code, StringComparison.OrdinalIgnoreCase));
        if (country is not null && await _ravura.UpdateUserCountry(country.Id) is { IsError: true } result)
            Log.Error("Failed to update user's country. Reason: " + result.ErrorMessage);
    }

    /// <summary>Only here; the server hears of it from <see cref="UsersManager"/>.</summary>
    public void SetMainCharacter(CharacterInfo character)
    {
        Change(profile => profile.MainCharacter = character);
        MainCharacterChanged?.Invoke();
    }

    /// <summary>The user has just founded this crew, or left the one before.</summary>
    public void SetCrew(CrewProfile? crew) => Change(profile => profile.CrewProfile = crew);

    /// <summary>A profile that was read before the server had heard of the choice names the former one.</summary>
    public void OnMainCharacterStored(long characterId)
    {
        _profile.Outdate();
        if (UserProfile?.MainCharacter is { } shown && shown.Id != characterId) _ = _profile.Refresh();
    }

    /// <summary>Adds what was just bought, before the server's balance is read again.</summary>
    public void AddSoftCurrency(int amount)
    {
        UserBalance.SoftCurrencyAmount += amount;
        UserBalanceUpdated?.Invoke();
    }

    public void AddHardCurrency(int amount)
    {
        UserBalance.HardCurrencyAmount += amount;
        UserBalanceUpdated?.Invoke();
    }

    void IUserDataOwner.ClearUserData()
    {
        Take(new MyProfile());
        (UserProfile, FeatureSettings, PurchasedAssets) = (null, null, new PurchasedAssetsData());
        (BirthDate, IsNewUser, IsOnboardingCompleted, _readAtStart) = (default, false, false, null);
    }

    /// <summary>A profile that was asked for before doesn't know of it, and is read again.</summary>
    private void Change(Action<Profile> change)
    {
        _profile.Outdate();
        if (UserProfile is not null) change(UserProfile);
    }

    /// <summary>The same requests once more would only hold up the first page.</summary>
    private async Task<bool> IsReadByStart()
    {
        if (_readAtStart is not { } start) return false;

        _readAtStart = null;
        await start.Fetching;
        await _infoFromStart;
        return start.IsUserInfoFetched && start.IsUserProfileFetched && GroupId == _ravura.Profile?.GroupId;
    }

    private async Task<bool> RefreshUserInfoInternal()
    {
        var result = await _info.Refresh();
        if (result.HttpStatusCode == FORBIDDEN) return true;
        if (result.IsError)
            Log.Error($"Failed to download User with MainGroupId={_ravura.Profile?.GroupId}. Reason: {result.ErrorMessage}");
        if (result.IsSuccess) await UpdatePurchasedAssetsInfo();
        return result.IsSuccess;
    }

    private void TakeInfoFromStart(MyProfile userInfo)
    {
        TakeUserInfo(userInfo);
        _infoFromStart = UpdatePurchasedAssetsInfo();
    }

    private async void OnInfoCaughtUp()
    {
        await UpdatePurchasedAssetsInfo();
        UserBalanceUpdated?.Invoke();
    }

    private void TakeUserInfo(MyProfile userInfo)
    {
        if (_balance.AsOf > _info.AsOf) userInfo.UserBalance = UserBalance;
        Take(userInfo);
        _amplitudeManager.SendUserCurrentLevelProperty(CurrentLevel);
    }

    private void TakeBalance(Result<UserBalance> answer)
    {
        if (_balance.AsOf > _info.AsOf) (UserBalance, IsBalanceKnown) = (answer.Model, true);
    }

    /// <summary>A new user has told his birth date, and completed the onboarding, before the server knows it.</summary>
    private void Take(MyProfile userInfo)
    {
        BirthDate = userInfo.BirthDate ?? BirthDate;
        DataCollection = userInfo.DataCollectionEnabled ?? true;
        AdvertisingTrackingEnabled = userInfo.AdvertisingTrackingEnabled;
        IsEmployee = userInfo.IsEmployee;
        IsStarCreator = userInfo.IsStarCreator;
        IsStarCreatorCandidate = userInfo.IsStarCreatorCandidate;
        (UserBalance, IsBalanceKnown) = (userInfo.UserBalance ?? new UserBalance(), userInfo.UserBalance is not null);
        LevelingProgress = userInfo.LevelingProgress;
        RegistrationDate = userInfo.RegistrationDate;
        Bio = userInfo.Bio ?? "";
        BioLinks = userInfo.BioLinks ?? [];
        DetectedLocationCountry = userInfo.DetectedLocationCountry;
        MusicEnabled = userInfo.MusicEnabled;
        IsOnboardingCompleted |= userInfo.IsOnboardingCompleted;
        InitialAccountBalance = userInfo.InitialAccountBalance;
        UsernameUpdateAvailableOn = userInfo.UsernameUpdateAvailableOn;
        HasSetupCredentials = userInfo.HasUpdatedCredentials;
        FeatureSettings = userInfo.FeatureSettings ?? new FeatureSettings { AllowCreatingNewLevel = true };
    }
}
