/*
 * Edits a FilteringSetting through toggles on a sheet. SetFilteringSettings stores a setting and
 * writes it to the toggles, and EditedSetting reads it back from them. Applying or resetting
 * stores the result, raises FilteringApplied and closes the sheet; closing in another way returns
 * the toggles to the stored setting.
 */
using Ravura.Models.ClientServer.Assets;

namespace Filtering;

/// <summary>Lets the user choose one order and any mix of prices. Nothing counts until it is applied.</summary>
public sealed class FilteringPanelUI : Component
{
    /// <summary>All three kinds together are no filter, like none of them.</summary>
    private static readonly Dictionary<AssetPriceFilter, (bool Free, bool Coin, bool Gem)> PRICE_KINDS = new()
    {
        [AssetPriceFilter.None] = (false, false, false),
        [AssetPriceFilter.Free] = (true, false, false),
        [AssetPriceFilter.WithSoftCurrency] = (false, true, false),
        [AssetPriceFilter.WithHardCurrency] = (false, false, true),
        [AssetPriceFilter.WithFreeAndSoftCurrency] = (true, true, false),
        [AssetPriceFilter.WithFreeAndHardCurrency] = (true, false, true),
        [AssetPriceFilter.WithSoftCurrencyAndHardCurrency] = (false, true, true),
    };

    [Expected] private Overlay _sheet = null!;
    [Expected] private Button _applyButton = null!;
    [Expected] private Button _resetButton = null!;
    [Expected] private Toggle _freeToggle = null!;
    [Expected] private Toggle _coinToggle = null!;
    [Expected] private Toggle _gemToggle = null!;

    /// <summary>In the order of <see cref="AssetSorting"/>.</summary>
    [Expected] private List<Toggle> _sortingToggles = [];

    /// <summary>
    /// The last setting given or applied, to which unapplied edits fall back.
    /// </summary>
    private FilteringSetting _initialSetting;

    public event Action<FilteringSetting>? FilteringApplied;

    private (bool Free, bool Coin, bool Gem) PriceKinds => (_freeToggle.IsOn, _coinToggle.IsOn, _gemToggle.IsOn);

    /// <summary>
    /// With no sorting toggle on, FindIndex gives -1 and Max makes it 0, the first sorting. All
    /// three prices on are missing from the table, so the default key results.
    /// </summary>
    private FilteringSetting EditedSetting => new(
        (AssetSorting)Math.Max(_sortingToggles.FindIndex(toggle => toggle.IsOn), 0),
        PRICE_KINDS.FirstOrDefault(pair => pair.Value == PriceKinds).Key);

    public void SetFilteringSettings(FilteringSetting setting)
    {
        _initialSetting = setting;
        // The sorting has to be an index into the list and the price filter a key of PRICE_KINDS,
        // or this throws.
        _sortingToggles[(int)setting.Sorting].IsOn = true;
        (_freeToggle.IsOn, _coinToggle.IsOn, _gemToggle.IsOn) = PRICE_KINDS[setting.AssetPriceFilter];
    }

    public void Show()
    {
        _sheet.Open();
        RefreshResetButton();
    }

    public void Hide() => _sheet.Close();

    public void OnClickOutside()
    {
        SetFilteringSettings(_initialSetting);
        Hide();
    }

    protected override void OnCreated()
    {
        _applyButton.OnClick += () => Apply(EditedSetting);
        _resetButton.OnClick += () => Apply(default);
        _sheet.OnClosed += () => SetFilteringSettings(_initialSetting);
        foreach (var toggle in _sortingToggles.Concat([_freeToggle, _coinToggle, _gemToggle]))
            toggle.OnValueChanged += _ => RefreshResetButton();
    }

    private void Apply(FilteringSetting setting)
    {
        // Stored before Hide, because OnClosed writes the stored setting back to the toggles.
        SetFilteringSettings(setting);
        FilteringApplied?.Invoke(setting);
        Hide();
    }

    /// <summary>
    /// With all three prices on, EditedSetting can equal the default; the second test keeps the
    /// button usable, so that the toggles can still be cleared.
    /// </summary>
    private void RefreshResetButton() => _resetButton.Interactable = !EditedSetting.IsNoFiltersSetted || PriceKinds != default;
}
