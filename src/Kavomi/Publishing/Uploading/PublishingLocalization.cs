namespace UIManaging.Localization;

/// <summary>How an upload has ended.</summary>
public sealed class PublishingLocalization : LocalizedTexts
{
    public string VideoPublishedTaskSnackbarMessage => Text();
    public string VideoPublishedPrivateSnackbarMessage => Text();
    public string UploadFailed => Text();
    public string UploadFailedDraftKept => Text();
    public string StillProcessing => Text();
    public string MessageNotSent => Text();
    public string MessageSent => Text();
}
