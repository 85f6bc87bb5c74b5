/*
 * Checks in five languages that the program's own texts fit where they stand. For each language,
 * Run sets the culture and then makes two visits, one for the popups in the gallery and one for
 * the pages as sunny. After each popup or page, Look adds the labels that are cut off to _cut. The
 * only check of that list comes at the very end, so one report names the findings of all
 * languages.
 */
using System.Globalization;
using Engine.Files;
using Kavomi.Gallery;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.AvatarPage;
using UIManaging.Pages.Chats;
using UIManaging.Pages.ContactsPage;
using UIManaging.Pages.CreatorScore;
using UIManaging.Pages.Crews;
using UIManaging.Pages.DiscoverPeoplePage;
using UIManaging.Pages.Discovery;
using UIManaging.Pages.SeasonPage;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>Opens popups and pages in each language. No text of the program is cut off or runs out of its button.</summary>
internal sealed class LanguagesWalk : Walk
{
    /// <summary>
    /// How much wider than its button a text may be. In a button 100 wide, a text of 101.5 passes
    /// and one of 102.5 is reported.
    /// </summary>
    private const float TOLERANCE = 2;
    private const double SECONDS_UNTIL_SHOWN = 0.1;
    private const double SECONDS_UNTIL_FILLED = 0.6;

    private static readonly string[] LANGUAGES = ["en", "de", "fr", "pt", "es"];

    private readonly List<string> _cut = [];

    protected override void Run()
    {
        foreach (var language in LANGUAGES)
        {
            // Set for this thread and as the default for others, and before the visits, so that
            // what they build starts in this language.
            CultureInfo.CurrentUICulture = CultureInfo.DefaultThreadCurrentUICulture = new CultureInfo(language);
            Visit(user => OpenPopups(user, language), "gallery");
            VisitAs("sunny", user => OpenPages(user, language));
        }

        Expect(_cut.Count == 0, "every text to be there whole, but these are cut off:\n" + string.Join('\n', _cut));
    }

    /// <summary>
    /// Made anew on each visit, because the feed needs the VideoManager of the running session.
    /// </summary>
    private static PageArgs[] Pages(User user) =>
    [
        new HomePageArgs(), new UserProfileArgs(showBackButton: true, showNavigationBar: true), new InboxPageArgs(),
        new NotificationPageArgs(),
        new DiscoveryPageArgs(), new DiscoverPeoplePageArgs(), new UserFollowersPageArgs(),
        new EditProfilePageArgs(), new AppSettingsPageArgs(), new ManageAccountPageArgs(), new PrivacySettingsPageArgs(),
        new BlockedAccountsPageArgs(), new SeasonPageArgs(SeasonPageArgs.Tab.Rewards), new SeasonPageArgs(SeasonPageArgs.Tab.Quests),
        new CreatorScorePageArgs(), new TasksPageArgs(), new CrewPageArgs(), new CrewSearchPageArgs(), new CreatePostPageArgs(),
        new UmaAvatarArgs(), new GeneralFeedArgs(user.Get<VideoManager>()), new ContactsPageArgs(),
    ];

    private void OpenPopups(User user, string language)
    {
        user.ExpectErrors(""); // the gallery has no server
        var popups = user.World.Scenes.FindComponent<PopupManager>()!;
        foreach (var popup in GalleryPopups.CreatePopups(user.World.Scenes.Find("Gallery")!.Container!))
        {
            popups.ShowPopup(popup, onTop: true);
            user.Watch(SECONDS_UNTIL_SHOWN);
            Look(language, popup.PopupType.ToString());
            // Look goes through all labels, so a popup left open would be reported again under the
            // name of the next one.
            popups.CloseAllPopups();
        }
    }

    private void OpenPages(User user, string language)
    {
        foreach (var page in Pages(user))
        {
            user.Pages!.MoveNext(page);
            user.WaitForPage(page.TargetPage);
            user.Get<PopupManager>().CloseAllPopups(); // rewards that wait for the user would cover each page
            user.Watch(SECONDS_UNTIL_FILLED);
            user.TakePictureNow($"{language}-{page.TargetPage}");
            Look(language, page.TargetPage.ToString());
        }
    }

    private void Look(string language, string place)
    {
        // Holds the program's texts in the current language. Only a label whose whole text equals
        // one of them is judged, so names and messages from users are passed over.
        var texts = new TextTable(ContentFolder.PathOf("texts")).In(Terms.Current.Language).Values.ToHashSet();
        // Distinct works on the finished lines, so a text that is cut several times in one place
        // is reported once.
        _cut.AddRange(Target.All<Label>()
            .Where(label => texts.Contains(label.Text) && Reach.IsShown(label.SceneObject) && !IsLastMessage(label) && IsCut(label))
            .Select(label => $"{language} {place}: {label.ShownText}").Distinct());
    }

    /// <summary>The inbox shows only how it begins, also of what the server has said.</summary>
    private static bool IsLastMessage(Label label) => label.SceneObject.GetComponentInParent<ChatItemView>() is not null;

    private static bool IsCut(Label label)
    {
        if (label.IsCut) return true;
        // Without a button around it, or without letters, a text has nothing to run out of.
        if (label.SceneObject.GetComponentInParent<Button>() is not { } button || label.Letters is not [_, ..] letters) return false;

        // Measures from the leftmost edge of any letter to the rightmost, so it also works for
        // several lines, where the last letter need not be the furthest right.
        return letters.Max(letter => letter.Right) - letters.Min(letter => letter.Left) > ((RectTransform)button.Transform)
            .Width + TOLERANCE;
    }
}
