using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Controls how the C library manages native memory, for example of images and sounds.</summary>
public static class NativeMemory
{
    private const int TrimThreshold = -1;
    private const int MapThreshold = -3;
    private const int MaxPoolsOption = -8;
    private const int Pools = 4;
    private const int KeptBytes = 64 << 20;
    private const int OlderKeptBytes = 32 << 20;

    /// <summary>
    /// Makes all threads share a few memory pools. With a pool for each thread, glibc would keep the memory of ended threads. Call this before the
    /// program starts threads.
    /// </summary>
    public static void ShareAmongThreads() => Configure(static () => SetOption(MaxPoolsOption, Pools));

    /// <summary>
    /// Makes the C library keep freed memory until <see cref="ReleaseMemory"/>. Requesting memory from the system during play would cause stalls.
    /// </summary>
    internal static void KeepFreedMemory() =>
        Configure(static () =>
        {
            // Freed blocks above the map threshold always return to the system, so raise this threshold first. It would stay at 128 KB if only the trim
            // threshold were set. glibc up to 2.34 refuses more than 32 MB.
            if (SetOption(MapThreshold, KeptBytes) != 0 || SetOption(MapThreshold, OlderKeptBytes) != 0)
                SetOption(TrimThreshold, KeptBytes);
        });

    /// <summary>Returns freed memory to the system.</summary>
    public static void ReleaseMemory() => Configure(static () => Trim(0));

    private static void Configure(Action ask)
    {
        if (!OperatingSystem.IsLinux())
            return;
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
    private static extern int Trim(nuint padding);
}
