using Extensions;
using Ravura.Models.ClientServer;

namespace UIManaging.Pages.VideoMessage;

/// <summary>The emotions that a character can act out; asked for once.</summary>
public sealed class EmotionsProvider(IClientServerRavura ravura)
{
    private const int EMOTIONS_TO_LOAD_COUNT = 50;

    private Emotion[]? _cachedEmotions;
    private Task? _loading;

    /// <summary>None when the request failed; the next call then asks again.</summary>
    public async Task<Emotion[]> GetEmotionsAsync(CancellationToken token = default)
    {
        while (!token.IsCancellationRequested && _loading is { IsCompleted: false } running)
            await running.WaitWithoutThrowing(token);
        if (_cachedEmotions is null && !token.IsCancellationRequested) await (_loading = Load(token));
        return _cachedEmotions ?? [];
    }

    private async Task Load(CancellationToken token)
    {
        var result = await ravura.GetEmotionsAsync(EMOTIONS_TO_LOAD_COUNT, 0, token);
        if (result.IsSuccess) _cachedEmotions = result.Models;
    }
}
