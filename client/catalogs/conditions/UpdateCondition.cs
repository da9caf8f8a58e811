using Zorvik.Serialization;

/// <summary>Checks for the first launches of a new version.</summary>
public sealed class UpdateCondition : Condition
{
    [DtdSerializeField]
    internal ValidationType _validationType;

    [DtdSerializeField]
    internal int _numberOfLaunch;

    public enum ValidationType
    {
        NumberOfLaunchAfterNewUpdate = 0,
    }

    public override bool Evaluate() =>
        _invertCondition
        ^ (
            _validationType == ValidationType.NumberOfLaunchAfterNewUpdate
            && GameManager.TryGetInstance is { } game
            && _numberOfLaunch >= game.NumberOfLaunchSinceLastUpdate
        );
}
