using RaceData;
using Zorvik.AI;
using Zorvik.Race;

namespace Zorvik.Catalogs;

/// <summary>A race in a catalog, with its track, length and rivals.</summary>
public interface IRace
{
    int TrackUID { get; }

    /// <summary>
    /// The skill of the rivals, which can depend on their distance to the player. If null, all rivals have the same constant skill.
    /// </summary>
    AiSetup? AiSetup { get; set; }
    int CheckpointCount { get; set; }
    List<float> MarkerTimes { get; set; }
    bool ReverseTrack { get; set; }
    bool DontLoop { get; set; }
    RouteMode Mode { get; set; }
    int LapCount { get; set; }
    int[]? ReturnCheckpointIndices { get; set; }
    ClimateFilterSettings? ClimateSettings { get; set; }
    bool OverrideVehicleProfiles { get; }

    // The range of the rivals' performance indices.
    int OpponentsMinIP { get; }
    int OpponentsMaxIP { get; }

    /// <summary>The models of the rivals' cars, used if <see cref="OverrideVehicleProfiles"/> is true.</summary>
    List<int> PredefinedModelDescUIDs { get; }
    int SuggestedIPOverride { get; }
    float BestScoreRatio { get; }
    float WorstScoreRatio { get; }
    RaceModeDataParameters CurrentRaceModeParameters { get; set; }
    int OpponentCount { get; }

    GameManager.DunvikGameModes GetGameMode(RaceModeModifier modifier);
    RoadType GetRoadType();
    string GetName();
}
