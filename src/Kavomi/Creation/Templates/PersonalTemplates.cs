using Common;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Modules.VideoStreaming.Feed;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace UIManaging.Common;

/// <summary>
/// The templates that the server picks for the user, from the first on without gaps. The first page is there before he asks.
/// </summary>
public sealed class PersonalTemplates : IStartupPrefetch, IUserDataOwner, IVideoUploadingListener
{
    private const int WAIT_MS = 30;

    private readonly IEntitiesRavura _ravura;
    private readonly AmplitudeManager _amplitudeManager;
    private List<TemplateInfo> _cache = [];
    private bool _isLoading;

    public PersonalTemplates(IEntitiesRavura ravura, AmplitudeManager amplitudeManager, IBlockedAccountsManager blockedAccounts)
    {
        (_ravura, _amplitudeManager) = (ravura, amplitudeManager);
        blockedAccounts.AccountBlocked += _ => Forget();
        blockedAccounts.AccountUnblocked += _ => Forget();
    }

    /// <summary>Null when the request failed.</summary>
    public async Task<TemplateInfo[]?> GetPersonalisedTemplates(int skip, int take, CancellationToken token = default)
    {
        if (_isLoading) await TaskExtensions.DelayWithoutThrowingCancellingException(WAIT_MS, token);
        if (token.IsCancellationRequested) return null;
        if (_cache.Count >= skip + take || (skip == 0 && _cache.Count > 0)) return [.. _cache.Skip(skip).Take(take)];

        var cache = _cache;
        TemplateInfo[] known = [.. cache.Skip(skip)];
        var start = skip + known.Length;
        _isLoading = true;
        var result = await _ravura.GetPersonalEventTemplates(
            take - known.Length, start, _amplitudeManager.MlExperimentVariantsHeader?.ToDictionary(), token);
        _isLoading = false;
        if (result.IsError && !result.FailedWith(":403"))
            Log.Error("Failed to download templates. Reason: " + result.ErrorMessage);
        if (!result.IsSuccess) return null;

        // Another request may have brought the same ones meanwhile.
        if (cache.Count == start) cache.AddRange(result.Models);
        return [.. known, .. result.Models];
    }

    /// <summary>For when the user has made or deleted a template, which his next visit is to show.</summary>
    public void Forget() => _cache = [];

    void IStartupPrefetch.OnCriticalDataLoaded() => _ = GetPersonalisedTemplates(0, Constants.Templates.TEMPLATE_PAGE_SIZE);

    void IUserDataOwner.ClearUserData() => Forget();

    void IVideoUploadingListener.OnVideoUploaded(Video video)
    {
        if (video.GeneratedTemplateId is not null) Forget();
    }
}
