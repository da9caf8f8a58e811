namespace Map;

/// <summary>Remembers where the player left the map, so that the camera can return there. Outlives the map.</summary>
public static class MapCamTravelAtInit
{
    static MapCamTravelAtInit()
    {
        Reset();
        GameLoop.Ended += Reset;
    }

    /// <summary>Whether the camera starts at the stored place when the map opens next time.</summary>
    public static bool Enabled { get; set; }

    /// <summary>The event to which the camera returns; 0 or less if there is none.</summary>
    public static int EventId { get; set; }
    public static int TargetID { get; set; }
    public static MapInfo.MapInfoType IconType { get; set; }
    public static bool IsPvP { get; set; }

    /// <summary>Stars of the race before it was driven.</summary>
    public static int RacePreviousStars { get; set; }

    /// <summary>True until <see cref="Set"/> is called for the first time.</summary>
    public static bool GameStart { get; set; }
    public static Vector3 ZeppelinPosition { get; set; }

    /// <summary>Whether the league's menu opens with the map.</summary>
    public static bool MenuLeague { get; set; }

    public static void Set(MapInfo.MapInfoType iconType, int targetId, int eventId, bool isPvP)
    {
        GameStart = false;
        Enabled = true;
        IconType = iconType;
        TargetID = targetId;
        EventId = eventId;
        IsPvP = isPvP;
    }

    private static void Reset()
    {
        Enabled = false;
        EventId = -1;
        TargetID = -1;
        IconType = MapInfo.MapInfoType.None;
        IsPvP = false;
        RacePreviousStars = 0;
        GameStart = true;
        ZeppelinPosition = Vector3.Zero;
        MenuLeague = false;
    }
}
