/*
 * Supplies the texts that tell how an upload or a message has ended, and chooses between some of
 * them by the publish type id, so that a video message is reported as not sent where a post gets
 * its own wording.
 */
using Navigation.Args;

namespace UIManaging.Localization;

/// <summary>How an upload has ended.</summary>
public sealed class PublishingLocalization : LocalizedTexts
{
    public string VideoPublishedTaskSnackbarMessage => Text();
    public string VideoPublishedPrivateSnackbarMessage => Text();
    public string Uploading => Text();
    public string Uploaded => Text();
    public string UploadFailed => Text();
    public string UploadFailedDraftKept => Text();
    public string UploadUnanswered => Text();
    public string NotKept => Text();
    public string StaysDraft => Text();
    public string Interrupted => Text();
    public string SeveralInterrupted => Text();
    public string StayDrafts => Text();
    public string GoToDrafts => Text();
    public string TrySameText => Text();
    public string StillProcessing => Text();
    public string MessageNotSent => Text();
    public string MessageSent => Text();
    public string MessageSentToSome => Text();
    public string ChooseReceivers => Text();

    /// <summary>For a video of which nobody knows whether it is published. A message is sent only after that.</summary>
    public string GetUnansweredText(long publishTypeId) => IsMessage(publishTypeId) ? MessageNotSent : UploadUnanswered;

    /// <summary>
    /// Id 2 gives MessageNotSent, id 1 gives StillProcessing.
    /// </summary>
    public string GetUnfinishedText(long publishTypeId) => IsMessage(publishTypeId) ? MessageNotSent : StillProcessing;

    /// <summary>
    /// Compares ids, not enum values: VideoMessage is 1 in the enum but 2 as an id. An enum value
    /// cast to long would therefore pass for a post.
    /// </summary>
    private static bool IsMessage(long publishTypeId) => publishTypeId == PublishingType.VideoMessage.ToPublishTypeId();
}
