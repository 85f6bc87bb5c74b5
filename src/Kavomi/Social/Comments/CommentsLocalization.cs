/*
 * Holds the texts of the comments sheet and its outbox; each property asks Text() again whenever
 * it is read, and those ending in Format take one argument.
 */
namespace UIManaging.Localization;

public sealed class CommentsLocalization : LocalizedTexts
{
    public string DefaultInputPlaceholder => Text();
    public string ReplyInputPlaceholderFormat => Text();
    public string CommentsReplyOption => Text();
    public string CommentsCopyOption => Text();
    public string CommentAddedSnackbarMessage => Text();
    public string CommentCopiedSnackbarMessage => Text();
    public string CommentFailedSnackbarMessage => Text();
    public string CommentRefusedSnackbarMessage => Text();
    /// <summary>
    /// Also goes through string.Format, with the number of allowed mentions.
    /// </summary>
    public string ReachedMentionLimitSnackbarMessage => Text();
    public string CommentsDisabled => Text();
    public string ShowRepliesFormat => Text();
    public string ShowMoreFormat => Text();
}
