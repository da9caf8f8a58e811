using Zorvik.Common.Player;
using Zorvik.Serialization;

namespace Zorvik.Achievements;

/// <summary>Modes in which an agent can be active.</summary>
[Flags]
public enum GameModeAllowed
{
    GrandPrix = 1,
    SinglePlayer = 4,
    Duel = 8,
}

/// <summary>Tracks the progress of an achievement.</summary>
public abstract class AchievementAgent
{
    private const int UnknownProgression = -1;

    [DtdSerializeField]
    internal bool _permanentAgent;

    [DtdSerializeField]
    internal GameModeAllowed _gameModeAllowed;

    private bool _isChecked;
    private Listeners<Action<AchievementAgent, double>> _progressChangedEvent;

    /// <summary>Raised when the player has made progress. The number is the progress that was added.</summary>
    public event Action<AchievementAgent, double> ProgressChanged
    {
        add => _progressChangedEvent.Add(value);
        remove => _progressChangedEvent.Remove(value);
    }

    /// <summary>Whether the agent is active in all modes.</summary>
    public bool PermanentAgent
    {
        get => _permanentAgent;
        set => _permanentAgent = value;
    }

    public GameModeAllowed GameModeAllowed
    {
        get => _gameModeAllowed;
        set => _gameModeAllowed = value;
    }

    public Achievement? Achievement { get; set; }
    public QuorAchievementProfile? AchievementProfile { get; set; }
    public bool AgentActive { get; private set; }

    public void InitializeAgent(Achievement achievement, QuorAchievementProfile profile)
    {
        Achievement = achievement;
        AchievementProfile = profile;
        _isChecked = false;
    }

    public void StartAgent()
    {
        if (AgentActive)
            return;
        ConnectToObservable();
        AgentActive = true;
    }

    public void TerminateAgent()
    {
        if (!AgentActive)
            return;
        DisconnectFromObservable();
        AgentActive = false;
    }

    /// <summary>Whether the agent can compute the player's total progress, and not only the changes.</summary>
    public bool KnowsTotalProgression => ComputeCurrentProgression() > UnknownProgression;

    /// <summary>Increases the progress to the total in the player's profile. Only does this once, unless forced.</summary>
    public void TryToAdjustCurrentProgression(bool forceCheck)
    {
        if (_isChecked && !forceCheck)
            return;
        _isChecked = true;
        int proven = ComputeCurrentProgression();
        if (AchievementProfile is { } profile && profile.CurrentProgression < proven)
            ThrowProgressChangedEvent(proven - profile.CurrentProgression);
    }

    public void ThrowProgressChangedEvent(double progressionEarned) => _progressChangedEvent.Alive?.Invoke(this, progressionEarned);

    protected abstract void ConnectToObservable();
    protected abstract void DisconnectFromObservable();

    /// <summary>Returns whether a change adds progress, and how much.</summary>
    protected virtual bool IsValidAchievementChange(object? data, ref double progressionEarned) => true;

    /// <summary>Returns the total progress according to the player's profile, or -1 if the agent can't compute it.</summary>
    protected virtual int ComputeCurrentProgression() => UnknownProgression;

    protected void OnObservantChanged(object? data)
    {
        double earned = 1;
        if (IsValidAchievementChange(data, ref earned))
            ThrowProgressChangedEvent(earned);
    }
}

/// <summary>Determines which agents are active in a game mode, and saves the player's progress.</summary>
public interface IAchievementManager
{
    bool IsAgentOperational(AchievementAgent agent, IGameMode gameMode);

    /// <summary>Saves the progress to the player's account, because it applies to all devices.</summary>
    void SaveProgress(IPlayerProfile playerProfile, Action<bool> callback);
}
