/*
 * Sends views to the server, both fresh batches from its callers and those that the file has kept,
 * which it reads at a login. A failure is handed back through onFail, where the views can be
 * saved.
 */
using Ravura.VideoServer;
using UIManaging.Pages.Common.UserLoginManagement;

namespace Modules.VideoStreaming.Feed;

/// <summary>Tells the server what was watched; with each login also what is left from the last run.</summary>
public sealed class VideoViewSender
{
    private readonly IVideoRavura _ravura;
    private readonly VideoViewFileHandler _fileHandler;

    public VideoViewSender(IVideoRavura ravura, VideoViewFileHandler fileHandler, UserAccountManager accounts)
    {
        (_ravura, _fileHandler) = (ravura, fileHandler);
        accounts.OnUserLoggedIn += SendSavedVideoViews;
    }

    public async void Send(VideoView[] views, Action? onFail = null, Action? onSent = null)
    {
        if (views.Length == 0) return;

        var result = await _ravura.SendViewsData(views);
        if (result.IsSuccess)
        {
            onSent?.Invoke();
            return;
        }

        var hasLoggedOut = result.IsRequestCanceled;
        // Neither callback runs, so the views are not saved: a logout ends them.
        if (hasLoggedOut) return;

        onFail?.Invoke();
        Log.Error("Failed to send user video views. Reason: " + result.ErrorMessage);
    }

    private void SendSavedVideoViews()
    {
        if (!_fileHandler.HasDataFromPreviousSession) return;

        var views = _fileHandler.LoadPreviousSessionNotSentData();
        // Deleted before sending, because Save adds to what the file holds, and a failure would
        // otherwise store these views twice. If the deletion fails, they wait for a later login.
        _fileHandler.DeleteSavedDataFromPreviousSession();
        var wouldBeSentAgain = _fileHandler.HasDataFromPreviousSession;
        if (!wouldBeSentAgain) Send(views, onFail: () => _fileHandler.Save(views));
    }
}
