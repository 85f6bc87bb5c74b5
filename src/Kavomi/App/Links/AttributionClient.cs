using Common.Backend;
using Engine.Device;
using Engine.Files;
using Modules.DeepLinking;
using Newtonsoft.Json;
using System.Security.Cryptography;

namespace Modules.AppsFlyerManaging;

/// <summary>What the program asks of a service that finds out what has brought a user.</summary>
public interface IAttributionClient
{
    /// <summary>Tells what stands behind the invitation link that the program was started with; null when nobody knows the link.</summary>
    event Action<IReadOnlyDictionary<string, string>?>? DeepLinkReceived;

    /// <summary>Stands for this installation.</summary>
    string AppsFlyerId { get; }

    void StartSDK(bool disableAdvertisingTracking);

    void StopSDK();

    void SendEvent(string name);

    /// <summary>The last part of the link is a new code for these parameters.</summary>
    Task<string> GenerateInviteLink(IReadOnlyDictionary<string, string> parameters);
}

/// <summary>Counts nobody. It only makes invitation links, and finds out on the server whose they are.</summary>
public sealed class AttributionClient : IAttributionClient, IDisposable
{
    private const string CODE_LETTERS = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";
    private const int CODE_LENGTH = 8;

    private readonly LaunchLink _launchLink = LaunchLink.Current;
    private bool _isRunning;

    public AttributionClient() => _launchLink.Changed += OnLinkChanged;

    public event Action<IReadOnlyDictionary<string, string>?>? DeepLinkReceived;

    public string AppsFlyerId => DeviceInfo.Current.Identifier;

    public void StartSDK(bool disableAdvertisingTracking)
    {
        _isRunning = true;
        ReadInvitation();
    }

    public void StopSDK() => _isRunning = false;

    public void SendEvent(string name) { }

    public Task<string> GenerateInviteLink(IReadOnlyDictionary<string, string> parameters) =>
        Task.FromResult(InvitationLinks.Make(RandomNumberGenerator.GetString(CODE_LETTERS, CODE_LENGTH)));

    public void Dispose() => _launchLink.Changed -= OnLinkChanged;

    private void OnLinkChanged()
    {
        if (_isRunning) ReadInvitation();
    }

    private async void ReadInvitation()
    {
        if (_launchLink.Link is not { } link || InvitationLinks.ReadCode(link) is not { } code) return;

        _launchLink.Link = null;
        using var request = new WebRequest($"{BackendLauncher.Current.Settings.AttributionService}links/{Uri.EscapeDataString(code)}");
        await request.Send().Completion!;

        // Without a proper answer the link is tried again at the next start of the service.
        if (request.Error == WebRequestError.Connection || request.Status >= 500) _launchLink.Link = link;
        else DeepLinkReceived?.Invoke(request.IsSuccess ? JsonConvert.DeserializeObject<Dictionary<string, string>>(request.Text) : null);
    }
}
