namespace Zorvik.Kivo.Race.UI;

/// <summary>In races the panel compares with the player's best sectors, in qualifying with those of a rival if there is one.</summary>
public sealed class UIKivoGPeventSectorPanel : UIKivoSectorPanel
{
    public override bool DisplayPlayerBestSectors => RaceMode?.RaceModeData?.SegmentType switch
    {
        SegmentType.Qualifying => RaceMode.RivalRacer is null,
        SegmentType.RaceStart or SegmentType.Overtaking or SegmentType.RaceFinish => true,
        _ => base.DisplayPlayerBestSectors,
    };
}
