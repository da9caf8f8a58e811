using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What the C library does with the memory of pictures, sounds and drivers, which isn't the garbage collector's.</summary>
public static class NativeMemory
{
    private const int TrimThreshold = -1, MapThreshold = -3, MaxPools = -8, Pools = 4, KeptBytes = 64 << 20, OlderKeptBytes = 32 << 20;

    /// <summary>
    /// Linux' C library gives each thread a pool of its own, and what lies free at its end never goes back, not even by <see cref="ReleaseMemory"/>. So
    /// they share a few, if this comes before the program starts threads.
    /// </summary>
    public static void ShareAmongThreads() => Configure(static () => SetOption(MaxPools, Pools));

    /// <summary>
    /// What is freed while one plays is needed again soon, and halts the game when it comes from the system each time. So the C library keeps
    /// it until <see cref="ReleaseMemory"/>.
    /// </summary>
    internal static void KeepFreedMemory() => Configure(static () =>
    {
        // C libraries up to 2.34 take no more than 32 MB. The second option alone would keep the first at 128 KB, which is worse than neither.
        if (SetOption(MapThreshold, KeptBytes) != 0 || SetOption(MapThreshold, OlderKeptBytes) != 0) SetOption(TrimThreshold, KeptBytes);
    });

    /// <summary>Left to itself, Linux' C library keeps what every thread that ever worked on a picture has freed.</summary>
    public static void ReleaseMemory() => Configure(static () => Trim(0));

    private static void Configure(Action ask)
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            ask();
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries have no such habit, and no such functions.
        }
    }

    /// <returns>0 if that was refused.</returns>
    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);

    [DllImport("libc", EntryPoint = "malloc_trim")]
    private static extern int Trim(nuint kept);
}
