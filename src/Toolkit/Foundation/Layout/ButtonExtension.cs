/*
 * Stores a colour for one or several states of a button and then has the button refresh itself.
 * The method for several states calls the one for a single state in turn, so the button is
 * refreshed once for each state in the array.
 */
namespace Extensions;

/// <summary>Changes the colours in which a button shows its states.</summary>
public static class ButtonExtension
{
    public enum ButtonStateSelection
    {
        Normal = 0,
        Highlighted = 1,
        Pressed = 2,
        Selected = 3,
        Disabled = 4,
    }

    public static void SetStateColor(this Button button, ButtonStateSelection selectionState, Color color)
    {
        switch (selectionState)
        {
            case ButtonStateSelection.Normal:
                button.NormalColor = color;
                break;
            case ButtonStateSelection.Highlighted:
                button.HighlightedColor = color;
                break;
            case ButtonStateSelection.Pressed:
                button.PressedColor = color;
                break;
            case ButtonStateSelection.Selected:
                button.SelectedColor = color;
                break;
            case ButtonStateSelection.Disabled:
                button.DisabledColor = color;
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(selectionState), selectionState, null);
        }

        // Reached only after a colour was stored, since an unknown state throws above.
        button.RefreshState();
    }

    /// <summary>
    /// An empty array changes nothing. An unknown state in the array throws, and the states before
    /// it keep their new colour.
    /// </summary>
    public static void SetStatesColor(this Button button, ButtonStateSelection[] selectionStates, Color color)
    {
        foreach (var state in selectionStates) button.SetStateColor(state, color);
    }
}
