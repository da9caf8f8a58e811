using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>The player's objective in a session of a grand prix, by league pool.</summary>
public sealed class GPEventObjective : KivoEventObjective
{
    [DtdSerializeField]
    internal List<GPEventObjectiveValue> _objectiveValues = [];

    public List<GPEventObjectiveValue> ObjectiveValues => _objectiveValues;

    /// <summary>Returns the objective for a league pool. Pool IDs start at 0.</summary>
    public GPEventObjectiveValue? GetObjectiveValuesForPoolId(int poolId)
    {
        if ((uint)poolId < (uint)_objectiveValues.Count)
            return _objectiveValues[poolId];
        Logger.LogError(GetType().Name, $"Invalid objective poolId :{poolId}");
        return null;
    }

    /// <summary>Returns whether a score reaches the objective for a league tier. Tier 1 has the objective of pool 0, and so on.</summary>
    public bool IsObjectiveReached(float score, int leagueTier)
    {
        if ((uint)(leagueTier - 1) < (uint)_objectiveValues.Count)
            return IsScoreBetter(_objectiveValues[leagueTier - 1].Value, score);
        Logger.LogError(GetType().Name, $"Invalid objective leagueTier :{leagueTier}");
        return false;
    }

    public override JSONNode ToJSON()
    {
        JSONNode json = base.ToJSON();
        json["values"] = new JSONArray(_objectiveValues.ConvertAll(value => value.ToJSON(_objectiveType)));
        return json;
    }
}
