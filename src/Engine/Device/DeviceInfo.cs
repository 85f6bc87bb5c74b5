using System.Globalization;
using System.Net.NetworkInformation;
using Engine.Files;

namespace Engine.Device;

public enum RunningPlatform
{
    Android,
}

public enum Reachability
{
    None,
    Mobile,
    Lan,
}

/// <summary>What the program can know of the machine. Tests set their own values through <see cref="World.Set{T}"/>.</summary>
public class DeviceInfo
{
    private const string IDENTIFIER_KEY = "device_identifier";

    public static DeviceInfo Current => World.Current.Get<DeviceInfo>();

    /// <summary>Servers hand out bundles by platform; the desktop program takes those for Android.</summary>
    public virtual RunningPlatform Platform => RunningPlatform.Android;

    /// <summary>No desktop has one; KAVOMI_DEPTH_CAMERA=1 lets the front camera pass for one.</summary>
    public virtual bool HasDepthCamera => Environment.GetEnvironmentVariable("KAVOMI_DEPTH_CAMERA") == "1";

    /// <summary>Desktops mix calls and music by themselves, so nobody needs to know.</summary>
    public virtual bool IsHeadsetConnected => false;

    public virtual int MemoryInMegabytes => (int)Math.Min(int.MaxValue, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public virtual long FreeDiskInMegabytes => new DriveInfo(Path.GetFullPath(World.Current.Settings.DataFolder)).AvailableFreeSpace >> 20;

    public virtual CultureInfo Language => CultureInfo.CurrentUICulture;

    /// <summary>Two letters, such as "US"; empty where the system names no country.</summary>
    public virtual string CountryCode =>
        CultureInfo.CurrentCulture is { IsNeutralCulture: false, Name.Length: > 0 } culture
            ? new RegionInfo(culture.Name).TwoLetterISORegionName : "";

    public virtual Reachability Reachability => NetworkInterface.GetIsNetworkAvailable() ? Reachability.Lan : Reachability.None;

    /// <summary>Made at the first start, and the same from then on.</summary>
    public virtual string Identifier
    {
        get
        {
            var preferences = Preferences.Current;
            if (!preferences.Has(IDENTIFIER_KEY)) preferences.Set(IDENTIFIER_KEY, Guid.NewGuid().ToString());
            return preferences.GetString(IDENTIFIER_KEY);
        }
    }
}
