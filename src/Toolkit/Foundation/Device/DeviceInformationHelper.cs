using Engine.Device;

namespace Common;

/// <summary>Answers what the device can do, to choose face tracking and texture quality.</summary>
public static class DeviceInformationHelper
{
    private const int ENOUGH_MEMORY_MB = 2500;

    public static bool DeviceSupportsTrueDepth() => DeviceInfo.Current.HasDepthCamera;

    public static bool DeviceUsesArFace() => true;

    public static bool IsUnknownDeviceGeneration() => false;

    public static bool IsLowEndDevice() => DeviceInfo.Current.MemoryInMegabytes < ENOUGH_MEMORY_MB;
}
