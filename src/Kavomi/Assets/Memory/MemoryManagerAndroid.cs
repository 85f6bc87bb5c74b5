using Engine.Device;

namespace Modules.MemoryManaging;

public interface IMemoryManager
{
    /// <summary>How much the assets of a level may take at once.</summary>
    int GetFreeRamSizeMb();
}

public sealed class MemoryManagerAndroid : IMemoryManager
{
    private const int USED_MEMORY_BY_APP_MB = 1000;

    public int GetFreeRamSizeMb() => GetMaxAllowedRamUsageInMb() - USED_MEMORY_BY_APP_MB;

    private static int GetMaxAllowedRamUsageInMb() => DeviceInfo.Current.MemoryInMegabytes switch
    {
        < 2100 => 1400,
        < 3100 => 1800,
        _ => 2400,
    };
}
