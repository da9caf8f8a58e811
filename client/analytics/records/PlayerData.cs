namespace Analytics;

/// <summary>The player's current data, which is passed with every event. Must not be reported without the player's consent.</summary>
public sealed record PlayerData
{
    public bool AnalyticsEnabled { get; init; }

    /// <summary>The player's ID on the server. Never use the login name here, because it is also the password.</summary>
    public string UserId => ServerUID;
    public string ServerUID { get; init; } = "";
    public DateTime CreationDate { get; init; } = DateTime.UtcNow;
    public DateTime LastLoginDate { get; init; } = DateTime.UtcNow;
    public int DaySinceCreation { get; init; }
    public bool InTutorial { get; init; }
    public string Language { get; init; } = "EN";
    public string Nickname { get; init; } = "Default";
    public string Shortname { get; init; } = "DEF";

    // Possessions.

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

    /// <summary>The performance index of the current car, including its parts.</summary>
    public int CurrentCarPI { get; init; }

    // Progress.

    /// <summary>The player's level, which starts at 1.</summary>
    public int CurrentLevel { get; init; }
    public int CurrentLeagueTier { get; init; }
    public int CurrentEliteLeagueTier { get; init; }
    public int HighestLeagueTier { get; init; }
    public int HighestEliteLeagueTier { get; init; }
    public DateTime LatestEliteLeagueDuelResults { get; init; } = DateTime.MinValue;
    public int CupsPoints { get; init; }
    public float SafetyRating { get; init; }
    public int ESportMissionsCount { get; init; }

    // Purchases.

    public int InAppPurchaseCount { get; init; }
    public float InAppPurchaseUSDSpent { get; init; }
    public string PayerType { get; init; } = "Non-payer";

    /// <summary>IDs of the packs with a discount for the player.</summary>
    public IReadOnlyList<string> Discounts { get; init; } = [];

    // Settings and social networks.

    public string ControllerMode { get; init; } = "";
    public bool Use3DTouch { get; init; }
    public bool NotificationsEnabled { get; init; }
    public int FriendsCount { get; init; }
    public bool ConnectedToFacebook { get; init; }
    public bool ConnectedToGameCenter { get; init; }
    public bool ConnectedToGooglePlay { get; init; }
}
