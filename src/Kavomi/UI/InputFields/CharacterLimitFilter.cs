/*
 * Cuts text back to the limit while the user edits. ProcessTextEditUpdate compares the new frame
 * with the last one and passes those that seem to have gained text to ApplyLimit, which takes
 * units away before the caret until GetCharacterCount fits.
 */
using UIManaging.SnackBarSystem;

namespace UIManaging.Common.InputFields;

/// <summary>Takes back what goes beyond a number of letters; a tag counts as long as its visible name, an emoji once.</summary>
public class CharacterLimitFilter : LiveProcessingFilter
{
    private const string LIMIT_REACHED = "Reached text limitation";
    private const float MESSAGE_SECONDS = 2f;

    [Optional] private int _characterLimit = 150;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    public int CharacterLimit => _characterLimit;

    public int GetCharacterCount(string text)
    {
        var count = 0;
        for (var i = 0; i < text.Length; count++)
        {
            // The loop adds one per step itself, so a binding with a 5-letter name adds only 4
            // here.
            if (TextBindings.Current.Find(text[i]) is { } binding) count += binding.Name.Length - 1;
            i += Math.Max(Emoji.LengthAt(text, i), 1);
        }

        return count;
    }

    public override TextEditFrame ProcessTextEditUpdate(TextEditFrame textEditFrame, TextEditFrame lastTextEditFrame)
    {
        var (frame, last) = (textEditFrame, lastTextEditFrame);
        if (frame.Text == last.Text) return frame;

        if (!frame.HasSelection && last.HasSelection)
        {
            // What was typed over the selection: 10 characters with 2 to 5 selected, now 9 long,
            // give 5 + 9 - (2 + 10) = 2.
            var added = last.SelectionEndPosition + frame.Text.Length - (last.SelectionStartPosition + last.Text.Length);
            return added < 1 ? frame with { SelectionEndPosition = frame.SelectionStartPosition } : ApplyLimit(frame);
        }

        return frame.SelectionStartPosition <= last.SelectionStartPosition ? frame : ApplyLimit(frame);
    }

    private TextEditFrame ApplyLimit(TextEditFrame frame)
    {
        var (text, caret) = (frame.Text, frame.SelectionStartPosition);
        // Cutting before the caret takes the newest input and spares what follows it. At caret 0
        // the loop ends, even if the rest is still over the limit.
        while (caret > 0 && GetCharacterCount(text) > _characterLimit)
        {
            var length = Math.Max(Emoji.LengthBefore(text, caret), 1);
            caret -= length;
            text = text.Remove(caret, length);
        }

        if (text.Length == frame.Text.Length) return frame;

        _snackBarHelper.ShowInformationSnackBar(LIMIT_REACHED, MESSAGE_SECONDS);
        return new TextEditFrame(text, caret, caret);
    }
}
