using Models;
using Modules.Amplitude;

namespace Navigation.Args;

/// <summary>What the uploads of level videos and gallery videos have in common.</summary>
public static class PublishingExtensions
{
    /// <summary>Spelled as the services know it.</summary>
    public const string VIDEO_CREATED_EVENT = "video_sucessfully_created";

    private const long PUBLIC_GROUP = 1;

    public static long ToPublishTypeId(this PublishingType type) => type == PublishingType.VideoMessage ? 2 : 1;

    public static Dictionary<string, string?> GetLinks(this PublishInfo info) =>
        info.ExternalLinkType == ExternalLinkType.Invalid ? [] : new() { [info.ExternalLinkType.ToString()] = info.ExternalLink };

    /// <summary>The other users whose characters play in a level.</summary>
    public static long[] GetTaggedMemberGroupIds(this Level level, long ownGroupId) =>
    [
        .. level.Event.SelectMany(ev => ev.CharacterController).Select(controller => controller.Character.GroupId)
            .Except([PUBLIC_GROUP, ownGroupId]),
    ];

    public static void LogVideoCreated(this AmplitudeManager amplitude, long videoId, bool wasSavedToDevice = false)
    {
        var properties = new Dictionary<string, object> { ["Video ID"] = videoId };
        amplitude.LogEventWithEventProperties(VIDEO_CREATED_EVENT, properties);
        if (wasSavedToDevice) amplitude.LogEventWithEventProperties("video_saved_to_device", properties);
    }
}
