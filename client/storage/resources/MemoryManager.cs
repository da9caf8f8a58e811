using System.Globalization;
using Zorvik.Core;

/// <summary>For platforms that tell when memory runs short.</summary>
public sealed class MemoryManager : Singleton<MemoryManager>
{
    private const float BytesPerMegabyte = 1048576f;

    // In percent: finer steps would make each warning a case of its own for whoever counts them.
    private const float ReportedStep = 5f;

    /// <summary>Always throws, so that the warning reaches the reports of errors.</summary>
    /// <param name="message">Bytes that the game uses.</param>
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
