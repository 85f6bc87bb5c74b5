/*
 * Fills a popup with one button for each entry of Variants, and closes it when one of them or a
 * way of cancelling is tapped. OnConfigure clears earlier copies and has CreateActionItem build,
 * name and colour new ones. CreateButton ties each copy to its action through Answer and keeps it
 * in ActionSceneObjects, from where RemoveButtons destroys it on hiding or on the next
 * configuring.
 */
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Offers some actions below each other.</summary>
public abstract class ActionSheetPopup<TConfiguration>
    : InformationPopup<TConfiguration> where TConfiguration : ActionSheetPopupConfiguration
{
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _backgroundButton = null!;
    [Expected] private RectTransform _buttonsParent = null!;
    [Expected] private OptionButton _buttonTemplate = null!;
    [Expected] private Color _mainButtonColor;
    [Optional] private string? _mainButtonStyle;
    [Expected] private Label _cancelButtonText = null!;
    [Optional] private SceneObject? _descriptionSeparator;

    protected List<OptionButton> ActionSceneObjects { get; } = [];

    protected override void OnCreated()
    {
        _closeButton.OnClick += Cancel;
        _backgroundButton.OnClick += Cancel;
    }

    protected override void OnConfigure(TConfiguration configuration)
    {
        base.OnConfigure(configuration);
        var hasDescription = !string.IsNullOrEmpty(configuration.Description);
        DescriptionText?.SceneObject.SetActive(hasDescription);
        _descriptionSeparator?.SetActive(hasDescription);
        _cancelButtonText.SetTextOrTerm(configuration.CancelButtonText);
        // Configuring again without hiding in between would otherwise leave the old buttons among
        // the new ones.
        RemoveButtons();
        for (var i = 0; i < configuration.Variants.Count; i++) CreateActionItem(configuration, i);
    }

    /// <summary>
    /// Reads Config rather than a parameter, so Config must already be the configuration being
    /// applied, and actionIndex must lie within its Variants.
    /// </summary>
    protected virtual OptionButton CreateButton(int actionIndex)
    {
        var button = _buttonTemplate.SceneObject.Copy(_buttonsParent).GetComponent<OptionButton>()!;
        var action = Config!.Variants[actionIndex].Value;
        button.TargetButton.OnClick += () => Answer(action);
        button.SceneObject.SetActive(true);
        ActionSceneObjects.Add(button);
        return button;
    }

    protected override void OnHidden() => RemoveButtons();

    private void RemoveButtons()
    {
        foreach (var button in ActionSceneObjects) button.SceneObject.Destroy();
        ActionSceneObjects.Clear();
    }

    private void CreateActionItem(ActionSheetPopupConfiguration configuration, int index)
    {
        var button = CreateButton(index);
        button.NameText.Text = configuration.Variants[index].Key;
        // A warning wins over a main variant: with main [0] and warning [0, 2], items 0 and 2 get
        // the alarm colour, item 0 gets no main style, and item 1 keeps the template's look.
        if (configuration.WarningVariantIndexes.Contains(index)) button.NameText.Color = Look.Current.GetColor("alarm");
        else if (configuration.MainVariantIndexes.Contains(index))
        {
            button.NameText.Color = _mainButtonColor;
            if (_mainButtonStyle is not null) Look.Current.Apply(button.SceneObject, _mainButtonStyle);
        }
    }

    /// <summary>
    /// Runs OnCancel, which may be null, and then closes with a null result.
    /// </summary>
    public void Cancel() => Answer(Config?.OnCancel);
}

/// <summary>One action of a sheet.</summary>
public sealed class OptionButton : Component
{
    [Expected] public Button TargetButton { get; private set; } = null!;

    [Expected] public Label NameText { get; private set; } = null!;
}

public class ActionSheetPopup : ActionSheetPopup<ActionSheetPopupConfiguration>;
