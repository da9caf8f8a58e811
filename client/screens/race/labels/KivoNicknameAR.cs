using Vehicle;
using Zorvik.Kivo.Customization;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the name and the badge of a car's driver.</summary>
public sealed class KivoNicknameAR : NicknameAR
{
    [Authored]
    internal GamertagUI? _gamertagUI;

    public override void Init(RacerView? racerView, Actor vehicleActor, KivoRacerPilot? pilot)
    {
        base.Init(racerView, vehicleActor, pilot);
        if (pilot is not null)
            _gamertagUI?.LoadBadgeFromUID(pilot.GamertagBadgeUID);
    }
}
