using GameSettings;

namespace SocialGameplay;

/// <summary>An action on a social network that the game suggests, and the button for it.</summary>
public sealed class IncentiveContainer
{
    private static Listeners<Action<bool, IncentiveContainer>> _agentActivated;

    private readonly Action<bool, IncentiveContainer>? _incentiveConsumed;

    static IncentiveContainer() => GameLoop.Ended += static () => _agentActivated = default;

    public IncentiveContainer(
        IncentiveContextSettings contextSettings,
        ISocialNetworkIncentive incentive,
        Action<bool, IncentiveContainer>? incentiveConsumed,
        Button? button
    )
    {
        ContextSettings = contextSettings;
        Incentive = incentive;
        _incentiveConsumed = incentiveConsumed;
        Button = button;
        incentive.Agent?.Initialize(contextSettings, OnAgentActivated);
    }

    /// <summary>Raised when any of the actions was carried out or has failed.</summary>
    public static event Action<bool, IncentiveContainer> AgentActivated
    {
        add => _agentActivated.Add(value);
        remove => _agentActivated.Remove(value);
    }

    public IncentiveContextSettings ContextSettings { get; }
    public ISocialNetworkIncentive Incentive { get; }
    public Button? Button { get; }

    /// <summary>The button's image without the suggestion.</summary>
    internal Sprite? OriginalSprite { get; set; }

    public void Consume() => Incentive.Agent?.Activate();

    private void OnAgentActivated(bool isSuccess)
    {
        _agentActivated.Alive?.Invoke(isSuccess, this);
        _incentiveConsumed.Alive?.Invoke(isSuccess, this);
    }
}
