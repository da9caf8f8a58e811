using Zorvik.Localization;

namespace Zorvik.Kivo.Race;

/// <summary>A race of the series.</summary>
public abstract class IKivoRaceMode : IRaceMode
{
    /// <summary>The player chooses the parts to race with. None in races that start with those of the garage.</summary>
    public DeckSelectionAsyncOperation? DeckSelectionOperation { get; protected internal set; }

    /// <summary>The one who races against the player.</summary>
    public Racer? RivalRacer { get; protected internal set; }

    public override OpponentsMode Opponents => OpponentsMode.AI;
}

/// <summary>Two players race against each other on one stretch of a track.</summary>
public sealed class DuelRaceMode : IKivoRaceMode
{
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
