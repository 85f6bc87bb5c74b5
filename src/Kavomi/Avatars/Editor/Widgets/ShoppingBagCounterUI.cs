using Extensions;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Says on a save button how many of the worn items are still to be bought.</summary>
public sealed class ShoppingBagCounterUI : Component
{
    [Expected] private Label _numberText = null!;
    [Optional] private SceneObject? _saveText;
    [Optional] private SceneObject? _numberContainer;
    [Optional] private SceneObject? _cartIcon;
    [Optional] private bool _showCartIcon = true;
    [Optional] private bool _showSaveText = true;

    public void SetBagNumber(int number)
    {
        _saveText?.SetActive(_showSaveText || number < 1);
        _numberContainer?.SetActive(number > 0);
        _cartIcon?.SetActive(_showCartIcon && number > 0);
        _numberText.Text = number.ToString();
    }
}
