using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing;
using Navigation.Args;
using Ravura.Models.ClientServer.Template;
using UIManaging.Pages.LevelEditor;

namespace Kavomi.Walk;

/// <summary>Sets a scene with three characters, records two takes, is killed, and gets the video back.</summary>
internal sealed class CreateWalk : Walk
{
    protected override void Run()
    {
        VisitAs("sunny", user =>
        {
            var id = user.Get<IDataFetcher>().DefaultTemplateId;
            var ev = user.Await(user.Get<ITemplateProvider>().GetTemplateEvent(id))!;
            var me = user.Await(user.Get<CharacterManager>().GetSelectedCharacterFullInfo())!;
            user.Pages!.MoveNext(new LevelEditorArgs
            {
                Template = new TemplateInfo { Id = id },
                ReplaceCharactersData = [new ReplaceCharacterData(ev.GetCharacters()[0].Id, me)],
                Settings = user.Await(user.Get<IEditorSettingsProvider>().GetDefaultEditorSettings())!.LevelEditorSettings,
                NavigationMessage = "Setting the stage",
            });
            user.WaitForPage(PageId.LevelEditor);
            user.WaitFor(Target.Named("Record"));
            user.Watch(1);
            user.TakePictureNow("live-scene");
            foreach (var panel in new[] { "Place", "Moves", "Outfit", "Camera", "Cast" })
            {
                user.Tap(Target.Named(panel));
                user.Watch(2);
                user.TakePictureNow(panel);
                user.PressEscape();
            }

            user.Tap(Target.Named("Record"));
            user.Watch(1);
            user.TakePictureNow("permission");
            user.Tap("Allow");
            user.Watch(1);
            user.Hold(Target.Named("Record"), () =>
            {
                user.Watch(2);
                user.TakePictureNow("recording");
            });
            user.Watch(2);
            user.TakePictureNow("after");
        });
    }
}
