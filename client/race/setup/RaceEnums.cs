namespace RaceData
{
    /// <summary>The variant in which a race is run.</summary>
    public enum RaceModeModifier
    {
        None = 0,
        DailyEvent = 1,
        Challenge = 2,
        VsFriends = 3,
        TestDrive = 4,
        CarEvent = 5,
        ESportsEvent = 6,
        LocalMultiplayerArcade = 7,
        LocalMultiplayerChampionship = 8,
    }

    [Flags]
    public enum RaceModeDataParameters
    {
        None = 0,
        PracticeMode = 1,
        ReadLocalGhost = 2,
        CinematicAutoStart = 4,
        MoveVehicleDuringCinematic = 8,
        ShoudPlayCinematicMusic = 16,
        NoWear = 32,
        NoRewind = 64,
        NoBreakPart = 128,
    }

    public static class RaceDataPresets
    {
        public static readonly RaceModeDataParameters Default =
            RaceModeDataParameters.CinematicAutoStart | RaceModeDataParameters.ShoudPlayCinematicMusic;
    }
}

/// <summary>How a lap uses the track: in one direction, to the end and back, or in a loop around a turning point at each end.</summary>
public enum RouteMode
{
    Normal = 0,
    RoundTrip = 1,
    RoundaboutLoop = 2,
}
