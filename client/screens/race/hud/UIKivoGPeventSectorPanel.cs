namespace Zorvik.Kivo.Race.UI;

/// <summary>Compares the player's sectors with their own best ones in races, and with those of a rival, if there is one, in qualifying.</summary>
public sealed class UIKivoGPeventSectorPanel : UIKivoSectorPanel
{
    public override bool DisplayPlayerBestSectors => RaceMode?.RaceModeData?.SegmentType switch
    {
        SegmentType.Qualifying => RaceMode.RivalRacer is null,
        SegmentType.RaceStart or SegmentType.Overtaking or SegmentType.RaceFinish => true,
        _ => base.DisplayPlayerBestSectors,
    };
}
