namespace Analytics;

/// <summary>What every event tells of the player, as he is at that moment. Nothing may be told without his consent.</summary>
public sealed record PlayerData
{
    public bool AnalyticsEnabled { get; init; }

    /// <summary>Id of the player on the server, never the login: that is his password.</summary>
    public string UserId => ServerUID;
    public string ServerUID { get; init; } = "";
    public DateTime CreationDate { get; init; } = DateTime.UtcNow;
    public DateTime LastLoginDate { get; init; } = DateTime.UtcNow;
    public int DaySinceCreation { get; init; }
    public bool InTutorial { get; init; }
    public string Language { get; init; } = "EN";
    public string Nickname { get; init; } = "Default";
    public string Shortname { get; init; } = "DEF";

    // What he owns.

    public int ResourcePoints { get; init; }
    public int KivoTickets { get; init; }
    public int XP { get; init; }
    public int VehicleCount { get; init; }
    public int UniquePartsOwned { get; init; }
    public int TotalPartsOwned { get; init; }
    public int TotalRarePartsOwned { get; init; }
    public int TotalEpicPartsOwned { get; init; }
    public int TotalLegendaryPartsOwned { get; init; }
    public int CurrentDeckIndex { get; init; }

    /// <summary>Blueprints that are being researched.</summary>
    public int SlotsUsed { get; init; }
    public bool HasMigratedRnD { get; init; }

    /// <summary>The performance index of his car with the parts that are fitted.</summary>
    public int CurrentCarPI { get; init; }

    // How far he is.

    /// <summary>Level from 1.</summary>
    public int CurrentLevel { get; init; }
    public int CurrentLeagueTier { get; init; }
    public int CurrentEliteLeagueTier { get; init; }
    public int HighestLeagueTier { get; init; }
    public int HighestEliteLeagueTier { get; init; }
    public DateTime LatestEliteLeagueDuelResults { get; init; } = DateTime.MinValue;
    public int CupsPoints { get; init; }
    public float SafetyRating { get; init; }
    public int ESportMissionsCount { get; init; }

    // What he buys.

    public int InAppPurchaseCount { get; init; }
    public float InAppPurchaseUSDSpent { get; init; }
    public string PayerType { get; init; } = "Non-payer";

    /// <summary>Ids of the packs that cost him less now.</summary>
    public IReadOnlyList<string> Discounts { get; init; } = [];

    // How he plays, and with whom.

    public string ControllerMode { get; init; } = "";
    public bool Use3DTouch { get; init; }
    public bool NotificationsEnabled { get; init; }
    public int FriendsCount { get; init; }
    public bool ConnectedToFacebook { get; init; }
    public bool ConnectedToGameCenter { get; init; }
    public bool ConnectedToGooglePlay { get; init; }
}
