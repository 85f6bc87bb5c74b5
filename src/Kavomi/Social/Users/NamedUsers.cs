using Engine.Input;
using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Common;

/// <summary>Leads from the people who are named in a text to their profiles.</summary>
public sealed class NamedUsers(PageManager pageManager)
{
    private const string LINK_START = "mention:";

    public static string Link(long groupId, string text) => $"<link=\"{LINK_START}{groupId}\">{text}</link>";

    /// <summary>False when nobody is named where the user has tapped.</summary>
    public bool OpenTapped(Label label)
    {
        if (label.FindLink(InputQueue.Current.PointerPosition) is not { } link) return false;
        if (!link.Id.StartsWith(LINK_START, StringComparison.Ordinal) || !long.TryParse(link.Id[LINK_START.Length..], out var groupId))
            return false;

        if (!pageManager.IsChangingPage) pageManager.MoveNext(new UserProfileArgs(groupId, nickname: null));
        return true;
    }
}
