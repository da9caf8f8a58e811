using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What the C library does with the memory of pictures, sounds and drivers, which isn't the garbage collector's.</summary>
internal static class NativeMemory
{
    private const int TrimThreshold = -1, MapThreshold = -3, Megabyte = 1 << 20;

    /// <summary>
    /// Left to itself, Linux' C library soon keeps up to 64 MB for each thread that ever worked on a picture. So blocks from a megabyte on
    /// are the system's own and go back to it at once, as does what lies free behind the smaller ones.
    /// </summary>
    public static void KeepLittle()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            SetOption(MapThreshold, Megabyte);
            SetOption(TrimThreshold, Megabyte);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries have no such habit, and no such options.
        }
    }

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);
}
