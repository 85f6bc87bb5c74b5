using System.Text.RegularExpressions;
using UIManaging.Common.InputFields;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PublishPage;

/// <summary>
/// Undoes edits that would begin one mention too many, or one in the middle of a hashtag, and takes no more than a server does.
/// </summary>
public sealed partial class DescriptionFilter : CharacterLimitFilter
{
    private const int MENTIONS_LIMIT = 10;

    [Expected] private HashtagsPanel _hashtagsPanel = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;

    public static bool HasRoomForMention(string plainText) =>
        plainText.Count(letter => TextBindings.Current.Find(letter)?.Name[0] == '@') < MENTIONS_LIMIT;

    public override TextEditFrame ProcessTextEditUpdate(TextEditFrame textEditFrame, TextEditFrame lastTextEditFrame)
    {
        var (frame, last) = (base.ProcessTextEditUpdate(textEditFrame, lastTextEditFrame), lastTextEditFrame);

        // Only a typed letter can be undone: a text set as a whole, such as a draft's, would be lost.
        if (frame.SelectionStartPosition != last.SelectionStartPosition + 1) return frame;

        var typed = frame.Text[..frame.SelectionStartPosition];
        if (_hashtagsPanel.IsActive && MentionInHashtag().IsMatch(typed)) return last;
        if (!OpenMention().IsMatch(typed) || HasRoomForMention(frame.Text)) return frame;

        _snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("MENTION_LIMIT_REACHED"), SnackBarHelper.BRIEF_TIME);
        return last;
    }

    [GeneratedRegex(@"#\w*@\z")]
    private static partial Regex MentionInHashtag();

    [GeneratedRegex(@"(?<![\p{L}\d])@[\w.+-]*\z")]
    private static partial Regex OpenMention();
}
