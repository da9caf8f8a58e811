using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>In a duel the other player's game tells where his car wants to go.</summary>
public abstract partial class IStatesAiBehaviour
{
    public virtual void UpdateTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage)
    {
    }

    public virtual void OnReceiveTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage)
    {
    }
}
