/*
 * Shows an id on a toggle, with one object and label for the selected look and another for the
 * unselected one, and reports the id when the toggle goes on. Setup has to run first, since it
 * connects the toggle.
 */
using System.Globalization;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>A numbered choice in a row, such as a kind of camera shake.</summary>
public sealed class ScrollBarItem : Component
{
    [Expected] private Toggle _toggle = null!;
    [Expected] private SceneObject _selectedGo = null!;
    [Expected] private SceneObject _unSelectedGo = null!;
    [Expected] private Label _selectedItemText = null!;
    [Expected] private Label _unSelectedItemText = null!;
    [Optional] private Image? _thumbnail;

    private int _id;

    public event Action<int>? OnSelected;

    public void Setup(int id)
    {
        _id = id;
        _selectedItemText.Text = _unSelectedItemText.Text = id.ToString(CultureInfo.InvariantCulture);
        // Lets Setup run again with another id without reporting a selection twice.
        _toggle.OnValueChanged -= OnToggled;
        _toggle.OnValueChanged += OnToggled;
    }

    public void SetToggle(bool isOn) => _toggle.IsOn = isOn;

    public void SetThumbnail(Sprite? sprite) => _thumbnail?.Sprite = sprite;

    /// <summary>
    /// Going off changes the look but raises nothing.
    /// </summary>
    private void OnToggled(bool isSelected)
    {
        _selectedGo.SetActive(isSelected);
        _unSelectedGo.SetActive(!isSelected);
        if (isSelected) OnSelected?.Invoke(_id);
    }
}
