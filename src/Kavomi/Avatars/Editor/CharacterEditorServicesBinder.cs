/*
 * Registers the editor's response cache, prompts, character saver and room animations with the
 * container for injection.
 */
namespace UIManaging.Pages.UmaEditorPage.Ui;

internal sealed class CharacterEditorServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<WardrobesResponsesCache>();
        container.Bind<WardrobePrompts>();
        container.Bind<CharacterSaver>();
        container.Bind<RoomAnimations>();
    }
}
