using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

// The course of the race.
public sealed partial class UIChooseRaceMenu
{
    private void ShowTrack(MapRace race)
    {
    }

    private void ActiveCameras()
    {
    }

    private void Uninitialize() => UnPlugVehicleStatisticsLoaded();
}
