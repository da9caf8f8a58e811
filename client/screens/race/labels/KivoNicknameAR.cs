using Vehicle;
using Zorvik.Kivo.Customization;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the three-letter tag of a series driver and their badge.</summary>
public sealed class KivoNicknameAR : NicknameAR
{
    [Authored(Optional = true)] internal GamertagUI? _gamertagUI;

    public override void Init(RacerView? racerView, Actor vehicleActor, KivoRacerPilot? pilot)
    {
        base.Init(racerView, vehicleActor, pilot);
        if (pilot is not null) _gamertagUI?.LoadBadgeFromUID(pilot.GamertagBadgeUID);
    }
}
