namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>
/// A part as it was when its card was created. Upgrades change the part object, so the level and the number of copies are stored here.
/// </summary>
internal sealed record ListedPart(
    PerformancePartDescription? Description,
    PerformanceSlot? Slot,
    PerformancePart? Part,
    int Level,
    int Copies,
    bool IsNew,
    bool IsLocked
)
{
    public static ListedPart In(PerformanceSlot slot) =>
        new(
            slot.Part?.Description,
            slot,
            slot.Part,
            slot.Part?.Level ?? 0,
            slot.Part?.PartCount ?? 0,
            slot.Part is { IsNew: true },
            slot.IsLocked
        );

    /// <param name="isLocked">Whether the part requires a better league.</param>
    public static ListedPart NotFound(PerformancePartDescription description, bool isLocked) =>
        new(description, null, null, 0, 0, false, isLocked);
}
