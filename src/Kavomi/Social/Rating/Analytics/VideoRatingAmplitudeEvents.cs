/*
 * Builds the analytics events for the start, completion and cancellation of a rating round by
 * filling the Properties they inherit. The cancelled event is a completed one with a reason and
 * another name. It can also be rebuilt from JSON, since it may wait in a file until the next
 * login.
 */
using System.Globalization;
using Modules.Amplitude;
using Newtonsoft.Json;

namespace UIManaging.Pages.RatingFeed.Analytics;

/// <summary>A score, and the seconds that the user took for it.</summary>
public sealed record VideoRatingEventData(long VideoId, int Rating, float VotingTime, DateTime Timestamp);

public sealed class VideoRatingStartedAmplitudeEvent : BaseAmplitudeEvent
{
    public VideoRatingStartedAmplitudeEvent(long levelId, IEnumerable<RatingVideo> videos)
    {
        Properties["Level ID"] = levelId;
        Properties["Video ID"] = videos.Select(video => video.Video.Id).ToArray();
    }

    public override string Name => "video_rating_started";
}

public class VideoRatingCompletedAmplitudeEvent : BaseAmplitudeEvent
{
    private const string TIME_FORMAT = "yyyy-MM-dd HH:mm:ss.ffffff";

    public VideoRatingCompletedAmplitudeEvent(IReadOnlyCollection<VideoRatingEventData> ratings)
    {
        // The four lists run in parallel: index 1 in each belongs to the second score. ToList
        // copies at once, so the caller may clear its collection afterwards.
        Properties["Video ID"] = ratings.Select(rating => rating.VideoId).ToList();
        Properties["Timestamp"] = ratings.Select(rating => rating.Timestamp.ToString(TIME_FORMAT, CultureInfo.InvariantCulture)).ToList();
        Properties["Rating"] = ratings.Select(rating => rating.Rating).ToList();
        Properties["Voting Time"] = ratings.Select(rating => rating.VotingTime).ToList();
    }

    /// <summary>
    /// Lets the JSON constructor of the derived event start without ratings and fill Properties
    /// itself.
    /// </summary>
    protected VideoRatingCompletedAmplitudeEvent() { }

    public override string Name => "video_rating_completed";
}

public sealed class VideoRatingCancelledAmplitudeEvent : VideoRatingCompletedAmplitudeEvent
{
    public VideoRatingCancelledAmplitudeEvent(IReadOnlyCollection<VideoRatingEventData> ratings, VideoRatingCancellationReason reason)
        : base(ratings) => Properties["Reason"] = reason.ToString();

    /// <summary>
    /// Json.NET fills the parameter from the JSON property of the same name, ignoring case, so
    /// renaming it would lose the saved values; null adds nothing.
    /// </summary>
    [JsonConstructor]
    private VideoRatingCancelledAmplitudeEvent(Dictionary<string, object>? eventProperties)
    {
        foreach (var (name, value) in eventProperties ?? []) Properties[name] = value;
    }

    public override string Name => "video_rating_canceled";
}
