namespace Analytics;

/// <summary>What every analytics event tells of the player. Nothing may be sent without the player's consent.</summary>
public sealed record PlayerData(bool AnalyticsEnabled, int CurrentLevel, int XP, bool InTutorial)
{
    /// <summary>The player's id on the server, never the login.</summary>
    public string UserId { get; init; } = "";
    public DateTime CreationDate { get; init; }
    public DateTime LastLoginDate { get; init; }
    public int DaySinceCreation { get; init; }
    public int KivoTickets { get; init; }
    public int ResourcePoints { get; init; }
    public string Language { get; init; } = "";
    public string Nickname { get; init; } = "";
    public string Shortname { get; init; } = "";
    public int CurrentLeagueTier { get; init; }
    public int CurrentEliteLeagueTier { get; init; }
    public int HighestLeagueTier { get; init; }
    public int HighestEliteLeagueTier { get; init; }
    public int CupsPoints { get; init; }
    public int CarCount { get; init; }
    public float SafetyRating { get; init; }
    public bool NotificationsEnabled { get; init; }
}
