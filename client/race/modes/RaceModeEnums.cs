/// <summary>What the player can choose in the menus of a race.</summary>
public enum RaceModeAction
{
    GoToPerfshop = 0,
    Retry = 1,
    Quit = 2,
}

public enum MultiplayerType
{
    None = 0,

    /// <summary>Several players on one screen.</summary>
    Local = 1,
    Online = 2,
}

public enum RaceModeNetworkState
{
    Waiting = 0,
    None = 1,
    Success = 2,
    Error = 3,
    Count = 4,
}

/// <summary>Which ghosts are requested from the services.</summary>
public enum GhostsRequestMode
{
    TopRanked = 0,
    AroundMe = 1,
    JustMe = 2,
    Specific = 3,
    Bounded = 4,
    ExtremBounded = 5,
    Friends = 6,
    WorstRanked = 7,
    EventOverview = 8,
    Count = 9,
}

public delegate void EndMarkerCrossedDelegate(IRaceMarker crossedMarker);
