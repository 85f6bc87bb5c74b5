using System.Net;
using System.Net.NetworkInformation;

namespace Engine.Device;

/// <summary>Asks once whether a host is there. Routines wait for it, tasks await its completion.</summary>
public sealed class HostPing(string address, TimeSpan timeLimit) : Wait
{
    /// <summary>True when the host has answered in time.</summary>
    public Task<bool> Completion { get; } = Task.Run(() => Send(address, timeLimit));

    public override bool IsOver => Completion.IsCompleted;

    private static async Task<bool> Send(string address, TimeSpan timeLimit)
    {
        // Many machines do not let programs send echo requests; their own address needs none.
        if (IPAddress.TryParse(address, out var parsed) && IPAddress.IsLoopback(parsed)) return true;

        try
        {
            using var ping = new Ping();
            return (await ping.SendPingAsync(address, timeLimit)).Status == IPStatus.Success;
        }
        catch (Exception exception) when (exception is PingException or PlatformNotSupportedException or ArgumentException)
        {
            return false;
        }
    }
}
