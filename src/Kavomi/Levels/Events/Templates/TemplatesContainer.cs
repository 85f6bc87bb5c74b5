using Common;
using Common.ModelsMapping;
using Extensions;
using Models;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace Modules.LevelManaging.Editing;

public interface ITemplateProvider
{
    /// <exception cref="InvalidOperationException">It was never fetched.</exception>
    Event GetTemplateEventFromCache(long templateId);

    /// <summary>Null when it cannot be fetched; the reason has then been shown or logged.</summary>
    /// <param name="isAwaited">The user has tapped for it, and hears of each failure.</param>
    Task<Event?> GetTemplateEvent(long templateId, bool isAwaited = false);
}

public static class TemplateProviderExtensions
{
    /// <summary>For work that cannot go on without the template.</summary>
    public static async Task<Event> GetRequiredTemplateEvent(this ITemplateProvider provider, long templateId) =>
        await provider.GetTemplateEvent(templateId) ?? throw new InvalidOperationException($"Failed to download template: {templateId}");
}

public interface ITemplatesContainer : ITemplateProvider
{
    void Add(long templateId, Event ev);

    bool Contains(long templateId);

    void Clear();

    /// <summary>Templates that are closed to the user, or gone, are skipped; any other error ends the task.</summary>
    Task FetchFromServer(params long[] templates);
}

/// <summary>Keeps the event of each template that was fetched.</summary>
public sealed class TemplatesContainer(IEntitiesRavura ravura, IMapper mapper, SnackBarHelper snackBarHelper)
    : ITemplatesContainer, IUserDataOwner
{
    private const string FORBIDDEN_MARK = ":403";

    private readonly Dictionary<long, Event> _cache = [];

    public Event GetTemplateEventFromCache(long templateId) =>
        _cache.GetValueOrDefault(templateId)
        ?? throw new InvalidOperationException($"Templates cache has not cached Template {templateId}");

    public async Task<Event?> GetTemplateEvent(long templateId, bool isAwaited = false)
    {
        if (!Contains(templateId) && await Fetch(templateId) is { IsError: true } failure) Tell(templateId, failure, isAwaited);
        return _cache.GetValueOrDefault(templateId);
    }

    public void Add(long templateId, Event ev) => _cache.TryAdd(templateId, ev);

    public bool Contains(long templateId) => _cache.ContainsKey(templateId);

    public void Clear() => _cache.Clear();

    /// <summary>Some templates are only for users with the premium pass.</summary>
    public void ClearUserData() => Clear();

    public async Task FetchFromServer(params long[] templates)
    {
        foreach (var templateId in templates.Where(id => !Contains(id)))
        {
            var result = await Fetch(templateId);
            if (result.IsError && !result.FailedWith(FORBIDDEN_MARK) && !result.IsGone)
                throw new InvalidOperationException(Describe(templateId, result));
        }
    }

    private static string Describe(long templateId, Result failure) =>
        $"Can't fetch event data for template. Template id: {templateId}. Reason: {failure.ErrorMessage}";

    private async Task<Result> Fetch(long templateId)
    {
        var result = await ravura.GetEventForEventTemplate(templateId);
        if (result.IsSuccess) Add(templateId, mapper.Map(result.Model).GetTemplateEvent());
        return result;
    }

    private void Tell(long templateId, Result failure, bool isAwaited)
    {
        if (failure.FailedWith(Constants.ErrorMessage.ASSET_INACCESSIBLE_IDENTIFIER))
        {
            snackBarHelper.ShowAssetInaccessibleSnackBar();
            return;
        }

        Log.Error(Describe(templateId, failure));
        if (!isAwaited) return;

        snackBarHelper.ShowFailSnackBar(Terms.Current.Get(
            failure.FailedWith(FORBIDDEN_MARK) ? "TEMPLATE_NEEDS_PASS"
            : failure.IsGone ? "FEED_TEMPLATE_NOT_AVAILABLE_SNACKBAR_MESSAGE" : "REQUEST_NOT_ANSWERED"));
    }
}
