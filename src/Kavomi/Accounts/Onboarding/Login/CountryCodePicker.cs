/*
 * Shows the countries in a scroller that reuses its cells, and reports the chosen one. Initialize
 * stores the list and makes the scroller ask for cells, which GetCellView fills from that list by
 * index. A tap on a cell and the confirm button both end in OnCountrySelected; cancelling has an
 * event of its own.
 */
namespace UIManaging.Pages.OnBoardingPage;

/// <summary>A wheel of countries. The one in its middle is taken with the button, any other by a tap.</summary>
public sealed class CountryCodePicker : Component, ICellSource
{
    private const float MIDDLE = 0.5f;

    [Expected] private RecyclingScroller _countryCodesView = null!;
    [Expected] private CountryCodeCell _cellTemplate = null!;
    [Expected] private Button _cancelButton = null!;
    [Expected] private Button _confirmButton = null!;

    private CountryCode[] _countryCodes = [];

    public event Action<CountryCode>? OnCountrySelected;

    public event Action? OnSelectionCanceled;

    public void Initialize(CountryCode[] countryCodes, CountryCode defaultCountryCode)
    {
        // Has to be set before ReloadData, because the scroller's questions for count and cells
        // are answered from it.
        _countryCodes = countryCodes;
        _countryCodesView.Source = this;
        _countryCodesView.ReloadData();
        // CountryCode is a record, so IndexOf finds an equal country even if it is another
        // instance. One that is missing gives -1, which Max turns into 0, the first row.
        _countryCodesView.JumpToDataIndex(Math.Max(Array.IndexOf(countryCodes, defaultCountryCode), 0), MIDDLE, MIDDLE);
        _countryCodesView.Snap();
    }

    public int GetNumberOfCells(RecyclingScroller scroller) => _countryCodes.Length;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _cellTemplate.Rect.Height;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var cell = scroller.GetCellView(_cellTemplate);
        cell.Show(_countryCodes[dataIndex], country => OnCountrySelected?.Invoke(country));
        return cell;
    }

    protected override void OnCreated()
    {
        _cancelButton.OnClick += () => OnSelectionCanceled?.Invoke();
        // Keeps the index inside the list: with 200 countries, -1 becomes 0 and 200 becomes 199.
        // The list must have an entry by then.
        _confirmButton.OnClick += () =>
            OnCountrySelected?.Invoke(_countryCodes[Math.Clamp(_countryCodesView.SnappedDataIndex, 0, _countryCodes.Length - 1)]);
    }
}

public sealed class CountryCodeCell : CellView
{
    /// <summary>Two letters of this alphabet make a flag.</summary>
    private const int FLAG_LETTER_A = 0x1F1E6;

    [Expected] private Button _button = null!;
    [Expected] private Label _flag = null!;
    [Expected] private Label _name = null!;
    [Expected] private Label _dialCode = null!;

    private CountryCode _country = null!;
    private Action<CountryCode>? _onClick;

    public void Show(CountryCode country, Action<CountryCode> onClick)
    {
        (_country, _onClick) = (country, onClick);
        // Expects capital letters from A to Z. For GB, G is 6 after A and gives 0x1F1EC, B is 1
        // after and gives 0x1F1E7; side by side they show as one flag.
        _flag.Text = string.Concat(country.IsoCode2.Select(letter => char.ConvertFromUtf32(FLAG_LETTER_A + letter - 'A')));
        _name.Text = country.Name;
        _dialCode.Text = $"+{country.DialCode}";
    }

    /// <summary>
    /// Subscribed once per cell. The handler reads the fields at the tap, so a reused cell reports
    /// the country it shows now.
    /// </summary>
    protected override void OnCreated() => _button.OnClick += () => _onClick?.Invoke(_country);
}
