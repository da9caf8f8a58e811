namespace Zorvik.Kivo.Race.UI;

/// <summary>Compares the player's sector times with their best times. In qualifying, uses the rival's times if there is a rival.</summary>
public sealed class UIKivoGPeventSectorPanel : UIKivoSectorPanel
{
    public override bool DisplayPlayerBestSectors =>
        RaceMode?.RaceModeData?.SegmentType switch
        {
            SegmentType.Qualifying => RaceMode.RivalRacer is null,
            SegmentType.RaceStart or SegmentType.Overtaking or SegmentType.RaceFinish => true,
            _ => base.DisplayPlayerBestSectors,
        };
}
