using System.Net;
using System.Net.Http.Headers;
using System.Text;
using Engine;
using Models.Client;
using Newtonsoft.Json;
using Ravura.Authorization.Models;
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.Authorization;

/// <summary>How this app on this device presents itself to an identity server.</summary>
public sealed record ClientIdentity(string DeviceId, string ClientIdAndSecret);

/// <summary>Logs in, holds the token of the login and the profile and hosts that came with it.</summary>
public sealed partial class AuthService(
    IRequestHelper requestHelper, ISerializer serializer, string apiVersion, AuthConfig config, ClientIdentity client)
    : ServiceBase(requestHelper, serializer), IAuthService
{
    public const string DEVICE_ID_HEADER = "X-Device-Id";

    public string ApiVersion { get; } = apiVersion;

    public AuthConfig Config { get; } = config;

    public QMEnvironment Environment => Config.Environment;

    public string AuthUrl => Config.IdentityServerURL.AddApiVersion(ApiVersion);

    public UserProfile Profile { get; } = new();

    public AuthToken? Token
    {
        get;
        private set
        {
            field = value;
            RequestHelper.SetToken(value, Renewal);
        }
    }

    public bool IsLoggedIn => Token is not null;

    public bool HasEnded { get; private set; }

    public string MainServerHost { get; private set; } = "";
    public string ClientServerHost { get; private set; } = "";
    public string AssetManagerServerHost { get; private set; } = "";
    public string AssetSeverHost { get; private set; } = "";
    public string UserServerHost { get; private set; } = "";
    public string VideoServerHost { get; private set; } = "";
    public string NotificationServerHost { get; private set; } = "";
    public string ChatServerHost { get; private set; } = "";

    protected override string Host => Config.IdentityServerURL;

    private TokenRenewal Renewal => field ??= new TokenRenewal(ReplaceAsync);

    private string ClientCredential => Convert.ToBase64String(Encoding.UTF8.GetBytes(client.ClientIdAndSecret));

    /// <summary>An answer that names no chat server means the one that is known.</summary>
    public IAuthService ForNextLogin(IRequestHelper requests) =>
        new AuthService(requests, Serializer, ApiVersion, Config, client) { ChatServerHost = ChatServerHost };

    public async Task<LoginResult> LogInAsync(ICredentials credentials, CancellationToken token = default)
    {
        if (!credentials.IsValid) return new LoginResult("Credentials is not valid");

        var request = CreateDeviceRequest(HttpMethod.Post, credentials.LoginEndPoint, addClientCredential: true);
        credentials.RequestContentComposer.ComposeRequestContent(request);

        // A code is good only once. Whoever tries again after a lost answer asks for the same login.
        request.OnlyOnce = credentials switch
        {
            EmailCredentials email => $"{email.Email} {email.VerificationCode}",
            PhoneNumberCredentials phone => $"{phone.PhoneNumber} {phone.VerificationCode}",
            _ => null,
        };
        var response = await request.SendAsync(token);
        if (!response.IsSuccess) return new LoginResult(response.DataAsText, response.StatusCode);

        TakeTokenAnswer(response.DataAsText);
        return new LoginResult();
    }

    public async Task<LoginResult> LogInAsync(AuthToken? token)
    {
        Token = token;
        if (token is null) return new LoginResult("Token null");

        try
        {
            if (token.RefreshToken is null) throw new InvalidOperationException("Refresh token is null");

            TakeTokenAnswer(await RenewAsync(token.RefreshToken));
            return new LoginResult();
        }
        catch (Exception e)
        {
            Token = null;
            return new LoginResult(e.Message, (int?)(e as HttpRequestException)?.StatusCode);
        }
    }

    /// <summary>Forgets the token. The server is not told, and the profile keeps its values until the next login.</summary>
    public LogOutResult LogOut()
    {
        if (!IsLoggedIn) return new LogOutResult("User is not logged");

        Token = null;
        return new LogOutResult();
    }

    public async Task<Result<ServicesUrls>> GetServicesUrls(CancellationToken token)
    {
        try
        {
            var response = await CreateDeviceRequest(HttpMethod.Get, "api/client/urls").SendAsync(token);
            return response.IsSuccess
                ? Result<ServicesUrls>.Success(DeserializeJson<ServicesUrls>(response.DataAsText)!)
                : Result<ServicesUrls>.Error(response.Message);
        }
        catch (OperationCanceledException)
        {
            return Result<ServicesUrls>.Cancelled();
        }
        catch (Exception e)
        {
            return Result<ServicesUrls>.Error(e.Message);
        }
    }

    private HttpRequest CreateDeviceRequest(HttpMethod method, string path, bool addClientCredential = false)
    {
        var request = RequestHelper.CreateRequest(ConcatUrl(AuthUrl, path), method, addToken: false, protobuf: false);
        if (addClientCredential) request.AddHeader("Authorization", "Basic " + ClientCredential);
        request.AddHeader(DEVICE_ID_HEADER, client.DeviceId);
        return request;
    }

    private async Task<string> RenewAsync(string refreshToken)
    {
        using var connection = new HttpClient();
        connection.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Basic", ClientCredential);
        connection.DefaultRequestHeaders.Add(DEVICE_ID_HEADER, client.DeviceId);
        using var form = new FormUrlEncodedContent(new OrderedDictionary<string, string>
        {
            ["refresh_token"] = refreshToken,
            ["grant_type"] = "refresh_token",
            ["scope"] = CredentialsBase.SCOPE,
        });
        using var response = await connection.PostAsync(ConcatUrl(AuthUrl, "connect/token"), form);
        return response.IsSuccessStatusCode
            ? await response.Content.ReadAsStringAsync()
            : throw new HttpRequestException(response.ReasonPhrase, null, response.StatusCode);
    }

    /// <summary>Only the token changes: the user stays who he is, and those who ask for him keep their hosts.</summary>
    private async Task<AuthToken?> ReplaceAsync(AuthToken refused)
    {
        if (refused != Token) return Token; // a newer one is there already, or nobody any more

        try
        {
            var answer = refused.RefreshToken is { } refreshToken
                ? DeserializeJson<TokenResponse>(await RenewAsync(refreshToken).ConfigureAwait(false))
                : throw new HttpRequestException("Refresh token is null", null, HttpStatusCode.Unauthorized);
            var value = answer?.access_token ?? throw new InvalidDataException("The identity server sent no access token");
            return Token = new AuthToken(value, answer.refresh_token ?? refused.RefreshToken);
        }
        catch (HttpRequestException e) when (new LoginResult(e.Message, (int?)e.StatusCode).IsRefused)
        {
            HasEnded = true;
            return null;
        }
    }

    /// <summary>Reads all of the answer before anything changes: a failed login leaves the former state.</summary>
    private void TakeTokenAnswer(string json)
    {
        var answer = DeserializeJson<TokenResponse>(json) ?? throw new InvalidDataException("The identity server sent an empty answer");
        var accessToken = answer.access_token ?? throw new InvalidDataException("The identity server sent no access token");
        var user = ReadUser(accessToken);
        var main = ApiHost(answer.server_url);
        var assetManager = ApiHost(answer.assetmanager_server);
        var clientServer = ApiHost(answer.client_server);
        var assets = ApiHost(answer.asset_server);
        var users = ApiHost(answer.social_server);
        var notifications = ApiHost(answer.notification_server);

        MainServerHost = main;
        AssetManagerServerHost = assetManager;
        ClientServerHost = clientServer;
        AssetSeverHost = assets;
        UserServerHost = users;
        NotificationServerHost = notifications;
        VideoServerHost = answer.video_server ?? "";
        if (answer.chat_server is not null) ChatServerHost = ApiHost(answer.chat_server);
        Token = new AuthToken(accessToken, answer.refresh_token);
        Profile.Take(user);
    }

    private static string ApiHost(string? server) =>
        Extensions.CombineUrls(server ?? throw new InvalidDataException("The identity server did not name every server"), "api/");

    private UserInfo ReadUser(string accessToken)
    {
        var pieces = accessToken.Split('.');
        if (pieces.Length < 3)
        {
            Log.Error("Can't parse token. Something wrong from auth server");
            return default;
        }

        var payload = pieces[1].Replace('-', '+').Replace('_', '/');
        var padded = payload.PadRight((payload.Length + 3) / 4 * 4, '=');
        try
        {
            return DeserializeJson<UserInfo>(Encoding.ASCII.GetString(Convert.FromBase64String(padded)));
        }
        catch (JsonException)
        {
            // The reader's own message can quote what stands in the token.
            throw new InvalidDataException("The access token does not describe its user");
        }
    }
}
