using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Saves = Zorvik.Savegame.Savegame;

namespace Zorvik.Tests.Storage;

/// <summary>Starts this test program again, as a child process that only saves until it is killed.</summary>
internal static class KilledSaver
{
    private const string FolderVariable = "KIVO_TEST_SAVES_IN";

    /// <summary>How often each save repeats its number, so that writing it takes time.</summary>
    private const int Length = 1_000_000;

    public static Process Start(string folder)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        start.Environment[FolderVariable] = folder;
        return Process.Start(start)!;
    }

    /// <summary>Returns the number of a complete save, or -1 for a broken one.</summary>
    public static int ReadNumber(byte[] save)
    {
        ReadOnlySpan<int> content = MemoryMarshal.Cast<byte, int>(save);
        return content.Length == Length && content.Count(content[0]) == Length ? content[0] : -1;
    }

#pragma warning disable CA2255 // It must run before the test runner does.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void SaveUntilKilled()
    {
        if (Environment.GetEnvironmentVariable(FolderVariable) is not { } folder)
            return;
        GameLoop.Start(new GameOptions { DataFolder = folder });
        Saves.Mount();
        Saves.LoadMissionsProgression(out byte[]? last);
        byte[] save = new byte[Length * sizeof(int)];
        for (int number = last is null ? 1 : ReadNumber(last) + 1; ; number++)
        {
            MemoryMarshal.Cast<byte, int>(save.AsSpan()).Fill(number);
            Console.WriteLine($"begin {number}");
            Saves.SaveMissionsProgressionData(save, createProgression: false);
            Console.WriteLine($"end {number}");
        }
    }
}
