using Common;
using Common.Exceptions;
using Extensions;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Everything that the server offers as a background, page by page. What has come stays for the life of the app.</summary>
public sealed class SetLocationBackgroundListProvider(IClientServerRavura ravura, int pageSize = Constants.VideoMessage.BACKGROUNDS_PAGE_SIZE)
{
    private readonly List<IBackgroundOption> _cachedBackgrounds = [];
    private Task? _loading;

    public int PageSize => pageSize;

    public bool HasCached => _cachedBackgrounds.Count > 0;

    public IReadOnlyList<IBackgroundOption> CachedBackgrounds => _cachedBackgrounds;

    /// <summary>Answers all that is known from this page on; nothing when the request was cancelled or has failed.</summary>
    public async Task<IBackgroundOption[]> GetSetLocationBackgrounds(int pageIndex, CancellationToken token = default)
    {
        while (!token.IsCancellationRequested && _loading is { IsCompleted: false } running)
            await running.WaitWithoutThrowing(token);
        if (token.IsCancellationRequested) return [];

        var first = pageIndex * PageSize;
        if (_cachedBackgrounds.Count > first) return [.. _cachedBackgrounds.Skip(first)];

        var loading = Load(first, token);
        _loading = loading;
        return await loading;
    }

    private async Task<IBackgroundOption[]> Load(int skip, CancellationToken token)
    {
        var result = await ravura.GetSetLocationBackgroundOptionsAsync(PageSize, skip, token);
        if (result.IsError) DebugHelper.LogSilentError("Failed to load set location backgrounds");
        if (!result.IsSuccess) return [];

        _cachedBackgrounds.AddRange(result.Model.Options);
        return result.Model.Options;
    }
}
