using Extensions;
using Models;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Finds the event from which a take inherits the cue of an asset.</summary>
public sealed class CueSources(IContext context, IEventTemplateManager eventTemplateManager, ITemplatesContainer templates)
{
    /// <summary>The event of the take's template, when the asset starts as it does there.</summary>
    public Event? GetTemplate(Event take, Func<Event, bool> hasSameAsset)
    {
        // The server may refuse a template, and then it is never cached.
        if (take.TemplateId is not { } id || !templates.Contains(id)) return null;

        var template = templates.GetTemplateEventFromCache(id);
        var continuesTemplate = GetPrevious(hasSameAsset)?.TemplateId == id && eventTemplateManager.LastMadeEvent != take;
        return !continuesTemplate && hasSameAsset(template) ? template : null;
    }

    /// <summary>The level's last event, when the asset goes on from there.</summary>
    public Event? GetPrevious(Func<Event, bool> hasSameAsset) =>
        context.CurrentLevel?.GetLastEvent() is { } previous && hasSameAsset(previous) ? previous : null;
}
