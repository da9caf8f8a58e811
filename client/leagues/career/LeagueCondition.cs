using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Serialization;

/// <summary>True if the player is in a certain league of the world map.</summary>
public sealed class LeagueCondition : Condition
{
    public enum ValidationType
    {
        LeagueLevel = 0,
    }

    [DtdSerializeField]
    internal ValidationType _validationType;

    [DtdSerializeField]
    internal LeagueLevel _levelWanted = LeagueLevel.Count;

    public override bool Evaluate() =>
        QuorPlayerProgressionHelper.GetProfile() is { } player
        && (_validationType == ValidationType.LeagueLevel && player.MapProfile.LeagueProfile.LeagueLevel == _levelWanted)
            != _invertCondition;
}
