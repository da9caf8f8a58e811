/// <summary>Types of popups. <see cref="GamePriorityManager"/> formerly decided which of them was shown first.</summary>
public enum GamePriority
{
    None = 0,
    Generic_UserMessage = 24,
    Generic_Missions = 27,
    Generic_LevelUp = 33,
    MapIconLateTravel = 1200,
}

/// <summary>The occasions on which popups requested permission to appear.</summary>
public enum GamePriorityContext
{
    None = 0,
    MapBegin = 1,
    ShopBegin = 2,
    ShopJobBegin = 3,
    RaceBeforeIntro = 4,
    RaceLeaderboard = 5,
    CarDealerBegin = 6,
    MapButtonRace = 7,
    ShopJobEnd = 8,
    CarDealerBuyCar = 9,
    ShopCarEventButtonRace = 10,
    EndRaceRecompete = 11,
    Count = 12,
}
