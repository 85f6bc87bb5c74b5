/*
 * Fetches editor settings in three variants that differ only in the end of the url. Each public
 * method picks an ending and passes it to GetEditorSettings, which puts it after
 * "editor-settings/" and asks for a single model. No state is kept, so each call is a new request.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer;

/// <summary>Which features the editors offer for a new video, a remix or a task.</summary>
public interface IEditorSettingsService
{
    Task<Result<EditorsSettings>> GetDefaultSettings(CancellationToken token = default);
    Task<Result<EditorsSettings>> GetRemixSettings(CancellationToken token = default);
    Task<Result<EditorsSettings>> GetSettingForTask(long taskId, CancellationToken token = default);
}

public sealed class EditorSettingsService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), IEditorSettingsService
{
    public Task<Result<EditorsSettings>> GetDefaultSettings(CancellationToken token = default) => GetEditorSettings("default", token);

    public Task<Result<EditorsSettings>> GetRemixSettings(CancellationToken token = default) => GetEditorSettings("remix", token);

    /// <summary>
    /// Task 12 gives the ending "by-task/12", and so the path "editor-settings/by-task/12".
    /// </summary>
    public Task<Result<EditorsSettings>> GetSettingForTask(long taskId, CancellationToken token = default) =>
        GetEditorSettings($"by-task/{taskId}", token);

    /// <summary>
    /// The prefix stands only here, so a change of it reaches all three variants.
    /// </summary>
    private Task<Result<EditorsSettings>> GetEditorSettings(string endPoint, CancellationToken token) =>
        SendRequestForSingleModel<EditorsSettings>(ConcatUrl(Host, "editor-settings/" + endPoint), token);
}
