namespace Zorvik.Vehicle;

/// <summary>Who is around the vehicle. The vehicles' common data is refreshed once a frame; each step picks the nearest from it.</summary>
public partial class DynamicsAnalyzer
{
    /// <summary>Vehicles side by side may cover that share of each other's width.</summary>
    private const float MaxLateralOverlap = 0.05f;

    private OpponentRaceData _frontOpponentRaceData;

    /// <summary>Refreshed in place: take entries by reference to see them change.</summary>
    public OpponentRaceData[] OpponentRaceDataArray { get; private set; } = [];

    public int OpponentCount
    {
        get => OpponentRaceDataArray.Length;
        set => OpponentRaceDataArray = new OpponentRaceData[Math.Max(0, value)];
    }

    /// <summary>Drivers who look for themselves switch it off: then only the nearest opponent ahead is looked for.</summary>
    public bool AreOpponentRaceDataUpdated { get; set; } = true;

    // Copies; nobody is there when they aren't valid.

    /// <summary>The nearest opponent ahead in the same lane.</summary>
    public OpponentRaceData FrontOpponentRaceData { get => _frontOpponentRaceData; internal set => _frontOpponentRaceData = value; }

    /// <summary>The nearest opponent alongside.</summary>
    public OpponentRaceData LateralOpponentRaceData { get; private set; }

    /// <summary>The player's vehicle, then the same when it is alongside or ahead.</summary>
    public OpponentRaceData HeroRaceData { get; private set; }
    public OpponentRaceData HeroLateralOpponentRaceData { get; private set; }
    public OpponentRaceData HeroFrontOpponentRaceData { get; private set; }

    /// <summary>False when only the nearest one ahead was looked for.</summary>
    public bool TryUpdateOpponentRaceDataArray()
    {
        if (!AreOpponentRaceDataUpdated)
        {
            UpdateFrontOpponentRaceData();
            return false;
        }
        ClearSelections();
        float leastAside = float.MaxValue, leastAhead = float.MaxValue;
        foreach (ref readonly OpponentRaceData opponent in OpponentRaceDataArray.AsSpan())
        {
            if (!opponent.IsValid) continue;
            bool isHero = opponent.IsHero;
            if (isHero) HeroRaceData = opponent;
            if (IsAlongside(in opponent))
            {
                float aside = MathF.Abs(opponent.LocalOffset.X);
                if (aside < leastAside) (leastAside, LateralOpponentRaceData) = (aside, opponent);
                if (isHero) HeroLateralOpponentRaceData = opponent;
            }
            if (IsAhead(in opponent))
            {
                if (opponent.LocalOffset.Z < leastAhead) (leastAhead, _frontOpponentRaceData) = (opponent.LocalOffset.Z, opponent);
                if (isHero) HeroFrontOpponentRaceData = opponent;
            }
        }
        return true;
    }

    public void UpdateFrontOpponentRaceData()
    {
        _frontOpponentRaceData = OpponentRaceData.Null;
        float least = float.MaxValue;
        foreach (ref readonly OpponentRaceData opponent in OpponentRaceDataArray.AsSpan())
            if (opponent.IsValid && IsAhead(in opponent) && opponent.LocalOffset.Z < least)
                (least, _frontOpponentRaceData) = (opponent.LocalOffset.Z, opponent);
    }

    private void ClearSelections() => HeroRaceData = LateralOpponentRaceData = HeroLateralOpponentRaceData = HeroFrontOpponentRaceData =
        _frontOpponentRaceData = OpponentRaceData.Null;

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
