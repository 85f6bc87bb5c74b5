using Ravura.Results;
using UIManaging.Localization;

namespace UIManaging.SnackBarSystem;

public static class VideoFailures
{
    /// <summary>Says that a video is gone only when the server has said so; otherwise the user may try again.</summary>
    public static void ShowVideoFailure(this SnackBarHelper snackBars, Result failure, string textWhenGone)
    {
        if (failure.IsRequestCanceled) return;

        if (failure.IsGone) snackBars.ShowInformationSnackBar(textWhenGone, SnackBarHelper.BRIEF_TIME);
        else snackBars.ShowFailSnackBar(Terms.Current.Get("REQUEST_NOT_ANSWERED"));
    }
}
