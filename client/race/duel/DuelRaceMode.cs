using Analytics;
using Zorvik.Localization;

namespace Zorvik.Kivo.Race;

/// <summary>Two players race against each other on one stretch of a track.</summary>
public sealed class DuelRaceMode : IKivoRaceMode
{
    public override RaceModeType RaceType => RaceModeType.Duel;
    public override RaceSegment Mission => RaceSegment.Start;
    public override bool AllowEndAsStart() => true;

    public override void OnDeckSelected(int deckIndex)
    {
    }

    public static string GetGameModeDescription(SegmentType segment) => LocalizationTools.GetText(segment switch
    {
        SegmentType.Qualifying => "COMMON_GAME_MODE_QUALIFYING",
        SegmentType.RaceStart => "COMMON_GAME_MODE_RACESTART",
        SegmentType.Overtaking => "COMMON_GAME_MODE_OVERTAKING",
        SegmentType.PitStop => "COMMON_GAME_MODE_PITSTOP",
        SegmentType.RaceFinish => "COMMON_GAME_MODE_RACEFINISH",
        _ => "COMMON_GAME_MODE_DUEL",
    });

    /// <summary>Empty where winning says it all.</summary>
    public static string GetGameModeObjective(SegmentType segment) => segment switch
    {
        SegmentType.Qualifying => LocalizationTools.GetText("RACE_OBJECTIVE_QUALIFYING"),
        SegmentType.RaceStart => LocalizationTools.GetText("RACE_OBJECTIVE_RACESTART"),
        SegmentType.Overtaking => LocalizationTools.GetText("RACE_OBJECTIVE_OVERTAKING"),
        _ => "",
    };

    /// <summary>Both players race on one time, from start to end.</summary>
    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        base.OnGameModePreStart(gameModeRequiredOperations);
        ZorvikTime.TryGetInstance?.AllowServerTimeUpdate(false);
    }

    protected override void OnGameModeStop()
    {
        ZorvikTime.TryGetInstance?.AllowServerTimeUpdate(true);
        base.OnGameModeStop();
    }
}
