using Zorvik.Race;

namespace Zorvik.Brenik.Race;

/// <summary>A set of permissions that starts empty.</summary>
public sealed class RacePermissions : IRacePermissions
{
    private RaceModePermissions _permissions;

    /// <summary>All but what costs something.</summary>
    public static RacePermissions AllForFree() => new()
    {
        _permissions = RaceModePermissions.All
            & ~(RaceModePermissions.CanCompete | RaceModePermissions.CanReCompete | RaceModePermissions.OptionsPauseMenu),
    };

    public RaceModePermissions Internal => _permissions;

    /// <summary>One of several is enough.</summary>
    public bool HasFlag(RaceModePermissions flag) => (_permissions & flag) != 0;
    public void AddFlag(RaceModePermissions flag) => _permissions |= flag;
    public void RemoveFlag(RaceModePermissions flag) => _permissions &= ~flag;
}
