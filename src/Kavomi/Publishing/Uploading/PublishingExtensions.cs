using Extensions;
using Models;
using Modules.Amplitude;
using Ravura.Models.ClientServer.Assets;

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

    /// <summary>All whose characters play in a level, but not those who have deleted theirs since.</summary>
    public static IEnumerable<long> GetPlayerGroupIds(this Level level) =>
        level.AllCharacterControllers().Select(actor => actor.Character).OfType<CharacterFullInfo>()
            .Select(character => character.GroupId).Distinct();

    /// <summary>The other users among them.</summary>
    public static long[] GetTaggedMemberGroupIds(this Level level, long ownGroupId) =>
        [.. level.GetPlayerGroupIds().Except([PUBLIC_GROUP, ownGroupId])];

    public static void LogVideoCreated(this AmplitudeManager amplitude, long videoId, bool wasSavedToDevice = false)
    {
        var properties = new Dictionary<string, object> { ["Video ID"] = videoId };
        amplitude.LogEventWithEventProperties(VIDEO_CREATED_EVENT, properties);
        if (wasSavedToDevice) amplitude.LogEventWithEventProperties("video_saved_to_device", properties);
    }
}
