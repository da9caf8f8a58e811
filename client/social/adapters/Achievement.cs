using System.Globalization;

namespace Social;

/// <summary>An achievement as reported by a platform's game service. The game's own are in `missions/achievements`.</summary>
public sealed class Achievement
{
    private int _steps;
    private double _percentCompleted;

    public string AchievedDescription { get; set; } = "";
    public string UnachievedDescription { get; set; } = "";
    public bool Hidden { get; set; } = true;
    public string Id { get; set; } = "";
    public Texture? Image { get; set; }
    public int TotalSteps { get; set; }
    public string Title { get; set; } = "";
    public bool Completed { get; set; }
    public DateTime LastReportedDate { get; set; }

    /// <summary>The percentage that was last sent to the service. 0 once the service has accepted it.</summary>
    public double _PercentCompletedSubmitted { get; set; }
    public bool IsIncremental { get; set; } = true;

    public int Steps
    {
        get => _steps;
        set
        {
            _steps = value;
            PercentCompleted = value == TotalSteps ? 100.0 : value * 100f / TotalSteps;
            Completed = value == TotalSteps;
        }
    }

    public double PercentCompleted
    {
        get => _percentCompleted;
        set
        {
            _percentCompleted = value;
            Completed = value == 100.0;
        }
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Id} : {Title} - {PercentCompleted:0.#} %");
}

/// <summary>A service that stores achievements.</summary>
public interface IAchievementAPI
{
    void GetAchievements(Action<SocialAPI.ResultState, Achievement[]?>? callback);

    // The callback gets null if the player isn't connected.
    void RevealAchievement(Achievement achievement, Action<SocialAPI.ResultState, Achievement?>? callback);

    /// <param name="progress">Percent.</param>
    void ReportAchievementProgress(Achievement achievement, double progress, Action<SocialAPI.ResultState, Achievement?>? callback);
    void ResetAllAchievements(Action<SocialAPI.ResultState>? callback);
    void ShowAchievementUI();
}
