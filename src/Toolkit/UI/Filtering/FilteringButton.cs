/*
 * Wraps the button that opens the filters and shows one of two objects, depending on whether a
 * filter is set.
 */
namespace Filtering;

/// <summary>Opens the filters, and shows whether one is set.</summary>
public sealed class FilteringButton : Component
{
    [Expected] private SceneObject _activeStateObject = null!;
    [Expected] private SceneObject _inactiveStateObject = null!;
    [Expected] private Button _filteringButton = null!;

    public void AddButtonAction(Action action) => _filteringButton.OnClick += action;

    /// <summary>
    /// Needs the same delegate that was added; a lambda written anew with the same body removes
    /// nothing.
    /// </summary>
    public void RemoveButtonListener(Action action) => _filteringButton.OnClick -= action;

    public void SetActive(bool isActive)
    {
        _activeStateObject.SetActive(isActive);
        _inactiveStateObject.SetActive(!isActive);
    }
}
