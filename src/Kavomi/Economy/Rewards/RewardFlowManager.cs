using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.SeasonPage;
using UIManaging.Pages.Tasks.RewardPopUp;

namespace UIManaging.Pages.Tasks.TaskRewardFlow;

public sealed class RewardFlowResult(int oldLevel, int newLevel)
{
    public int OldLevel => oldLevel;

    public int NewLevel => newLevel;

    public bool LeveledUp => oldLevel < newLevel;
}

/// <summary>Celebrates what its page has claimed: icons fly, the wallet counts up, the level bar fills. It credits nothing.</summary>
public sealed class RewardFlowManager : Component
{
    private const float COUNT_SECONDS = 0.5f;

    [Expected] private FlyingRewardsAnimationController _flyingRewardsAnimationController = null!;
    [Optional] private UserBalanceView? _userBalance;
    [Optional] private SeasonLevelInfoView? _seasonLevelInfoView;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private ISeasonProvider _seasonProvider = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    private FlowState _flowState;
    private int _xpReward;
    private Money _reward;
    private Money _moneyBefore;
    private int _currentLevel;
    private int _currentXp;
    private int _newLevel;
    private bool _isBarRunning;
    private bool _isReadingBalance;

    public enum FlowState
    {
        Idle = 0,
        FlyingRewards = 1,
        XpBar = 2,
    }

    /// <summary>Called once for each flow, after the user's data were read again; not when the page was left meanwhile.</summary>
    public Action<RewardFlowResult>? FlowCompleted { get; set; }

    public Queue<SeasonLevel> UnlockedLevels { get; private set; } = new();

    public bool IsRunning => _flowState != FlowState.Idle;

    private bool CanAnimateXp => _seasonProvider.CurrentSeason is not null && _seasonLevelInfoView != null && _xpReward > 0;

    /// <summary>Lets the next flow begin at the balance and level that are known now, and holds the wallet there.</summary>
    public void HoldWallet() => Initialize(_localUser.UserBalance, _localUser.LevelingProgress?.Xp);

    public void Initialize(UserBalance balance, XpInfo? xpInfo) =>
        Initialize(balance.SoftCurrencyAmount, balance.HardCurrencyAmount, xpInfo?.CurrentLevel?.Level ?? 0, xpInfo?.Xp ?? 0);

    /// <summary>
    /// Sets where the next flow begins, and holds the wallet there. A running flow keeps its own beginning, and a claim that is sent
    /// meanwhile goes on from its end.
    /// </summary>
    public void Initialize(int softCurrencyBeforeReward, int hardCurrencyBeforeReward, int levelBeforeReward, int xpBeforeReward)
    {
        if (IsRunning || _isReadingBalance) return;

        _moneyBefore = new Money(softCurrencyBeforeReward, hardCurrencyBeforeReward);
        (_currentLevel, _newLevel, _currentXp) = (levelBeforeReward, levelBeforeReward, xpBeforeReward);
        ShowInWallet(new StaticUserBalanceModel(_moneyBefore.Coins, _moneyBefore.Gems));
    }

    /// <summary>Starts a flow, or joins the running one.</summary>
    public void StartAnimation(int xpReward, int softCurrencyReward, int hardCurrencyReward)
    {
        if (!IsActiveAndEnabled) EndUnseen(_localUser.RefreshUserInfoAsync());
        else if (IsRunning) Join(xpReward, new Money(softCurrencyReward, hardCurrencyReward));
        else Begin(xpReward, new Money(softCurrencyReward, hardCurrencyReward));
    }

    /// <summary>The callback runs once, at the end of this flow; never when the page is left meanwhile.</summary>
    public void StartAnimation(int xpReward, int softCurrencyReward, int hardCurrencyReward, Action onCompleted)
    {
        FlowCompleted = _ =>
        {
            FlowCompleted = null;
            onCompleted();
        };
        StartAnimation(xpReward, softCurrencyReward, hardCurrencyReward);
    }

    /// <summary>Lets the wallet follow the user's balance again, as after a refused claim. A running flow does so at its end.</summary>
    public void ReleaseWallet()
    {
        if (!IsRunning) ShowInWallet(new StaticUserBalanceModel(_localUser));
    }

    protected override void OnCreated() => _flyingRewardsAnimationController.AimAt(_userBalance, _seasonLevelInfoView?.LevelBadge);

    protected override void OnDisabled()
    {
        if (!IsRunning) return;

        Stop();
        EndUnseen(TakeOverRewards());
    }

    protected override void OnDestroyed() => _userBalance?.ContextData?.CleanUp();

    private void Begin(int xp, Money money)
    {
        (_xpReward, _reward) = (xp, money);
        _newLevel = _currentLevel;
        _flowState = FlowState.FlyingRewards;
        PrepareLevels();

        _flyingRewardsAnimationController.Play(money.Coins > 0, money.Gems > 0, _seasonProvider.CurrentSeason is not null && xp > 0);
        _flyingRewardsAnimationController.FirstElementReachedTarget += OnFirstArrived;
        _flyingRewardsAnimationController.LastElementReachedTarget += OnLastArrived;
    }

    private void Join(int xp, Money money)
    {
        var (isFirstSoft, isFirstHard) = (money.Coins != 0 && _reward.Coins == 0, money.Gems != 0 && _reward.Gems == 0);
        _xpReward += xp;
        _reward += money;
        PrepareLevels();

        if (_flowState == FlowState.FlyingRewards)
        {
            if (isFirstSoft || isFirstHard) _flyingRewardsAnimationController.Play(isFirstSoft, isFirstHard, false);
            CountWallet();
        }
        else if (_isBarRunning) _seasonLevelInfoView!.UpdateXp(xp);
        else if (CanAnimateXp) RunBar();
    }

    private void PrepareLevels()
    {
        if (!CanAnimateXp) return;

        var season = _seasonProvider.CurrentSeason!;
        var reached = season.Levels.Skip(_currentLevel).TakeWhile(level => level.XpRequired <= _currentXp + _xpReward).ToList();
        if (reached.Count > 0 && _currentLevel > 0) reached.Insert(0, season.Levels[_currentLevel - 1]);

        UnlockedLevels = new Queue<SeasonLevel>(reached);
        _newLevel = reached.Count > 0 ? reached[^1].Level : _currentLevel;
        if (_newLevel == _currentLevel) return;

        var properties = new Dictionary<string, object> { ["Level Reached"] = _newLevel, ["Season ID"] = season.Id };
        _amplitudeManager.LogEventWithEventProperties("user_level_up", properties);
    }

    private void OnFirstArrived()
    {
        _flowState = FlowState.XpBar;
        if (_reward != default) CountWallet();
        if (CanAnimateXp) RunBar();
    }

    private void OnLastArrived()
    {
        if (!_isBarRunning) Finish();
    }

    private void CountWallet() =>
        ShowInWallet(new AnimatedUserBalanceModel(new UserBalanceArgs(0, COUNT_SECONDS, _moneyBefore, _moneyBefore + _reward)));

    private void RunBar()
    {
        _isBarRunning = true;
        _seasonLevelInfoView!.SequenceFinished += Finish;
        _seasonLevelInfoView.Initialize(
            new SeasonLevelInfoAnimatedModel(_currentXp, _xpReward, _seasonProvider.CurrentSeason!, _currentLevel));
    }

    private async void Finish()
    {
        var result = new RewardFlowResult(_currentLevel, _newLevel);
        Stop();

        await TakeOverRewards();
        if (IsDestroyed) return;

        if (IsActiveAndEnabled) FlowCompleted?.Invoke(result);
        ReleaseWallet();
    }

    private void Stop()
    {
        if (_isBarRunning) _seasonLevelInfoView!.SequenceFinished -= Finish;
        _flyingRewardsAnimationController.LastElementReachedTarget -= OnLastArrived;
        _flyingRewardsAnimationController.FirstElementReachedTarget -= OnFirstArrived;
        (_flowState, _isBarRunning) = (FlowState.Idle, false);
    }

    /// <summary>The server has paid. Should it not answer now, the user's balance goes on from where the wallet has counted to.</summary>
    private async Task TakeOverRewards()
    {
        var (counted, user) = (_moneyBefore += _reward, _localUser.GroupId);
        (_currentLevel, _currentXp) = (_newLevel, _currentXp + _xpReward);
        _isReadingBalance = true;
        var isRead = await _localUser.RefreshUserInfoAsync();
        _isReadingBalance = false;
        if (isRead || _localUser.GroupId != user) return; // the next user has a balance of his own

        var missing = counted - _localUser.UserBalance.Money;
        _localUser.AddSoftCurrency(missing.Coins);
        _localUser.AddHardCurrency(missing.Gems);
    }

    private async void EndUnseen(Task refresh)
    {
        await refresh;
        if (!IsDestroyed) ReleaseWallet();
    }

    private void ShowInWallet(IUserBalanceModel model)
    {
        if (_userBalance == null)
        {
            model.CleanUp();
            return;
        }

        _userBalance.ContextData?.CleanUp();
        _userBalance.Initialize(model);
    }
}
