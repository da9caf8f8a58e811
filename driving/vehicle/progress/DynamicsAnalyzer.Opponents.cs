namespace Zorvik.Vehicle;

/// <summary>
/// Finds the nearest opponents before each simulation step of the vehicle. <see cref="DynamicsManager"/> updates the opponents' positions once per
/// physics step, or once per frame if each vehicle simulates itself.
/// </summary>
public partial class DynamicsAnalyzer
{
    /// <summary>How much the widths of two vehicles may overlap while they are side by side, as a fraction.</summary>
    private const float MaxLateralOverlap = 0.05f;

    private OpponentRaceData _frontOpponentRaceData;
    private OpponentRaceData[] _opponentRaceDataArray = [];
    private OpponentRaceData _heroRaceData;
    private OpponentRaceData _lateralOpponentRaceData;
    private OpponentRaceData _heroLateralOpponentRaceData;
    private OpponentRaceData _heroFrontOpponentRaceData;

    /// <summary>Data of all opponents. Copies of the elements aren't updated.</summary>
    public OpponentRaceData[] OpponentRaceDataArray => _opponentRaceDataArray;

    public int OpponentCount
    {
        get => _opponentRaceDataArray.Length;
        set => _opponentRaceDataArray = new OpponentRaceData[Math.Max(0, value)];
    }

    /// <summary>Whether to evaluate all opponents. If false, only the nearest opponent ahead is evaluated.</summary>
    public bool AreOpponentRaceDataUpdated { get; set; } = true;

    // Copies of the data. Not valid if there is no such opponent.

    /// <summary>The nearest opponent ahead in the same lane.</summary>
    public OpponentRaceData FrontOpponentRaceData
    {
        get => _frontOpponentRaceData;
        internal set => _frontOpponentRaceData = value;
    }

    /// <summary>The nearest opponent to the side.</summary>
    public OpponentRaceData LateralOpponentRaceData => _lateralOpponentRaceData;

    /// <summary>The player's vehicle. Also stored in the next two properties while the vehicle is to the side or ahead.</summary>
    public OpponentRaceData HeroRaceData => _heroRaceData;
    public OpponentRaceData HeroLateralOpponentRaceData => _heroLateralOpponentRaceData;
    public OpponentRaceData HeroFrontOpponentRaceData => _heroFrontOpponentRaceData;

    /// <summary>Selects the nearest opponents. Returns false if only the one ahead was updated.</summary>
    public bool TryUpdateOpponentRaceDataArray()
    {
        if (!AreOpponentRaceDataUpdated)
        {
            UpdateFrontOpponentRaceData();
            return false;
        }
        ClearSelections();
        float leastAside = float.MaxValue;
        float leastAhead = float.MaxValue;
        foreach (ref readonly OpponentRaceData opponent in _opponentRaceDataArray.AsSpan())
        {
            if (!opponent.IsValid)
                continue;
            bool isHero = opponent.IsHero;
            if (isHero)
                _heroRaceData = opponent;
            if (IsAlongside(in opponent))
            {
                float aside = MathF.Abs(opponent.LocalOffset.X);
                if (aside < leastAside)
                {
                    leastAside = aside;
                    _lateralOpponentRaceData = opponent;
                }
                if (isHero)
                    _heroLateralOpponentRaceData = opponent;
            }
            if (IsAhead(in opponent))
            {
                if (opponent.LocalOffset.Z < leastAhead)
                {
                    leastAhead = opponent.LocalOffset.Z;
                    _frontOpponentRaceData = opponent;
                }
                if (isHero)
                    _heroFrontOpponentRaceData = opponent;
            }
        }
        return true;
    }

    public void UpdateFrontOpponentRaceData()
    {
        _frontOpponentRaceData = OpponentRaceData.Null;
        float least = float.MaxValue;
        foreach (ref readonly OpponentRaceData opponent in _opponentRaceDataArray.AsSpan())
            if (opponent.IsValid && IsAhead(in opponent) && opponent.LocalOffset.Z < least)
            {
                least = opponent.LocalOffset.Z;
                _frontOpponentRaceData = opponent;
            }
    }

    private void ClearSelections() =>
        _heroRaceData =
            _lateralOpponentRaceData =
            _heroLateralOpponentRaceData =
            _heroFrontOpponentRaceData =
            _frontOpponentRaceData =
                OpponentRaceData.Null;

    private static bool IsAlongside(in OpponentRaceData opponent)
    {
        Vector3 overlap = opponent.LocalOverlappingCoefficient;
        return MathF.Abs(overlap.X) <= MaxLateralOverlap && overlap.Z != 0f && !float.IsNaN(overlap.Z);
    }

    private static bool IsAhead(in OpponentRaceData opponent)
    {
        Vector3 overlap = opponent.LocalOverlappingCoefficient;
        return opponent.LocalOffset.Z >= 0f && overlap.X != 0f && !float.IsNaN(overlap.X) && overlap.Z >= 0f;
    }
}
