using Modules.AssetsStoraging.Core;

namespace Modules.LevelManaging.Editing;

/// <summary>Has the template ready that each new level begins with.</summary>
internal sealed class DefaultTemplatePrefetch(ITemplatesContainer templates, IMetadataProvider metadata) : IStartupPrefetch
{
    public async void OnCriticalDataLoaded()
    {
        if (metadata.DefaultTemplateId == 0) return;

        try
        {
            await templates.FetchFromServer(metadata.DefaultTemplateId);
        }
        catch (InvalidOperationException exception)
        {
            // Whoever needs it asks again.
            Log.Warning(exception.Message);
        }
    }
}
