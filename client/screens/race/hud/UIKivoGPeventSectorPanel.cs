namespace Zorvik.Kivo.Race.UI;

/// <summary>In races one drives against one's own sectors; in a qualification against a rival's, if there is one.</summary>
public sealed class UIKivoGPeventSectorPanel : UIKivoSectorPanel
{
    public override bool DisplayPlayerBestSectors => RaceMode?.RaceModeData?.SegmentType switch
    {
        SegmentType.Qualifying => RaceMode.RivalRacer is null,
        SegmentType.RaceStart or SegmentType.Overtaking or SegmentType.RaceFinish => true,
        _ => base.DisplayPlayerBestSectors,
    };
}
