/*
 * Holds the chat's texts, and words the two things that take more than a lookup: until when a chat
 * is muted, and what a notice from the server says. The fixed texts are properties; a notice is
 * looked up by the server's own words.
 */
using Extensions;

namespace UIManaging.Localization;

public sealed class ChatLocalization : LocalizedTexts
{
    /// <summary>
    /// Text() is given no key, so only the name of the calling property can tell one text from
    /// another: a rename changes what is looked up.
    /// </summary>
    public string LikeButton => Text();
    public string UnlikeButton => Text();
    public string ReplyToTitleFormat => Text();
    public string IntroPanelTitle => Text();
    public string DeleteMessageButton => Text();
    public string ReportMessageButton => Text();
    public string DeletePopupTitle => Text();
    public string DeletePopupDescription => Text();
    public string DeletePopupConfirmButton => Text();
    public string DeletePopupCancelButton => Text();
    public string SendFailedSnackbarMessage => Text();
    public string OpenFailedSnackbarMessage => Text();
    public string RequestFailedSnackbarMessage => Text();
    public string PrivateVideoSnackbarMessage => Text();
    public string PhotoFailedSnackbarMessage => Text();
    public string MentionLimitSnackbarMessageFormat => Text();
    public string MemberLimitSnackbarMessageFormat => Text();
    public string NotAddedSnackbarMessageFormat => Text();
    public string BlockUserPopupTitle => Text();
    public string BlockUserPopupDescription => Text();
    public string BlockUserPopupConfirmButton => Text();
    public string BlockUserPopupCancelButton => Text();
    public string ReportPopupTitle => Text();
    public string ReportPopupDescription => Text();
    public string ReportPopupConfirmButton => Text();
    public string ReportPopupCancelButton => Text();
    public string ReportSuccessPopupTitle => Text();
    public string ReportSuccessPopupDescription => Text();
    public string ReportSuccessPopupConfirmButton => Text();
    public string CantReportEmptyChatSnackbarMessage => Text();
    public string LeaveGroupPopupTitle => Text();
    public string LeaveGroupPopupDescription => Text();
    public string LeaveGroupPopupConfirmButton => Text();
    public string LeaveGroupPopupCancelButton => Text();
    public string RenameSuccessSnackbarMessage => Text();
    public string MutedForever => Text();
    /// <summary>
    /// The beginning of a sentence and not a format: DescribeMute adds a space and the date behind
    /// it.
    /// </summary>
    public string MutedUntil => Text();
    public string LockedTimerFormat => Text();

    /// <summary>Until when a chat stays silent; empty when it does not.</summary>
    public string DescribeMute(DateTime? until) => until switch
    {
        null => "",
        { } end when end.Year == DateTime.MaxValue.Year => MutedForever,
        { } end => $"{MutedUntil} {end.GetFormattedUntilDate()}",
    };
}

/// <summary>What the server says in a chat: that somebody did something, as in "robin left the chat", or a sentence of its own.</summary>
public sealed class ChatNoticeLocalization : LocalizationMapping
{
    /// <summary>
    /// Looks for the notice without its first word, then for the whole. "robin left the chat" is
    /// sought as "left the chat", whose format gets "robin" put in; a sentence of the server's own
    /// is found by its full text.
    /// </summary>
    public string Translate(string notice)
    {
        // Without a space IndexOf gives -1, so the deed starts at 0 and is the whole notice.
        var deed = notice[(notice.IndexOf(' ') + 1)..];
        var format = GetLocalized(deed);
        // Getting the key itself back is taken to mean that there is no such text. Otherwise the
        // name is what precedes the deed: 19 characters less the 13 of "left the chat" leave
        // "robin ", and the space is trimmed.
        return format == deed ? GetLocalized(notice) : string.Format(format, notice[..^deed.Length].TrimEnd());
    }
}
