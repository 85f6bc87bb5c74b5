/*
 * Takes templates, remixes and drafts through their whole life in one session as "sunny". The
 * steps build on each other: KeepRemixAsDraft leaves a draft open in the editor, PublishAndDelete
 * publishes that draft and deletes the video, and OpenDraftOfDeletedVideo looks for its caption
 * afterwards. Cast fills the casting popup for three of the steps and returns the chosen ids,
 * which the first two compare with what the editor holds. Later steps go to their pages through
 * Pages.MoveNext, so they depend less on where the one before ended.
 */
using Extensions;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.Feed.Remix;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;
using ILevelService = Common.RavuraAdapter.ILevelService;

namespace Kavomi.Walk;

/// <summary>
/// Casts a template for two, remixes a video, keeps that as a draft, edits, publishes and deletes it, and makes a template of a video of
/// one's own.
/// </summary>
internal sealed class RemixWalk : Walk
{
    /// <summary>
    /// Ids 1 to 36 are asked for one by one until a video fits. If none does, First throws and the
    /// walk ends there.
    /// </summary>
    private const int SAMPLE_VIDEOS = 36;
    private const int LONGEST_TEMPLATE_NAME = 25;

    private static Target StartRemix => Target.Named("StartRemix");

    private static Target Picker => Target.Named("FinishCasting");

    protected override void Run() => VisitAs("sunny", user =>
    {
        BeginFromTemplate(user);
        var remix = KeepRemixAsDraft(user);
        PublishAndDelete(user, remix);
        OpenDraftOfDeletedVideo(user, remix);
        StartOver(user);
        MakeTemplate(user);
        OpenHashtag(user);
        RemixFromHome(user);
    });

    private static void BeginFromTemplate(User user)
    {
        // The template must have two roles, as the "2" tapped in the filter below would otherwise
        // hide it.
        var template = user.Await(user.Get<IRavura>().GetEventTemplates(1, 0, characterCount: 2)).Models![0];
        user.Tap<NavBarCreateButton>();
        user.WaitFor<TemplateRowItem>();
        user.Tap(Target.Named("Filter"));
        user.TakePicture("filter");
        user.Tap("2");
        user.Tap(Target.Of<SearchPanelView>());
        user.Type(template.Title);
        user.Watch(1); // on a busy machine the first letters are searched for already, and the list comes anew
        // The pattern asks for at least one row, because All is also true of an empty list, such
        // as one that is still loading.
        user.WaitUntil(
            () => Target.All<TemplateRowItem>().ToArray() is [_, ..] rows && rows.All(row => row.ContextData!.Title.Contains(template.Title)),
            "the search");
        // Chosen by id, since several templates can contain the same title.
        user.Tap<TemplateRowItem>(item => item.ContextData?.Id == template.Id);
        user.WaitForPage(PageId.VideosBasedOnTemplatePage);
        user.TakePicture("template");
        user.Tap<UseTemplateButton>();
        user.Tap("Use");
        var cast = Cast(user);
        var editor = new EditorUser(user);
        editor.WaitUntilReady();
        user.TakePictureNow("stage");
        // Both sides are sorted, so only who is in the cast counts and not who has which role: 7,
        // 3 and 3, 7 are equal.
        Expect(editor.Event.CharacterController.Select(role => role.CharacterId).Order().SequenceEqual(cast.Order()), "the chosen cast");
        Expect(editor.Event.IsGroupFocus(), "the whole cast in the picture");

        user.Tap(Target.Named("Exit"));
        user.Tap(user.Get<UIManaging.Localization.LevelEditorPopupLocalization>().ExitPopupExitOption);
        user.WaitForPage(PageId.VideosBasedOnTemplatePage);
        user.Tap(Target.Named("Back"));
        user.WaitForPage(PageId.CreatePost);
        // On the way back the search must still hold its text and show its result, so the page has
        // to keep its state while the editor is open.
        user.WaitFor<SearchPanelView>(search => search.Text == template.Title);
        user.WaitFor<TemplateRowItem>(item => item.ContextData?.Id == template.Id);
        user.Tap(Target.Named("Back"));
        user.WaitForPage(PageId.Feed);
    }

    /// <summary>
    /// Returns with the saved draft open again and a new caption in it. PublishAndDelete starts
    /// from that state, and OpenDraftOfDeletedVideo recognises the scene by "Mine now".
    /// </summary>
    private static PostRecordUser KeepRemixAsDraft(User user)
    {
        var editor = new PostRecordUser(user);
        BeginAmongRemixes(user);
        var cast = Cast(user);
        editor.WaitUntilReady();
        user.TakePictureNow("remix");
        Expect(editor.Levels.GetRequiredLevel().GetCharacterIds().Order().SequenceEqual(cast.Order()), "the chosen cast");
        // Checked while the editor is still open, since leaving changes what is unfinished. If
        // nothing was kept, the comparison gives null and the check fails.
        Expect(user.Get<UnfinishedVideos>().Find()?.GetCharacterIds().Order().SequenceEqual(cast.Order()) == true, "it kept for the next start");
        user.Tap(Target.Named("Back"));
        user.TakePicture("leaving");
        user.Tap("Save as draft and leave");

        // From here the level comes from the saved draft, so the checks that follow show what
        // saving has preserved.
        editor.OpenLatestDraft();
        Expect(editor.Levels.GetRequiredLevel().RemixedFromLevelId is not null, "a draft that knows its original");
        Expect(editor.Levels.GetRequiredLevel().GetCharacterIds().Order().SequenceEqual(cast.Order()), "the chosen cast in the draft");
        editor.WriteCaption("Mine now");
        return editor;
    }

    private static void BeginAmongRemixes(User user)
    {
        // The videos are fetched lazily, so the requests end at the first match. It must have
        // remixes already, because the page is expected to list one below; a failed answer has no
        // video and doesn't match the pattern.
        var video = Enumerable.Range(1, SAMPLE_VIDEOS).Select(id => user.Await(user.Get<IRavura>().GetVideoAsync(id)).ResultObject)
            .First(video => video is { IsRemixable: true, KPI.Remixes: > 0 });
        user.Pages!.MoveNext(new PreRemixPageArgs(video!));
        user.WaitForPage(PageId.PreRemixPage);
        user.WaitFor<VideoListItem>(item => item.ContextData?.Video?.RemixedFromVideoId == video!.Id);
        user.TakePicture("remixes");
        user.Tap(Target.Named("Original"));
        user.WaitForPage(PageId.Feed);
        user.WaitFor<FeedVideoView>(view => view.ContextData?.Video.Id == video!.Id);
        // Goes back from the original in the feed to the page with the remixes, where StartRemix
        // is.
        user.GoBack();

        user.Tap(StartRemix);
        user.Tap("Use");
        user.WaitFor<CharacterButton>();
        // Closes the casting once without a choice and opens it anew, to see that it can be given
        // up. The method ends with the popup open, as Cast needs it.
        user.Tap(Target.Named("CloseCasting"));
        user.WaitUntilGone(Picker);
        user.Tap(StartRemix);
        user.Tap("Use");
    }

    /// <summary>
    /// Expects the casting popup to be open or on its way. It picks characters until each slot is
    /// filled, and returns their ids in the order of the slots.
    /// </summary>
    private static List<long> Cast(User user)
    {
        List<long> cast = [];
        user.WaitFor<CharacterButton>();
        var slots = user.WaitFor<CharacterSelectionPopup>().SelectedCharacterManager;
        while (!slots.IsComplete)
        {
            // Passes over characters that are refused or already chosen, so each round adds a new
            // one.
            var row = user.WaitFor<CharacterButton>(row => row.ContextData is { IsRefused: false } model && !cast.Contains(model.Character.Id));
            var character = row.ContextData!.Character;
            user.Tap(Target.Of<Button>().Inside(row));
            // Slots count from one: with an empty cast the first character must get slot 1.
            // Waiting here also keeps IsComplete from being read before the tap has taken effect.
            user.WaitUntil(() => slots.GetSlotNumber(character) == cast.Count + 1, "the character in the next slot");
            cast.Add(character.Id);
        }

        user.TakePicture("cast");
        user.Tap(Target.Of<SearchPanelView>().Inside(Target.Of<CharacterSelectionPopup>()));
        // A search without a match empties the list before the picker is tapped, so the choice has
        // to outlast rows that are no longer shown. The callers' checks of the cast would notice a
        // loss.
        user.Type("qqq");
        user.WaitFor("Nobody found");
        user.Tap(Picker);
        return cast;
    }

    private static void PublishAndDelete(User user, PostRecordUser editor)
    {
        user.Tap("Next");
        user.WaitForPage(PageId.PublishPage);
        var publish = new PublishUser(user);
        publish.FinishDescription();
        user.WaitFor<VideoPostOriginalCreatorAttribute>();
        user.TakePicture("publish-draft");
        // Read now, because the label belongs to the publish page. It stays null if the page
        // announces nobody.
        var announced = Target.All<VideoPostTaggedUsersAttribute>().SingleOrDefault()?.GetComponentInChildren<Label>()!.ShownText;
        var video = publish.WaitForVideo(() =>
        {
            user.Tap(PublishUser.PublishButton);
            publish.SkipRating();
        });
        Expect(video.RemixedFromVideoId is not null, "a video that names its original");
        // A label is due only if somebody besides the author is tagged, but the number counts all
        // tagged groups. The author and one friend give "2 in it"; the author alone gives no
        // label.
        var hasOthers = video.TaggedGroups.Exists(tagged => tagged.GroupId != video.GroupId);
        var isRight = hasOthers ? Translation.Says(announced, $"{video.TaggedGroups.Count} in it") : announced is null;
        Expect(isRight, $"{video.TaggedGroups.Count} people, as announced: {announced}");

        user.WaitFor("Your video is live!");
        user.Tap(Target.Named("Video"));
        user.WaitFor<FeedVideoView>(view => view.ContextData?.Video.Id == video.Id && view.IsPlaying);
        user.TakePicture("published");
        OpenOptions(user);
        user.Tap("Template");
        user.WaitFor("Only your own ideas can become templates, not remixes.");
        // Opened again for the deletion, after the refusal of a template.
        OpenOptions(user);
        user.TakePicture("options");
        user.Tap("Delete video");
        user.TakePicture("deletion");
        // Confined to a popup, so that the confirmation is tapped and nothing behind it.
        user.Tap(((Target)"Delete").Inside(Target.Of<BasePopup>()));
        // Asks the server itself until it no longer returns the video, which doesn't depend on
        // what the app shows.
        user.WaitUntil(() => !user.Await(user.Get<IRavura>().GetVideoAsync(video.Id)).IsSuccess, "the end of the video");
    }

    private static void OpenDraftOfDeletedVideo(User user, PostRecordUser editor)
    {
        // The deletion may still be changing the page, and MoveNext should start from one that
        // rests.
        user.WaitUntil(() => !user.Pages!.IsChangingPage, "a page at rest");
        user.Pages!.MoveNext(new UserProfileArgs(showBackButton: false, showNavigationBar: true));
        editor.OpenLatestDraft();
        user.TakePicture("draft-of-deleted-video");
        // This caption was written before publishing, so finding it shows that the draft has
        // outlived its video.
        Expect(editor.Event.Caption.Any(caption => caption.Text == "Mine now"), "the scene of the deleted video, as it was published");
        user.Tap("Next");
        user.WaitForPage(PageId.PublishPage);
        new PublishUser(user).FinishDescription();
        user.Tap("Draft");
        user.WaitForPage(PageId.UserProfile);
    }

    /// <summary>With a video that was made from a template, whose cast is another one.</summary>
    private static void StartOver(User user)
    {
        var video = Enumerable.Range(1, SAMPLE_VIDEOS).Select(id => user.Await(user.Get<IRavura>().GetVideoAsync(id)).ResultObject)
            .First(video => video is { IsRemixable: true, MainTemplate: not null });
        user.WaitUntil(() => !user.Pages!.IsChangingPage, "a page at rest");
        user.Pages!.MoveNext(new PreRemixPageArgs(video!));
        user.Tap(StartRemix);
        user.Tap("Use");
        Cast(user);
        new PostRecordUser(user).WaitUntilReady();
        // The first way back leads from the remix to the recording editor, which still has the
        // remixed scene; the second half of the method goes on there.
        user.Tap(Target.Named("Back"));
        user.Tap("Undo changes and go back");

        var editor = new EditorUser(user);
        editor.WaitUntilReady();
        // Read before starting over, as the editor has to come back to this same state after it.
        var takes = editor.Takes;
        user.Tap(Target.Named("Exit"));
        user.Tap("Delete and start over");
        editor.WaitForTakes(takes);
        user.TakePicture("started-over");
        user.Tap(Target.Named("Exit"));
        user.Tap("Leave");
        user.WaitForPage(PageId.PreRemixPage);
    }

    /// <summary>As a card of the home page offers it. Who changes nothing comes back there.</summary>
    private static void RemixFromHome(User user)
    {
        // One character is enough here, since only the user's selected one is handed over below.
        var video = Enumerable.Range(1, SAMPLE_VIDEOS).Select(id => user.Await(user.Get<IRavura>().GetVideoAsync(id)).ResultObject)
            .First(video => video is { IsRemixable: true, CharactersCount: 1 })!;
        var level = user.Await(user.Get<ILevelService>().GetLevelAsync(video.LevelId!.Value)).Level!;
        var character = user.Await(user.Get<CharacterManager>().GetSelectedCharacterFullInfo())!;
        user.Pages!.MoveNext(new HomePageArgs());
        user.WaitForPage(PageId.HomePage);
        // Popups that the home page brings up by itself would lie over the editor's buttons.
        user.Get<PopupManager>().CloseAllPopups();
        user.Get<IScenarioManager>().ExecuteLevelRemixingSocialAction(Guid.Empty, 0, level, video.Id, [character]);
        new PostRecordUser(user).WaitUntilReady();
        user.Tap(Target.Named("Back"));
        user.Tap("Undo changes and go back");
        // Nothing was changed, so going back must end at the home page, where the remix began, and
        // not at a page for recording.
        user.WaitForPage(PageId.HomePage);
    }

    /// <summary>
    /// Needs a video in the feed. Only the start of the symbol's name is compared, so variants of
    /// the icon match too.
    /// </summary>
    private static void OpenOptions(User user) =>
        user.Tap(Target.Of<Icon>(icon => icon.Symbol.StartsWith("dots-three")).Inside(Target.Of<FeedVideoView>()));

    private static void OpenHashtag(User user)
    {
        // The most used of up to 20 hashtags is the likeliest to have a video for the list awaited
        // below.
        var hashtag = user.Await(user.Get<IRavura>().GetHashtags(null, 0, 20)).Models!.MaxBy(hashtag => hashtag.UsageCount)!;
        user.Pages!.MoveNext(VideosBasedOnHashtagPageArgs.For(hashtag));
        user.WaitFor("#" + hashtag.Name);
        user.WaitFor<VideoListItem>(item => item.ContextData?.Video?.Hashtags?.Exists(one => one.Id == hashtag.Id) == true);
        user.TakePicture("hashtag");
        user.WaitFor("Make one with this hashtag");
    }

    private static void MakeTemplate(User user)
    {
        user.WaitUntil(() => !user.Pages!.IsChangingPage, "a page at rest");
        user.Pages!.MoveNext(new UserProfileArgs(showBackButton: false, showNavigationBar: true));
        user.WaitForPage(PageId.UserProfile);
        // Needs a public video of one's own that has no template yet and allows one, or the option
        // wouldn't lead to the page for its name.
        user.Tap<ProfileVideoListItem>(item => item.ContextData?.Video is
        {
            Access: VideoAccess.Public, GeneratedTemplateId: null, TemplateFromVideo.AllowFeature: true,
        });
        user.WaitForPage(PageId.Feed);
        OpenOptions(user);
        user.Tap("Template");
        user.WaitForPage(PageId.EditTemplateFeed);
        user.Tap(Target.Of<InputField>());
        // Erases as many characters as the longest name can have, so the field is empty whatever
        // it held. A higher limit for names has to be followed here.
        user.Erase(LONGEST_TEMPLATE_NAME); // that of the template which the video was made from
        user.Type("Hey");
        user.Tap(Target.Named("SaveTemplateName"));
        user.WaitFor("Use at least 4 characters");
        user.TakePicture("name-too-short");
        user.Tap(Target.Of<InputField>());
        // Typed after the three letters that were refused, so the refusal must leave the field as
        // it was: "Hey" becomes "Hey you two".
        user.Type(" you two");
        user.Tap(Target.Named("SaveTemplateName"));
        user.WaitForPage(PageId.VideosBasedOnTemplatePage);
        user.WaitFor("Hey you two");

        user.Tap(Target.Named("TemplateMenu"));
        user.Tap("Rename template");
        user.WaitForPage(PageId.EditTemplateFeed);
        user.Tap(Target.Of<InputField>());
        // Nothing is erased this time, because the field has to open with the present name for
        // "Hey you two!" to come out.
        user.Type("!");
        user.Tap(Target.Named("SaveTemplateName"));
        user.WaitFor("Hey you two!");
        user.TakePicture("renamed");
        // The pattern wants exactly one result. The mark at the end is part of the filter, so the
        // old name wouldn't do.
        Expect(user.Await(user.Get<IRavura>().GetEventTemplates(1, 0, filter: "Hey you two!")).Models is [_], "the new name on the server");
    }
}
