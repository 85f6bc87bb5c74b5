using Modules.AssetsStoraging.Core;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Fetches at start-up what the first editor would otherwise wait for.</summary>
public sealed class EditorPrefetch(IEditorSettingsProvider settingsProvider, IMovementTypeThumbnailsProvider thumbnailsProvider)
    : IStartupPrefetch
{
    public async void OnCriticalDataLoaded()
    {
        thumbnailsProvider.FetchMovementTypeThumbnails();
        try
        {
            await settingsProvider.FetchDefaultEditorSettings();
        }
        catch (InvalidOperationException exception)
        {
            Log.Warning(exception.Message); // the flow asks again when the editor is opened
        }
    }
}
