using System.Globalization;
using Zorvik.Core;

/// <summary>Handles the warnings of platforms that report low memory.</summary>
public sealed class MemoryManager : Singleton<MemoryManager>
{
    private const float BytesPerMegabyte = 1048576f;

    // Round the reported share of memory to this many percent, so that the error reports can group similar warnings.
    private const float ReportedStep = 5f;

    /// <summary>Handles a warning. Always throws, so that the warning appears in the error reports.</summary>
    /// <param name="message">Memory used by the game, in bytes.</param>
    public static void ReceivedMemoryWarning(string message)
    {
        float share = float.Parse(message, CultureInfo.InvariantCulture) / BytesPerMegabyte / Device.MemoryMegabytes * 100f;
        throw new InvalidOperationException(
            string.Create(
                CultureInfo.InvariantCulture,
                $"Memory warning : {share.RoundWithDeviation(ReportedStep)}% of memory used by the application"
            )
        );
    }

    public static void RemoveUnsedResources() => GarbageUtility.Garbage();

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }
}
