using Engine;
using Ravura.AccountVerification;
using Ravura.Authorization;
using Ravura.Encryption;
using Ravura.Files;
using Ravura.Http;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;
using Ravura.Results;
using Ravura.VideoServer;

namespace Ravura;

/// <summary>
/// The one door to the backend. It owns the login, the session and the local caches, and hands every role's calls to the
/// services that it builds at login. Its files are parted by role.
/// </summary>
public sealed partial class ServerRavura : IRavura
{
    private const string ROOT_CACHE_FOLDER = "Cache";

    /// <summary>Clothes whose files are in the cache are put on within one frame.</summary>
    private const ConfigureAwaitOptions AT_ONCE = ConfigureAwaitOptions.ContinueOnCapturedContext;

    /// <summary>However fast the answer is, whoever asks goes on first: else a page could be told something before it is there.</summary>
    private const ConfigureAwaitOptions AFTER_THE_CALLER =
        ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.ForceYielding;

    /// <summary>For which platform the files are that the app asks for.</summary>
    private const Platform FILES_PLATFORM = Platform.Android;

    private readonly RavuraOptions _options;
    private readonly VersionProvider _versionProvider;
    private readonly IUserDataStorage _userDataStorage;
    private readonly AuthServerConfigurations _authServerConfigurations;
    private readonly ISerializer _serializer = new Serializer();
    private readonly HttpTransport _transport;
    private readonly ProxyManager _proxyManager;
    private readonly ICompatibilityService _compatibilityService;

    /// <summary>Makes the requests of the current login, with its token.</summary>
    private IRequestHelper _requestHelper = null!;

    /// <summary>What goes on for a start that was given up gets no answers any more.</summary>
    private bool _isClosed;

    public ServerRavura(RavuraOptions options)
    {
        _ = ProtobufConvert.RegisterAllRecordsAsync();
        _options = options;
        _versionProvider = new VersionProvider(options.Version);
        var keys = options.Backend.EncryptionKey == ""
            ? EncryptionKeys.OfDevice(Path.Combine(options.DataFolder, "device_keys"))
            : new EncryptionKeys(options.Backend.EncryptionKey, options.Backend.EncryptionVector);
        _encryptionService = new EncryptionService(keys);
        _assetReaderProvider = new AssetReaderProvider(_encryptionService);
        _tempFileCache = new TempFileCache(CacheFolder);
        _userDataStorage = new UserDataStorage(options.DataFolder, new DataEncryptionHelper(keys));
        _userDataStorage.Load();
        _lostUploads = new LostUploads(Path.Combine(options.DataFolder, "lost_uploads.json"), options.Clock);
        _authServerConfigurations = new AuthServerConfigurations(options.Backend);
        _transport = new HttpTransport("Ravura v." + Version, OpenResponseCache());
        _compatibilityService = new CompatibilityService(
            _transport, Version, _versionProvider.ApiVersion,
            Enum.GetValues<QMEnvironment>().ToDictionary(next => next, next => _authServerConfigurations.GetConfig(next).IdentityServerURL));
        _proxyManager = new ProxyManager(options.Settings);
        if (_proxyManager.ProxyEnabled) _proxyManager.SetupGlobalForHttpRequests(_transport);
        StartSession();
    }

    public string Version => _versionProvider.RavuraVersion;

    public TimeSpan PingFrequency
    {
        get => _transport.PingFrequency;
        set => _transport.PingFrequency = value;
    }

    public TimeSpan Timeout
    {
        get => _transport.PingTimeout;
        set => _transport.PingTimeout = value;
    }

    public LogLevel LogLevel
    {
        get => _transport.LogLevel;
        set => _transport.LogLevel = value;
    }

    public Guid SessionId { get; private set; }

    public QMEnvironment Environment { get; private set; } = QMEnvironment.Production;

    public QMEnvironment? LastLoggedEnvironment =>
        _userDataStorage.HasSavedData ? (_userDataStorage.UserData ?? _userDataStorage.SignUp)?.QmEnvironment : null;

    public void ChangeEnvironment(QMEnvironment next)
    {
        if (next == Environment)
        {
            Log.Warning($"You are already connected to {Environment}");
            return;
        }

        if (IsLoggedIn) throw new InvalidOperationException("Please logout before changing server");

        EndLogin();
        _countryService = null;
        Environment = next;
    }

    public void Close()
    {
        _isClosed = true;
        var lastLogin = _authService;
        EndLogin();
        _authService = lastLogin; // what its pages put away when they go is still its user's
        CloseAssetsCache();
    }

    public Task<ArrayResult<EnvironmentCompatibilityResult>> GetEnvironmentsCompatibilityData() =>
        _compatibilityService.GetEnvironmentsCompatibilityData();

    private string CacheFolder => Path.Combine(_options.DataFolder, ROOT_CACHE_FOLDER);

    private ResponseCache OpenResponseCache()
    {
        var cache = new ResponseCache(Path.Combine(CacheFolder, "Responses"), _options.Clock);
        Task.Run(cache.CleanUp);
        return cache;
    }

    /// <summary>Services built earlier keep the session that they were built with.</summary>
    private void StartSession()
    {
        SessionId = Guid.NewGuid();
        _requestHelper = CreateRequestHelper();
    }

    private RequestHelper CreateRequestHelper() => new(_transport, _proxyManager, SessionId.ToString(), _options.Settings);

    /// <summary>
    /// New services for every login: they carry its token to the hosts that came with it. Each role builds its own, in its own
    /// file; those of the files come first, since others upload through them.
    /// </summary>
    private void BuildServices(IHostProvider hosts)
    {
        BuildFileServices(hosts);
        _accountVerificationService = new AccountVerificationService(hosts.AuthUrl, _requestHelper, _serializer);
        BuildStartUpServices(hosts);
        BuildCatalogueServices(hosts);
        BuildCharacterServices(hosts);
        BuildLevelServices(hosts);
        BuildTemplateServices(hosts);
        BuildEntityServices(hosts);
        BuildMusicServices(hosts);
        BuildVideoServices(hosts);
        BuildEconomyServices(hosts);
        BuildPeopleServices(hosts);
        BuildCrewServices(hosts);
        BuildChatServices(hosts);
        BuildMediaServices(hosts);
    }

    private Task<TResult> AskForUser<TService, TResult>(
        TService? service, Func<TService, UserProfile, Task<TResult>> operation, CancellationToken token = default)
        where TService : class
        where TResult : Result => Ask(service, present => operation(present, Profile!), token);

    /// <summary>
    /// Asks a service in the name of the signed-in user. When he logs out, or somebody else logs in, it ends as cancelled at once: whoever
    /// waited for the answer would take it for the next user's, and what the next one asks for must not wait behind it.
    /// </summary>
    private async Task<TResult> Ask<TService, TResult>(
        TService? service, Func<TService, Task<TResult>> operation, CancellationToken token = default)
        where TService : class
        where TResult : Result
    {
        var login = _login.Token;
        var answer = AskForAnybody(IsLoggedIn ? service : null, operation, token);
        await ((Task)answer).WaitAsync(login).ConfigureAwait(AT_ONCE | ConfigureAwaitOptions.SuppressThrowing);
        if (!login.IsCancellationRequested) FollowLogin();
        if (login.IsCancellationRequested) return ResultForms.Cancelled<TResult>();

        var result = await answer;
        if (!result.IsRequestCanceled) result.Login = login;
        return result;
    }

    /// <summary>
    /// Every call to a service goes through here: nothing is thrown out of the backend client. A call that ended without an
    /// answer becomes the error form of its result, or the cancelled one when the caller has cancelled.
    /// </summary>
    private async Task<TResult> AskForAnybody<TService, TResult>(
        TService? service, Func<TService, Task<TResult>> operation, CancellationToken token = default)
        where TService : class
        where TResult : Result
    {
        if (_isClosed) return ResultForms.Cancelled<TResult>();
        if (service is null)
        {
            var refusal = ResultForms.Error<TResult>("User not logged");
            refusal.MarkAsUnauthorized();
            return refusal;
        }

        try
        {
            return await operation(service).ConfigureAwait(service is IAssetService ? AT_ONCE : AFTER_THE_CALLER);
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
            return ResultForms.Cancelled<TResult>();
        }
        catch (Exception e)
        {
            return ResultForms.Error<TResult>(e.Message);
        }
    }
}
