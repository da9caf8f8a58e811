using System.Globalization;
using Zorvik.Core;

/// <summary>Handles the warnings of platforms that report low memory.</summary>
public sealed class MemoryManager : Singleton<MemoryManager>
{
    private const float BytesPerMegabyte = 1048576f;

    // The reported share of memory is rounded to this many percent. With finer steps, error reports would treat each warning as a different error.
    private const float ReportedStep = 5f;

    /// <summary>Handles a warning. Always throws, so that the warning appears in the error reports.</summary>
    /// <param name="message">Memory used by the game, in bytes.</param>
    public static void ReceivedMemoryWarning(string message)
    {
        float share = float.Parse(message, CultureInfo.InvariantCulture) / BytesPerMegabyte / Device.MemoryMegabytes * 100f;
        throw new InvalidOperationException(string.Create(
            CultureInfo.InvariantCulture, $"Memory warning : {share.RoundWithDeviation(ReportedStep)}% of memory used by the application"));
    }

    public static void RemoveUnsedResources() => GarbageUtility.Garbage();

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }
}
