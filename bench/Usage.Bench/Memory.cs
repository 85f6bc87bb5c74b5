using System.Diagnostics;

internal static class Memory
{
    /// <summary>In megabytes, as the system counts them. The server and the decoders are programs of their own.</summary>
    public static double Measure(string moment)
    {
        using var program = Process.GetCurrentProcess();
        var (size, managed) = (program.WorkingSet64 / 1e6, GC.GetTotalMemory(forceFullCollection: false) / 1e6);
        Console.WriteLine($"{moment}: {size:F0} MB, of these {managed:F0} managed");
        return size;
    }
}
