/*
 * Ties one purchasable entity to a toggle and passes the user's ticks on as SelectionChanged. The
 * base class holds entity, offer and level for the cart's sums and checks; the clothing row adds
 * name, price, level and picture. Setup has to run before Entity is read.
 */
using Common.UI;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Localization;

namespace Common.ShoppingCart;

/// <summary>A row of the cart, which the user can untick.</summary>
public abstract class ShoppingCartItem : Component
{
    [Expected] private Toggle _toggle = null!;

    private long? _seasonLevel;

    public event Action<IEntity, bool>? SelectionChanged;

    public bool IsSelected => _toggle.IsOn;

    public AssetOfferInfo? AssetOffer { get; private set; }

    public IEntity Entity { get; private set; } = null!;

    /// <summary>
    /// No required level counts as 0.
    /// </summary>
    public long MinRequiredLevel => _seasonLevel ?? 0;

    public virtual void Init(IRavura ravura) { }

    public virtual void Setup<T>(T entity) where T : IThumbnailOwner, IMinLevelRequirable, IPurchasable, INamed
    {
        (Entity, AssetOffer, _seasonLevel) = (entity, entity.AssetOffer, entity.SeasonLevel);
        SetSelectedSilently(true);
    }

    /// <summary>
    /// Tells whether the item asks for a level at all; the user's own level is compared in
    /// ShoppingCart.Refresh.
    /// </summary>
    public bool IsLocked() => _seasonLevel.HasValue;

    public void SetInteractable(bool isInteractable) => _toggle.Interactable = isInteractable;

    /// <summary>
    /// For ticks set by code: SelectionChanged is not raised, so the cart does not take them for
    /// taps.
    /// </summary>
    internal void SetSelectedSilently(bool isSelected) => _toggle.SetIsOnWithoutNotify(isSelected);

    protected override void OnCreated() => _toggle.OnValueChanged += isOn => SelectionChanged?.Invoke(Entity, isOn);
}

/// <summary>A piece of clothing in the cart, with the season level that it asks for.</summary>
public sealed class CharacterEditorShoppingItem : ShoppingCartItem
{
    [Expected] private AssetThumbnail _thumbnail = null!;
    [Expected] private Label _nameText = null!;
    [Expected] private PriceHolder _price = null!;
    [Expected] private SceneObject _levelBadge = null!;
    [Expected] private Label _levelText = null!;

    public override void Setup<T>(T entity)
    {
        // Comes first, because IsLocked and MinRequiredLevel below read the level that it stores.
        base.Setup(entity);
        // The offer's title wins over the entity's name.
        _nameText.Text = (entity.AssetOffer?.AssetOfferTitle ?? entity.Name).Localized();
        _price.SetCost(entity.AssetOffer, isOwned: false);
        _levelBadge.SetActive(IsLocked());
        _levelText.Text = MinRequiredLevel.ToString();
        _thumbnail.Show(entity);
    }
}
