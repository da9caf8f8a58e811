namespace Zorvik.Common;

public static class EnumExtensions
{
    /// <summary>
    /// Whether all bits of a flag are set. Flags of another type are refused. Call it by its class, or the platform's own answers.
    /// </summary>
    public static bool HasFlag(Enum currentFlags, Enum targetFlag)
    {
        if (currentFlags.GetType() != targetFlag.GetType())
        {
            Logger.LogError(nameof(EnumExtensions), "The target flag is not from the same type as the current flags");
            return false;
        }
        return currentFlags.HasFlag(targetFlag);
    }
}
