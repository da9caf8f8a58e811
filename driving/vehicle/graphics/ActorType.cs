namespace Vehicle;

/// <summary>What a car is used for. Settings store these values.</summary>
public enum ActorType
{
    RacePlayer = 0,
    RaceGhost = 1,
    PerfShop = 2,
    CarDealer = 3,
    Map = 4,
    Thumbnail = 5,
    Studio = 6,
    RaceAI = 7,
    Podium = 8,
    LocalMultiplayer = 9,
    Snapshot = 10,
    PlayerGarage = 11,
    RivalGarage = 12,

    /// <summary>The number of types. Also the type of a racer without a car.</summary>
    Count = 13,
}

/// <summary>How far the creation of a car has progressed. It never goes back.</summary>
public enum ActorCreationStep
{
    BeforeCreation = 0,
    BundledResourcesUpdated = 1,
    PartsAggregated = 2,
    DynamicsInitialized = 3,
    MergeActor = 4,

    /// <summary>The car can be used from now on.</summary>
    Complete = 5,
}
