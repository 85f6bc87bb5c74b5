/*
 * Base classes for the choosable parts of the wardrobe panel. Setting Selected calls
 * ChangeSelectionVisual, which subclasses implement; EntityUIItem adds the record that Setup
 * binds, and TextWardrobeUIItem shows its name in a colour that follows Selected.
 */
using Extensions;
using Ravura.Models.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Something in the wardrobe panel that can be chosen.</summary>
public abstract class UIItem : Component
{
    public bool Selected
    {
        get;
        set
        {
            field = value;
            // Runs even when the value is unchanged, so assigning Selected also serves to redraw.
            ChangeSelectionVisual();
        }
    }

    public virtual bool IsLoading { get; set; }

    protected abstract void ChangeSelectionVisual();
}

/// <summary>An item that stands for a record.</summary>
public abstract class EntityUIItem<T> : UIItem where T : class, IEntity
{
    [Optional] private SceneObject? _newIcon;

    public T Entity { get; private set; } = null!;

    protected virtual bool IsNew => false;

    public virtual void Setup(T entity)
    {
        Entity = entity;
        // Entity is assigned first, so that an override of IsNew can look at the new record.
        _newIcon?.SetActive(IsNew);
    }
}

/// <summary>An item that shows the name of its record.</summary>
public abstract class TextWardrobeUIItem<T> : EntityUIItem<T> where T : class, IEntity, INamed
{
    [Expected] private Label _textComponent = null!;
    [Optional] private Color _selectedColor;
    [Optional] private Color _unselectedColor;

    protected Color TextColor => Selected ? _selectedColor : _unselectedColor;

    /// <summary>
    /// Needs Setup first, as Entity is null until then.
    /// </summary>
    public void SetLocalizedName(LocalizationMapping localization) => _textComponent.Text = localization.GetLocalized(Entity.Name);

    protected override void ChangeSelectionVisual() => _textComponent.Color = TextColor;
}
