using Zorvik.Brenik.Race;
using Zorvik.Race;

namespace Zorvik.Kivo.Race;

/// <summary>A race of the series.</summary>
public abstract class IKivoRaceMode : IRaceMode
{
    /// <summary>The player chooses the parts to race with. None in races that start with those of the garage.</summary>
    public DeckSelectionAsyncOperation? DeckSelectionOperation { get; protected internal set; }

    /// <summary>The one who races against the player.</summary>
    public Racer? RivalRacer { get; protected internal set; }

    public override OpponentsMode Opponents => OpponentsMode.AI;

    /// <summary>All but what costs something.</summary>
    public override IRacePermissions? GetPermissions()
    {
        var permissions = new RacePermissions();
        permissions.AddFlag(RaceModePermissions.All);
        permissions.RemoveFlag(RaceModePermissions.CanCompete | RaceModePermissions.CanReCompete | RaceModePermissions.OptionsPauseMenu);
        return permissions;
    }
}
