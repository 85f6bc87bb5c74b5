/*
 * Limits the length of a text while it is edited, by comparing each new frame with the last one.
 * Edits that add nothing pass untouched, even if the text is too long, so it can still be
 * shortened. The others go through ApplyLimit, which cuts in front of the caret and tells the
 * user.
 */
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Common.InputFields;

/// <summary>Takes back what goes beyond a number of letters; a tag counts as long as its visible name, an emoji once.</summary>
public class CharacterLimitFilter : LiveProcessingFilter
{
    private static string LimitReached => Terms.Current.Get("TEXT_LIMIT_REACHED");

    [Optional] private int _characterLimit = 150;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    public int CharacterLimit => _characterLimit;

    public override int MostLetters => _characterLimit;

    public int GetCharacterCount(string text)
    {
        var count = 0;
        for (var i = 0; i < text.Length; i += LengthAt(text, i)) count += CountOf(text[i]);
        return count;
    }

    public override TextEditFrame ProcessTextEditUpdate(TextEditFrame textEditFrame, TextEditFrame lastTextEditFrame)
    {
        var (frame, last) = (textEditFrame, lastTextEditFrame);
        if (frame.Text == last.Text) return frame;

        if (!frame.HasSelection && last.HasSelection)
        {
            // The new length less what was left of the old text without its selection. With 3 of
            // 10 letters selected and 8 letters now, 8 - 7 = 1 was added; below 1 the selection
            // was only deleted.
            var added = last.SelectionEndPosition + frame.Text.Length - (last.SelectionStartPosition + last.Text.Length);
            return added < 1 ? frame with { SelectionEndPosition = frame.SelectionStartPosition } : ApplyLimit(frame);
        }

        return frame.SelectionStartPosition <= last.SelectionStartPosition ? frame : ApplyLimit(frame);
    }

    /// <summary>
    /// At least 1, so that the loops which step by it move on where no emoji stands.
    /// </summary>
    private static int LengthAt(string text, int index) => Math.Max(Emoji.LengthAt(text, index), 1);

    private static int CountOf(char letter) => TextBindings.Current.Find(letter)?.Name.Length ?? 1;

    /// <summary>What stands behind the caret stays; of what stands before it, as much as there is room for.</summary>
    private TextEditFrame ApplyLimit(TextEditFrame frame)
    {
        var (text, caret) = (frame.Text, frame.SelectionStartPosition);
        // With a limit of 10 and 4 letters behind the caret, 6 are left for what stands before it.
        // A tag or emoji that doesn't fit is dropped whole, along with all that follows it up to
        // the caret.
        var room = _characterLimit - GetCharacterCount(text[caret..]);
        var kept = 0;
        while (kept < caret && (room -= CountOf(text[kept])) >= 0) kept += LengthAt(text, kept);
        if (kept >= caret) return frame;

        _snackBarHelper.ShowInformationSnackBar(LimitReached, SnackBarHelper.BRIEF_TIME);
        return new TextEditFrame(text[..kept] + text[caret..], kept, kept);
    }
}
