using System.Globalization;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Results;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Which features the editors offer in each creation context; null when the server withholds them or the caller gave up.</summary>
public interface IEditorSettingsProvider
{
    Task<EditorsSettings?> GetDefaultEditorSettings(CancellationToken token = default);

    /// <summary>Only fills the cache, so that the first editor opens without a wait.</summary>
    Task FetchDefaultEditorSettings(CancellationToken token = default);

    Task<EditorsSettings?> GetRemixEditorSettings(CancellationToken token = default);

    Task<EditorsSettings?> GetEditorSettingsForTask(long taskId, CancellationToken token = default);
}

/// <summary>Keeps each answer for the whole run: the settings belong to the context, not to the user.</summary>
public sealed class EditorSettingsProvider(IEditorSettingsRavura ravura) : IEditorSettingsProvider
{
    private const string FORBIDDEN = ":403";

    private readonly Dictionary<string, EditorsSettings> _cache = [];

    public Task<EditorsSettings?> GetDefaultEditorSettings(CancellationToken token = default) =>
        GetSettings(() => ravura.GetDefaultSettings(token), CacheKey.DEFAULT);

    public Task FetchDefaultEditorSettings(CancellationToken token = default) => GetDefaultEditorSettings(token);

    public Task<EditorsSettings?> GetRemixEditorSettings(CancellationToken token = default) =>
        GetSettings(() => ravura.GetRemixSettings(token), CacheKey.REMIX);

    public Task<EditorsSettings?> GetEditorSettingsForTask(long taskId, CancellationToken token = default) =>
        GetSettings(() => ravura.GetSettingForTask(taskId, token), CacheKey.TaskKey(taskId));

    private async Task<EditorsSettings?> GetSettings(Func<Task<Result<EditorsSettings>>> ravuraMethod, string cacheKey)
    {
        if (_cache.TryGetValue(cacheKey, out var cached)) return cached;

        var result = await ravuraMethod();
        if (result.IsSuccess) return _cache[cacheKey] = result.Model;
        if (result.IsRequestCanceled || result.FailedWith(FORBIDDEN)) return null;

        throw new InvalidOperationException("Failed getting editor settings. Reason: " + result.ErrorMessage);
    }

    private static class CacheKey
    {
        public const string DEFAULT = "default";
        public const string REMIX = "remix";

        public static string TaskKey(long taskId) => taskId.ToString(CultureInfo.InvariantCulture);
    }
}
