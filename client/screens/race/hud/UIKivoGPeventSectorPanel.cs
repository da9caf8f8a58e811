namespace Zorvik.Kivo.Race.UI;

/// <summary>
/// Compares the player's sectors with their own best sectors in races. In qualifying, compares them with a rival's if there is one.
/// </summary>
public sealed class UIKivoGPeventSectorPanel : UIKivoSectorPanel
{
    public override bool DisplayPlayerBestSectors => RaceMode?.RaceModeData?.SegmentType switch
    {
        SegmentType.Qualifying => RaceMode.RivalRacer is null,
        SegmentType.RaceStart or SegmentType.Overtaking or SegmentType.RaceFinish => true,
        _ => base.DisplayPlayerBestSectors,
    };
}
