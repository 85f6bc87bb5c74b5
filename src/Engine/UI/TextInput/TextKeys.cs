/*
 * Turns a pressed key into calls on one field, which does the moving, deleting and ending itself.
 * Press reads the modifiers, handles the named keys and passes the rest to UseShortcut while Ctrl
 * or the GUI key is held. Nothing is kept here but the field, so text and caret are read afresh at
 * each use.
 */
using Engine.Device;
using Engine.Windowing;
using SDL;

namespace Engine.UI;

/// <summary>What the keys do in a text field.</summary>
internal readonly struct TextKeys(TextField edited)
{
    private string Text => edited.Text;

    private int Caret => edited.CaretPosition;

    /// <summary>False for keys that mean nothing here.</summary>
    public bool Press(KeyDown key)
    {
        var extends = (key.Modifiers & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
        var isShortcut = (key.Modifiers & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;
        // Ctrl+Left and Alt+Left both go by word, but Home and End check isShortcut alone, so
        // Alt+Home stays within the line.
        var byWord = isShortcut || (key.Modifiers & SDL_Keymod.SDL_KMOD_ALT) != 0;
        switch (key.Key)
        {
            case SDL_Keycode.SDLK_ESCAPE:
                edited.End(EditEndReason.KeyboardCancel);
                return true;
            case SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER:
                // Enter without Shift ends the editing even where there are several lines.
                if (extends && edited.IsMultiLine) edited.OnText("\n");
                else edited.End(EditEndReason.KeyboardDone);
                return true;
            case SDL_Keycode.SDLK_BACKSPACE:
                // The place is only the far end of what goes; the field ignores it when there is a
                // selection and removes that instead.
                edited.Delete(PlaceBefore(byWord));
                return true;
            case SDL_Keycode.SDLK_DELETE:
                edited.Delete(PlaceBehind(byWord));
                return true;
            case SDL_Keycode.SDLK_LEFT:
                // Without Shift a selection collapses to its edge: with 2 to 5 selected, Left goes
                // to 2 and Right to 5, even by word. With Shift the anchor stays, so the selection
                // follows the caret.
                edited.Move(edited.Frame.HasSelection && !extends ? edited.Frame.SelectionStartPosition : PlaceBefore(byWord), extends);
                return true;
            case SDL_Keycode.SDLK_RIGHT:
                edited.Move(edited.Frame.HasSelection && !extends ? edited.Frame.SelectionEndPosition : PlaceBehind(byWord), extends);
                return true;
            case SDL_Keycode.SDLK_UP or SDL_Keycode.SDLK_DOWN:
                edited.Move(CaretMap.Find(edited.TextLabel).IndexInLine(Caret, key.Key == SDL_Keycode.SDLK_UP ? -1 : 1), extends);
                return true;
            case SDL_Keycode.SDLK_HOME:
                edited.Move(isShortcut ? 0 : CaretMap.Find(edited.TextLabel).LineStart(Caret), extends);
                return true;
            case SDL_Keycode.SDLK_END:
                edited.Move(isShortcut ? Text.Length : CaretMap.Find(edited.TextLabel).LineEnd(Caret), extends);
                return true;
            default:
                // A plain letter gives false, as its text arrives through OnText.
                return isShortcut && UseShortcut(key.Key, extends);
        }
    }

    private int PlaceBefore(bool byWord) => byWord ? TextSteps.PreviousWord(Text, Caret) : TextSteps.Previous(Text, Caret);

    private int PlaceBehind(bool byWord) => byWord ? TextSteps.NextWord(Text, Caret) : TextSteps.Next(Text, Caret);

    private bool UseShortcut(SDL_Keycode key, bool isShifted)
    {
        switch (key)
        {
            case SDL_Keycode.SDLK_A:
                edited.SelectRange(0, Text.Length);
                return true;
            case SDL_Keycode.SDLK_C or SDL_Keycode.SDLK_X:
                // The key counts as taken although the clipboard keeps what it had.
                if (!edited.Frame.HasSelection || !edited.CanCopy) return true;

                Clipboard.Current.Text = edited.Frame.SelectedText;
                // A selection is certain here, so the caret passed along has no effect.
                if (key == SDL_Keycode.SDLK_X) edited.Delete(Caret);
                return true;
            case SDL_Keycode.SDLK_V:
                edited.OnText(Clipboard.Current.Text);
                return true;
            case SDL_Keycode.SDLK_Z or SDL_Keycode.SDLK_Y:
                edited.GoBack(isRedo: isShifted || key == SDL_Keycode.SDLK_Y);
                return true;
            default:
                return false;
        }
    }
}
