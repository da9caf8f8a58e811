using RaceData;
using Zorvik.AI;
using Zorvik.Race;

namespace Zorvik.Catalogs;

/// <summary>A race as the catalogs describe it: where, how far, against whom.</summary>
public interface IRace
{
    int TrackUID { get; }

    /// <summary>How the rivals go with the player; none for those who don't wait for him or chase him.</summary>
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

    /// <summary>Cars that the rivals drive whatever their index.</summary>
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
