namespace Zorvik.Race;

/// <summary>The player's permissions in a race and after it.</summary>
public interface IRacePermissions
{
    bool HasFlag(RaceModePermissions flag);
    void AddFlag(RaceModePermissions flag);
    void RemoveFlag(RaceModePermissions flag);
}
