namespace Zorvik.Kivo.Race.UI;

/// <summary>
/// In races, compares the player's sectors with their own best ones. In qualifying, compares them with the rival's if there is a rival.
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
