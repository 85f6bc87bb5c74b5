/*
 * Holds the steps that several crew views share: filling lists with their row views, hiding empty
 * labels, opening a member's profile and counting hidden members.
 */
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Common;

namespace UIManaging.Pages.Crews;

internal static class CrewViewExtensions
{
    public static void ShowIfAny(this Label label, string? text)
    {
        // Null and empty text hide the whole object. The text is still replaced, so a reused row
        // keeps nothing of the previous member.
        label.SceneObject.SetActive(!string.IsNullOrEmpty(text));
        label.Text = text ?? "";
    }

    public static void ShowMembers(this ViewSpawner list, IEnumerable<CrewMemberRowModel> rows) =>
        list.Spawn<CrewMemberRowModel, CrewMemberRow>(rows);

    public static void ShowChoices(this ViewSpawner list, IEnumerable<CrewChoice> choices) =>
        list.Spawn<CrewChoice, CrewChoiceView>(choices);

    public static void OpenProfile(this PageManager pages, CrewMember member) =>
        pages.MoveNext(new UserProfileArgs(member.Group.Id, member.Group.Nickname));

    /// <summary>The server counts the members whom blocking hides, but does not list them.</summary>
    public static int CountBlocked(this CrewModel crew) => Math.Max(0, crew.MembersCount - (crew.Members?.Count ?? 0));
}
