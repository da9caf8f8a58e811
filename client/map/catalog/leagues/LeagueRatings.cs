using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

// Rating parameters for the servers. The game doesn't use them.

/// <summary>Elo rating: the less a result was expected, the more points it moves.</summary>
public sealed class LeagueELOParameters : StoredRecord
{
    [DtdSerializeField]
    internal float _k = 160f;

    [DtdSerializeField]
    internal float _sigma = 400f;

    [DtdSerializeField]
    internal float _initialPoints;

    [DtdSerializeField]
    internal float _maxPlayerPoints = 2000f;

    [DtdSerializeField]
    internal bool _dumpBadPlayerLoss;

    /// <summary>Limits of the points that one match takes and gives.</summary>
    [DtdSerializeField]
    internal Vector2 _deltaPointsRange = new(-100f, 100f);

    [DtdSerializeField]
    internal LeagueBonusPoints _leagueBonusPoints = new();

    public JSONClass ToJSONString() =>
        new()
        {
            [Keys.K.Value] = JSONNode.Text(_k),
            [Keys.Sigma.Value] = JSONNode.Text(_sigma),
            [Keys.InitialPoints.Value] = JSONNode.Text(_initialPoints),
            [Keys.MaximumPoints.Value] = JSONNode.Text(_maxPlayerPoints),
            [Keys.DumpBabPlayerLoss.Value] = JSONNode.Text(_dumpBadPlayerLoss),
            [Keys.DeltaMin.Value] = JSONNode.Text(_deltaPointsRange.X),
            [Keys.DeltaMax.Value] = JSONNode.Text(_deltaPointsRange.Y),
            [Keys.Bonus.Value] = _leagueBonusPoints.ToJSONString(),
        };
}

/// <summary>Bradley-Terry rating: an estimate that gets more certain with each match.</summary>
public sealed class LeagueBradleyTerryParameters : StoredRecord
{
    [DtdSerializeField]
    internal float _k = 0.0001f;

    [DtdSerializeField]
    internal float _betaSquare = 625f / 36f;

    [DtdSerializeField]
    internal float _initialPoints = 25f;

    [DtdSerializeField]
    internal float _initialVariance = 625f / 9f;

    public JSONClass ToJSONString() =>
        new()
        {
            [Keys.K.Value] = JSONNode.Text(_k),
            [Keys.BetaSquare.Value] = JSONNode.Text(_betaSquare),
            [Keys.InitialPoints.Value] = JSONNode.Text(_initialPoints),
            [Keys.InitialVariance.Value] = JSONNode.Text(_initialVariance),
        };
}

/// <summary>Additional points for a rank, regardless of the opponents.</summary>
public sealed class LeagueBonusPoints : StoredRecord
{
    [DtdSerializeField]
    internal Dictionary<uint, float> _bonus = [];

    public JSONArray ToJSONString() =>
        new(
            _bonus.Select(static each => new JSONClass
            {
                [Keys.Rank.Value] = JSONNode.Text(each.Key),
                [Keys.Value.Value] = JSONNode.Text(each.Value),
            })
        );
}
