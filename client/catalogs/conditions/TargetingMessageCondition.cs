using Zorvik.Kivo.Player;
using Zorvik.Serialization;

/// <summary>Checks whether the player has received a certain message.</summary>
public sealed class TargetingMessageCondition : Condition
{
    public enum ValidationType
    {
        MessageAlreadyReceived = 0,
    }

    [DtdSerializeField]
    internal ValidationType _validationType;

    [DtdSerializeField]
    internal string _messageId = "";

    public override bool Evaluate() =>
        _invertCondition
        != (KivoPlayerProfile.Current is { } player && player.TargetingProfile.FindReceivedMessage(_messageId) is not null);
}
