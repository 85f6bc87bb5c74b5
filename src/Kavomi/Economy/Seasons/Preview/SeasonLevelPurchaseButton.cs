using Extensions;
using Modules.AssetsStoraging.Core;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.SeasonPage;

/// <summary>Buys season levels with gems, in two taps.</summary>
public sealed class SeasonLevelPurchaseButton : Component
{
    /// <summary>The confirm button takes the place of the first one, so a double tap must not reach it.</summary>
    private const double DOUBLE_TAP_SECONDS = 0.3;

    [Expected] private Button _purchaseButton = null!;
    [Expected] private Button _confirmButton = null!;
    [Expected] private List<Label> _priceTexts = [];

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IInAppPurchasesRavura _ravura = null!;
    [Inject] private ISeasonProvider _seasonProvider = null!;

    private readonly LatestAttempt _purchase = new();
    private int _levelAmount = 1;

    /// <summary>Not when the user has left meanwhile: another reward may be in view by then.</summary>
    public event Action? OnLevelPurchased;

    /// <summary>Says whether the user has waited for it.</summary>
    public event Action<bool>? OnPurchaseFailed;

    public int LevelAmount
    {
        get => _levelAmount;
        set
        {
            _levelAmount = value;
            foreach (var text in _priceTexts) text.Text = TotalPrice.ToString();
        }
    }

    /// <summary>Of one level.</summary>
    public int Price => _seasonProvider.CurrentSeason?.LevelHardCurrencyPrice ?? 0;

    public int TotalPrice => LevelAmount * Price;

    protected override void OnCreated()
    {
        _purchaseButton.OnClick += OnPurchaseLevel;
        _confirmButton.OnClick += () => _confirmButton.Run(Purchase);
    }

    protected override void OnEnabled()
    {
        _purchaseButton.SetActive(Price != 0);
        _confirmButton.SetActive(false);
    }

    protected override void OnDisabled() => _purchase.Cancel();

    private void OnPurchaseLevel()
    {
        _purchaseButton.SetActive(false);
        _confirmButton.SetActive(true);
        EventSystem.Current.IgnorePresses(DOUBLE_TAP_SECONDS);
    }

    private async Task Purchase()
    {
        var token = _purchase.Begin();
        var level = _localUser.CurrentLevel + LevelAmount;
        var result = await _ravura.PurchaseSeasonLevel(level, TotalPrice);
        var refreshing = _localUser.RefreshUserInfoAsync();
        if (result.IsSuccess && !token.IsCancellationRequested) OnLevelPurchased?.Invoke();
        if (result.IsSuccess) return;

        // The level may be the user's all the same: the answer got lost, or an earlier try came through.
        await refreshing;
        if (!result.IsError) return;

        Log.Error("Failed to purchase season levels, reason: " + result.ErrorMessage);
        if (_localUser.CurrentLevel < level) OnPurchaseFailed?.Invoke(!token.IsCancellationRequested);
        else if (!token.IsCancellationRequested) OnLevelPurchased?.Invoke();
    }
}
