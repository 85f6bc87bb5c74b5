using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.NotificationServer;

/// <summary>What has happened to the user.</summary>
public interface INotificationService
{
    /// <summary>Newest first; those of a kind that this app does not know are left out.</summary>
    Task<ArrayResult<NotificationBase>> MyLatestNotifications(int? top = null, CancellationToken token = default);

    Task<Result> MarkNotificationsAsRead(long[] notificationIds);
}

public sealed class NotificationService(string hostUrl, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(hostUrl, requestHelper, serializer), INotificationService
{
    private static readonly JsonSerializer READER =
        JsonSerializer.Create(new JsonSerializerSettings { DateTimeZoneHandling = DateTimeZoneHandling.Utc });

    private static readonly Dictionary<string, Type> RECORDS = new()
    {
        ["NewFollower"] = typeof(NewFollowerNotification),
        ["NewLikeOnVideo"] = typeof(NewLikeOnVideoNotification),
        ["YouTaggedOnVideo"] = typeof(YouTaggedOnVideoNotification),
        ["YourVideoRemixed"] = typeof(YourVideoRemixedNotification),
        ["NewFriendVideo"] = typeof(NewFriendVideoNotification),
        ["NewCommentOnVideo"] = typeof(NewCommentOnVideoNotification),
        ["NewCommentOnVideoYouHaveCommented"] = typeof(NewCommentOnVideoYouHaveCommentedNotification),
        ["YourVideoConverted"] = typeof(YourVideoConversionCompletedNotification),
        ["VideoDeleted"] = typeof(VideoDeletedNotification),
        ["NewMentionInCommentOnVideo"] = typeof(NewMentionInCommentOnVideo),
        ["NewMentionOnVideo"] = typeof(NewMentionOnVideoNotification),
        ["NewStatusReached"] = typeof(NewStatusReachedNotification),
        ["NewLevelReached"] = typeof(NewLevelReachedNotification),
        ["SeasonQuestAccomplished"] = typeof(SeasonQuestAccomplishedNotification),
        ["InvitationAccepted"] = typeof(InvitationAcceptedNotification),
        ["NonCharacterTagOnVideo"] = typeof(YouTaggedOnVideoNotification),
        ["BattleResultCompleted"] = typeof(StyleBattleResultCompletedNotification),
        ["CrewInvitationReceived"] = typeof(CrewInvitationReceivedNotification),
        ["CrewJoinRequestAccepted"] = typeof(CrewJoinRequestAcceptedNotification),
        ["CrewJoinRequestReceived"] = typeof(CrewJoinRequestReceivedNotification),
        ["FriendJoinedCrew"] = typeof(FriendJoinedCrewNotification),
        ["VideoRatingCompleted"] = typeof(RatedVideoNotification),
        ["VideoStyleTransformed"] = typeof(VideoStyleTransformedNotification),
    };

    public async Task<ArrayResult<NotificationBase>> MyLatestNotifications(int? top = null, CancellationToken token = default)
    {
        var url = ConcatUrl(Host, "notifications") + (top is null ? "" : $"?$top={top}");
        var response = await SendAsync(HttpMethod.Get, url, token: token).ConfigureAwait(false);
        return response.IsSuccess
            ? new ArrayResult<NotificationBase>([.. Read(response.DataAsText)])
            : new ArrayResult<NotificationBase>(response.DataAsText, response.StatusCode);
    }

    public Task<Result> MarkNotificationsAsRead(long[] notificationIds) =>
        SendPutRequest(ConcatUrl(Host, "notifications/mark-as-read"), notificationIds);

    private static IEnumerable<NotificationBase> Read(string json)
    {
        // Dates stay text until the records are filled, which read them as UTC.
        using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
        foreach (var item in JArray.Load(reader).OfType<JObject>())
        {
            if (item["notificationType"] is not JValue { Value: string type } || !RECORDS.TryGetValue(type, out var record)) continue;

            if (ReadRecord(item, record) is { } notification) yield return notification;
        }
    }

    /// <summary>Null for a broken one, which must not hide all others.</summary>
    private static NotificationBase? ReadRecord(JObject item, Type record)
    {
        try
        {
            return (NotificationBase?)item.ToObject(record, READER);
        }
        catch (JsonException exception)
        {
            Log.Error($"The notification {item["id"]} cannot be read: {exception.Message}");
            return null;
        }
    }
}
