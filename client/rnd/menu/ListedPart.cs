namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>What a card was made for. A part may become better and stay the same object.</summary>
internal sealed record ListedPart(PerformancePartDescription? Description, PerformanceSlot? Slot, PerformancePart? Part, int Level, int Copies, bool IsNew, bool IsLocked)
{
    public static ListedPart In(PerformanceSlot slot) =>
        new(slot.Part?.Description, slot, slot.Part, slot.Part?.Level ?? 0, slot.Part?.PartCount ?? 0, slot.Part is { IsNew: true }, slot.IsLocked);

    /// <param name="isLocked">The player's league doesn't bring it yet.</param>
    public static ListedPart NotFound(PerformancePartDescription description, bool isLocked) => new(description, null, null, 0, 0, false, isLocked);
}
