using UIManaging.Localization;

namespace Modules.AssetsStoraging.Core;

/// <summary>Brings the server's table of texts into the cache and, once in a run, into use.</summary>
public sealed class LocalizationSetup(IClientServerRavura ravura)
{
    /// <summary>A table of the server is in use.</summary>
    public bool IsLocalizationDataSetup { get; private set; }

    /// <summary>False when there is no table, neither new nor from an earlier run.</summary>
    public async Task<bool> FetchLocalization(bool autoApply)
    {
        var result = await ravura.GetLocalizationData(Terms.GetIsoFromSystemLanguage());
        if (result.IsRequestCanceled) return false; // whoever logs in anew asks again
        if (result.IsError) Log.Error("Failed to fetch localization data. Reason: " + result.ErrorMessage);

        if (result.UnstoredTexts is { } texts)
        {
            if (autoApply) Apply(() => texts);
            return true;
        }

        var path = result.IsError ? result.LastCachedFilePath : result.LastVersionFilePath;
        if (string.IsNullOrEmpty(path))
        {
            Log.Error("Localization file path is empty.");
            return false;
        }

        if (autoApply) Apply(() => File.ReadAllText(path));
        return true;
    }

    public void ApplyLastCacheLocalizationDataImmediate()
    {
        if (!IsLocalizationDataSetup && ravura.HasCached(Terms.GetIsoFromSystemLanguage(), out var path)) Apply(() => File.ReadAllText(path));
    }

    private void Apply(Func<string> readTable)
    {
        if (IsLocalizationDataSetup) return;

        try
        {
            Terms.Current.Merge(readTable());
            IsLocalizationDataSetup = true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Error("Failed to import localization data. Reason: " + exception.Message);
        }
    }
}
