using Modules.Amplitude;
using Modules.TempSaves.Manager;
using Modules.VideoStreaming.Feed;
using Ravura.VideoServer;
using UIManaging.Pages.Common.UserLoginManagement;

namespace UIManaging.Pages.RatingFeed.Analytics;

/// <summary>Keeps the scores of a round during which the program was ended; they go out with the next login.</summary>
public sealed class VideoRatingAmplitudeEventsFileHandler(TempFileManager files, SignalBus signalBus, UserAccountManager accounts)
    : UnsentDataFileHandler<VideoRatingCancelledAmplitudeEvent>(files, "UnsentVideoRatingsAmplitudeEvent.txt"), IStartable
{
    public void Initialize() => accounts.OnUserLoggedIn += () =>
    {
        if (TryLoad(out var unsent)) signalBus.Fire(new AmplitudeEventSignal(unsent));
    };
}

/// <summary>Keeps the views of such a round.</summary>
public sealed class RatingVideoViewsFileHandler(
    TempFileManager files, VideoViewSender videoViewSender, UserAccountManager accounts, IAuthRavura ravura)
    : UnsentDataFileHandler<UnsentViews>(files, "UnsentRatingVideoViews.txt"), IStartable
{
    public void Initialize() => accounts.OnUserLoggedIn += () =>
    {
        if (TryLoad(out var unsent) && unsent.UserId == ravura.Profile?.Id) videoViewSender.Send(unsent.Views);
    };

    public void Save(IEnumerable<VideoView> views) => Save(new UnsentViews(ravura.Profile?.Id, [.. views]));
}
