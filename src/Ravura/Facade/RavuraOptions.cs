using Engine;
using Engine.Device;
using Engine.Files;
using Newtonsoft.Json;
using Ravura.Authorization;
using Ravura.Http;

namespace Ravura;

/// <summary>What the backend client has to know of the app and the device.</summary>
public sealed class RavuraOptions
{
    /// <summary>The app's own folder, which survives restarts.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The same on every run.</summary>
    public required string DeviceId { get; init; }

    /// <summary>The version of this client, which the servers compare with those that they support.</summary>
    public required string Version { get; init; }

    public required BackendSettings Backend { get; init; }

    public IRavuraSettings Settings { get; init; } = new DefaultSettings();

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Those of the running app: its folders, its device and the resources that ship with it.</summary>
    public static RavuraOptions ForApp(BackendSettings backend) => new()
    {
        DataFolder = World.Current.Settings.DataFolder,
        DeviceId = DeviceInfo.Current.Identifier,
        Version = RavuraVersion.OfThisApp,
        Backend = backend,
        Settings = Resources.TryLoad<TextAsset>("RavuraSettings") is { } settings
            ? JsonConvert.DeserializeObject<RavuraSettings>(settings.Text)!
            : new DefaultSettings(),
    };
}
