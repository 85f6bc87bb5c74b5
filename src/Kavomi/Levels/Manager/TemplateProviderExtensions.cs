using Models;

namespace Modules.LevelManaging.Editing.LevelManagement;

public static class TemplateProviderExtensions
{
    /// <summary>For work that cannot go on without the template.</summary>
    public static async Task<Event> GetRequiredTemplateEvent(this ITemplateProvider provider, long templateId) =>
        await provider.GetTemplateEvent(templateId) ?? throw new InvalidOperationException($"Failed to download template: {templateId}");
}
