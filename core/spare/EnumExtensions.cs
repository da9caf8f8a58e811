namespace Zorvik.Common;

public static class EnumExtensions
{
    /// <summary>Returns whether all bits of a flag are set. Logs an error if the types differ.</summary>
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
