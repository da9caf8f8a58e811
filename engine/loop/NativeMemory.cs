using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Controls how the C library manages the memory of images, sounds and drivers, which isn't garbage collected.</summary>
public static class NativeMemory
{
    private const int TrimThreshold = -1, MapThreshold = -3, MaxPoolsOption = -8, Pools = 4, KeptBytes = 64 << 20, OlderKeptBytes = 32 << 20;

    /// <summary>
    /// Makes all threads share a few memory pools. By default, glibc creates a pool for each thread. It doesn't return the pool's free memory when
    /// the thread ends, not even with <see cref="ReleaseMemory"/>. Must be called before the program starts threads.
    /// </summary>
    public static void ShareAmongThreads() => Configure(static () => SetOption(MaxPoolsOption, Pools));

    /// <summary>
    /// Makes the C library keep freed memory until <see cref="ReleaseMemory"/>. The memory is soon needed again during play, and requesting it from
    /// the system each time causes stalls.
    /// </summary>
    internal static void KeepFreedMemory() => Configure(static () =>
    {
        // glibc up to 2.34 refuses a map threshold above 32 MB. Set the trim threshold only if a map threshold was accepted, because setting the trim
        // threshold alone would fix the map threshold at 128 KB.
        if (SetOption(MapThreshold, KeptBytes) != 0 || SetOption(MapThreshold, OlderKeptBytes) != 0) SetOption(TrimThreshold, KeptBytes);
    });

    /// <summary>Returns freed memory to the system.</summary>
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
            // Other C libraries neither need nor have these functions.
        }
    }

    /// <returns>0 if the option was refused.</returns>
    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);

    [DllImport("libc", EntryPoint = "malloc_trim")]
    private static extern int Trim(nuint kept);
}
