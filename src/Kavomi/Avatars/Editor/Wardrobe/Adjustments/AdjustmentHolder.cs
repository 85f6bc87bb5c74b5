/*
 * Fills a scroll area with one slider for each adjustment of a sub-category, and passes their
 * moves on together with the adjustment they belong to. Default marks depend on both the sliders
 * and the gender; ShowAdjustmentsForSubCategory and SetStartValues each redraw them, so either may
 * be called first. UpdateDnaValues then sets the sliders to the character's values.
 */
using System.Numerics;
using Configs;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Localization;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The sliders of one sub-category.</summary>
public sealed class AdjustmentHolder : BaseWardrobePanelUIHolder
{
    private const float NEUTRAL = 0.5f;

    [Expected] private ScrollView _scrollRect = null!;
    [Expected] private AdjustmentItemWithSlider _itemTemplate = null!;
    [Expected] private DefaultAdjustmentValues _femaleDNADefaults = null!;
    [Expected] private DefaultAdjustmentValues _nonbinaryDNADefaults = null!;

    [Inject] private CharacterManagerConfig _config = null!;
    [Inject] private UmaEditorCharacterParametersLocalization _adjustmentsLocalization = null!;

    private readonly List<AdjustmentItemWithSlider> _items = [];
    private List<DefaultDNAValue> _defaults = [];

    public event Action<UmaAdjustment, float>? AdjustmentChanged;
    public event Action<UmaAdjustment, float, float>? AdjustmentChangedDiff;

    /// <summary>
    /// Replaces the earlier sliders. A sub-category without adjustments leaves the area empty, and
    /// an id that the cabinet does not know is skipped.
    /// </summary>
    public void ShowAdjustmentsForSubCategory(WardrobeSubCategory target)
    {
        Clear();
        foreach (var id in target.UmaAdjustments ?? [])
        {
            UmaAdjustment? adjustment = null;
            if (ClothesCabinet.TryGetUmaAdjustment(id, ref adjustment)) _items.Add(CreateItem(adjustment!));
        }

        _scrollRect.Position = Vector2.Zero;
        ShowDefaults();
    }

    public void UpdateDnaValues(Dictionary<string, float> dnaValues)
    {
        foreach (var item in _items)
        {
            // A slider whose key is missing keeps its value.
            if (dnaValues.TryGetValue(item.Entity.Key, out var value)) item.SetValue(value);
        }
    }

    public void SetStartValues(Gender gender)
    {
        // A gender that is neither of these two gets no defaults, which puts its marks at NEUTRAL.
        if (gender.Id == _config.FemaleId) _defaults = _femaleDNADefaults.DefaultValues;
        else _defaults = gender.Id == _config.NonBinaryId ? _nonbinaryDNADefaults.DefaultValues : [];
        ShowDefaults();
    }

    public override void Clear() => DestroyAll(_items);

    private AdjustmentItemWithSlider CreateItem(UmaAdjustment adjustment)
    {
        var item = _itemTemplate.SceneObject.Copy(_scrollRect.Content).GetComponent<AdjustmentItemWithSlider>()!;
        item.Setup(adjustment);
        item.SetLocalizedName(_adjustmentsLocalization);
        item.AdjustmentChanged += value => AdjustmentChanged?.Invoke(adjustment, value);
        item.AdjustmentChangedDiff += (start, end) => AdjustmentChangedDiff?.Invoke(adjustment, start, end);
        return item;
    }

    private void ShowDefaults()
    {
        // Defaults are bytes and sliders run on fractions: 51 becomes 51 / 255 = 0.2. Without an
        // entry the division yields null, and NEUTRAL is used.
        foreach (var item in _items) item.SetDefaultValue(_defaults.Find(known => known.Name == item.Entity.Key)?.Value / 255f ?? NEUTRAL);
    }
}
