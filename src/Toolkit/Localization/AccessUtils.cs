/*
 * Chooses a term key for an access level and looks its text up in Terms.Current at each call.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;

namespace UIManaging.Localization;

/// <summary>What the levels of access are called.</summary>
public static class AccessUtils
{
    /// <summary>
    /// A value without its own case reads as tagged.
    /// </summary>
    public static string ToText(VideoAccess access) => Terms.Current.Get(access switch
    {
        VideoAccess.Public => "VIDEO_ACCESS_PUBLIC",
        VideoAccess.ForFriends => "VIDEO_ACCESS_FRIENDS",
        VideoAccess.ForFollowers => "VIDEO_ACCESS_FOLLOWERS",
        VideoAccess.Private => "VIDEO_ACCESS_PRIVATE",
        _ => "VIDEO_ACCESS_TAGGED",
    });

    /// <summary>
    /// Anything but Private reads as friends.
    /// </summary>
    public static string ToText(CharacterAccess access) =>
        Terms.Current.Get(access == CharacterAccess.Private ? "CHARACTER_ACCESS_PRIVATE" : "CHARACTER_ACCESS_FRIENDS");
}
