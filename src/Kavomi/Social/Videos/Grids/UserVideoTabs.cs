using Ravura.Services.UserProfile;
using UIManaging.Common.Abstract.Tabs;

namespace UIManaging.Common;

/// <summary>The tabs above a user's videos, each with a picture and the number of videos in it.</summary>
internal static class UserVideoTabs
{
    public const int POSTS = 0;

    /// <summary>Videos that were made for challenges.</summary>
    public const int TASKS = 1;

    /// <summary>Videos of others in which the user is tagged.</summary>
    public const int TAGGED = 2;

    public static TabModel[] Make(int posts, ProfileKPI counts) =>
    [
        new(POSTS, $"<sprite=1> {posts}"),
        new(TASKS, $"<sprite=2> {counts.TaskVideoCount}"),
        new(TAGGED, $"<sprite=0> {counts.TaggedInVideoCount}"),
    ];
}
