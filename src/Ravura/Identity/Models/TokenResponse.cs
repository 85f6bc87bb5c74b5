namespace Ravura.Authorization.Models;

/// <summary>What the identity server answers to a login: the tokens, and where the other servers are.</summary>
public class TokenResponse
{
    public string? access_token;
    public string? refresh_token;
    public string? server_url;
    public string? asset_server;
    public string? video_server;
    public string? social_server;
    public string? notification_server;
    public string? client_server;
    public string? chat_server;
    public string? assetmanager_server;
}

/// <summary>What the access token says about its user.</summary>
public struct UserInfo
{
    public long UserId;
    public long PrimaryGroupId;
    public string? Email;
    public bool Employee;
    public bool QA;
    public bool Moderator;
    public bool Artist;
    public bool RegisteredWithAppleId;
    public bool OnboardingCompleted;
    public long? MainCharacterId;
}
