/*
 * Adds two things to the dropdown it derives from: markers that follow Show and Hide, and colours
 * for the items, set anew at each Show.
 */
namespace UIManaging.Pages.ReportPage;

/// <summary>A box whose arrow tells whether its list is open, and whose options take turns in their colour.</summary>
[Element("report-reasons")]
public sealed class ReportReasonDropdown : RichTextDropdown
{
    [Expected] private SceneObject _dropdownOpenedMarker = null!;
    [Expected] private SceneObject _dropdownClosedMarker = null!;
    [Expected] private Color[] _itemColors = [];

    public override void Show()
    {
        base.Show();
        RefreshMarkers(isOpened: true);
        UpdateItemColors();
    }

    public override void Hide()
    {
        base.Hide();
        RefreshMarkers(isOpened: false);
    }

    private void RefreshMarkers(bool isOpened)
    {
        _dropdownOpenedMarker.SetActive(isOpened);
        _dropdownClosedMarker.SetActive(!isOpened);
    }

    /// <summary>
    /// Runs after base.Show, as it colours the toggles then found under ItemParent. The remainder
    /// starts the colours over: with three colours, five items get 0, 1, 2, 0, 1. At least one
    /// colour is needed.
    /// </summary>
    private void UpdateItemColors()
    {
        var index = 0;
        foreach (var item in ItemParent.SceneObject.GetComponentsInChildren<Toggle>())
            item.GetComponent<Image>()!.Color = _itemColors[index++ % _itemColors.Length];
    }
}
