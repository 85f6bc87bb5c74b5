/*
 * Takes a template's title and id from the server, searches the gallery for that title, picks the
 * row with that id, and compares the cast on the stage with the one that RemixWalk gives.
 */
using Extensions;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Feed.Remix;
using UIManaging.Pages.Tasks;

namespace Kavomi.Walk;

/// <summary>Finds a template for two in the gallery, casts it, and comes to the stage with that cast.</summary>
internal sealed class TemplateWalk : Walk
{
    protected override void Run() => VisitAs("sunny", user =>
    {
        var template = user.Await(user.Get<IRavura>().GetEventTemplates(1, 0, characterCount: 2)).Models![0];
        user.Tap("Me");
        user.Tap<CreatePostPageButton>();
        user.WaitFor<TemplateRowItem>();
        user.Watch(1.5);
        user.TakePicture("gallery");
        user.Tap(Target.Of<SearchPanelView>());
        user.Type(template.Title);
        // Rows from before the search may still be there, so the tap waits until those shown all
        // carry the title.
        user.WaitUntil(() => Target.All<TemplateRowItem>().All(item => item.ContextData!.Title.Contains(template.Title)), "the search");
        user.Tap<TemplateRowItem>(item => item.ContextData?.Id == template.Id);
        user.WaitForPage(PageId.VideosBasedOnTemplatePage);
        user.TakePicture("template");
        user.Tap<UseTemplateButton>();
        user.Tap("Use");
        user.WaitFor<CharacterButton>();
        var cast = RemixWalk.Cast(user);
        var editor = new EditorUser(user);
        editor.WaitUntilReady();
        user.TakePictureNow("stage");
        // Both lists of ids are sorted, so who stands in which role doesn't matter.
        Expect(editor.Event.CharacterController.Select(role => role.CharacterId).Order().SequenceEqual(cast.Order()), "the chosen cast");
    });
}
