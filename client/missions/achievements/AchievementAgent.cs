using Zorvik.Common.Player;
using Zorvik.Serialization;

namespace Zorvik.Achievements;

/// <summary>Modes in which an agent may count.</summary>
[Flags]
public enum GameModeAllowed
{
    GrandPrix = 1,
    SinglePlayer = 4,
    Duel = 8,
}

/// <summary>Watches what counts for an achievement.</summary>
public abstract class AchievementAgent
{
    private const int UnknownProgression = -1;

    [DtdSerializeField] internal bool _permanentAgent;
    [DtdSerializeField] internal GameModeAllowed _gameModeAllowed;

    private bool _isChecked;
    private Listeners<Action<AchievementAgent, double>> _progressChangedEvent;

    /// <summary>So much has been added.</summary>
    public event Action<AchievementAgent, double> ProgressChanged { add => _progressChangedEvent.Add(value); remove => _progressChangedEvent.Remove(value); }

    /// <summary>Counts everywhere.</summary>
    public bool PermanentAgent { get => _permanentAgent; set => _permanentAgent = value; }
    public GameModeAllowed GameModeAllowed { get => _gameModeAllowed; set => _gameModeAllowed = value; }
    public Achievement? Achievement { get; set; }
    public QuorAchievementProfile? AchievementProfile { get; set; }
    public bool AgentActive { get; private set; }

    public void InitializeAgent(Achievement achievement, QuorAchievementProfile profile) => (Achievement, AchievementProfile, _isChecked) = (achievement, profile, false);

    public void StartAgent()
    {
        if (AgentActive) return;
        ConnectToObservable();
        AgentActive = true;
    }

    public void TerminateAgent()
    {
        if (!AgentActive) return;
        DisconnectFromObservable();
        AgentActive = false;
    }

    /// <summary>The agent knows all that the player has done, and not only what is added.</summary>
    public bool KnowsTotalProgression => ComputeCurrentProgression() > UnknownProgression;

    /// <summary>What the player has done already counts, once for each launch.</summary>
    public void TryToAdjustCurrentProgression(bool forceCheck)
    {
        if (_isChecked && !forceCheck) return;
        _isChecked = true;
        int proven = ComputeCurrentProgression();
        if (AchievementProfile is { } profile && profile.CurrentProgression < proven) ThrowProgressChangedEvent(proven - profile.CurrentProgression);
    }

    public void ThrowProgressChangedEvent(double progressionEarned) => _progressChangedEvent.Alive?.Invoke(this, progressionEarned);

    protected abstract void ConnectToObservable();
    protected abstract void DisconnectFromObservable();

    /// <summary>Whether a change counts, and for how much.</summary>
    protected virtual bool IsValidAchievementChange(object? data, ref double progressionEarned) => true;

    /// <summary>How much the player's record proves.</summary>
    protected virtual int ComputeCurrentProgression() => UnknownProgression;

    protected void OnObservantChanged(object? data)
    {
        double earned = 1;
        if (IsValidAchievementChange(data, ref earned)) ThrowProgressChangedEvent(earned);
    }
}

/// <summary>Knows which agents count in a mode of the game.</summary>
public interface IAchievementManager
{
    bool IsAgentOperational(AchievementAgent agent, IGameMode gameMode);

    /// <summary>Progress belongs to the player, whichever device he plays on.</summary>
    void SaveProgress(IPlayerProfile playerProfile, Action<bool> callback);
}
