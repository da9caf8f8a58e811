using GameSettings;

namespace SocialGameplay;

/// <summary>Something that the player is asked to do on a network, and the button that does it.</summary>
public sealed class IncentiveContainer
{
    private static Listeners<Action<bool, IncentiveContainer>> _agentActivated;

    private readonly Action<bool, IncentiveContainer>? _incentiveConsumed;

    static IncentiveContainer() => GameLoop.Ended += static () => _agentActivated = default;

    public IncentiveContainer(IncentiveContextSettings contextSettings, ISocialNetworkIncentive incentive, Action<bool, IncentiveContainer>? incentiveConsumed, Button? button)
    {
        (ContextSettings, Incentive, _incentiveConsumed, Button) = (contextSettings, incentive, incentiveConsumed, button);
        incentive.Agent?.Initialize(contextSettings, OnAgentActivated);
    }

    /// <summary>Any of them was carried out, or has failed.</summary>
    public static event Action<bool, IncentiveContainer> AgentActivated { add => _agentActivated.Add(value); remove => _agentActivated.Remove(value); }

    public IncentiveContextSettings ContextSettings { get; }
    public ISocialNetworkIncentive Incentive { get; }
    public Button? Button { get; }

    /// <summary>What the button shows without it.</summary>
    internal Sprite? OriginalSprite { get; set; }

    public void Consume() => Incentive.Agent?.Activate();

    /// <summary>Whoever asked for it hears last.</summary>
    private void OnAgentActivated(bool isSuccess)
    {
        _agentActivated.Alive?.Invoke(isSuccess, this);
        _incentiveConsumed.Alive?.Invoke(isSuccess, this);
    }
}
