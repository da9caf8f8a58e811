using Zorvik.Catalogs;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.League;

/// <summary>
/// The range of performance indices of AI rivals in a league: X for players with the league's lowest number of cups, Y for the highest.
/// </summary>
public sealed class KivoAiRivalDifficultySettings : StoredRecord
{
    [DtdSerializeField]
    internal Vector2 _leaguePiRange;

    /// <summary>The range of performance indices displayed to players.</summary>
    [DtdSerializeField]
    internal Vector2 _displayLeaguePiRange;

    public Vector2 LeaguePiRange => _leaguePiRange;
    public Vector2 DisplayLeaguePiRange => _displayLeaguePiRange;
}

/// <summary>The changes in skill points after a duel.</summary>
public sealed class KivoDuelSkillDelta : StoredRecord
{
    [DtdSerializeField]
    internal float _winnerMinSkillDelta = 25f;

    [DtdSerializeField]
    internal float _winnerMaxSkillDelta = 35f;

    [DtdSerializeField]
    internal float _loserMinSkillDelta = -20f;

    [DtdSerializeField]
    internal float _loserMaxSkillDelta = -30f;

    public float WinnerMinSkillDelta => _winnerMinSkillDelta;
    public float WinnerMaxSkillDelta => _winnerMaxSkillDelta;
    public float LoserMinSkillDelta => _loserMinSkillDelta;
    public float LoserMaxSkillDelta => _loserMaxSkillDelta;
}

/// <summary>The bonus resource points for poor, medium and good safety in a duel.</summary>
public sealed class KivoDuelRaceSafenessBonus : StoredRecord
{
    [DtdSerializeField]
    internal float _badResourcePointsBonus;

    [DtdSerializeField]
    internal float _mediumResourcePointsBonus = 5f;

    [DtdSerializeField]
    internal float _goodResourcePointsBonus = 10f;

    public float BadResourcePointsBonus => _badResourcePointsBonus;
    public float MediumResourcePointsBonus => _mediumResourcePointsBonus;
    public float GoodResourcePointsBonus => _goodResourcePointsBonus;
}

/// <summary>The reward for reaching a number of cups.</summary>
public sealed class LeagueProgressionReward(int cupsPoints) : StoredRecord
{
    [DtdSerializeField]
    internal int _cupsPoints = cupsPoints;

    [DtdSerializeField]
    internal string _rewardUID = "";

    public int CupsPoints => _cupsPoints;
    public string RewardUID => _rewardUID;
}

/// <summary>A reward displayed on the league's page.</summary>
public sealed class LeagueSimpleReward : StoredRecord
{
    [DtdSerializeField]
    internal LocalizedString _title = new();

    [DtdSerializeField]
    internal LocalizedString _description = new();

    [DtdSerializeField]
    internal string _backgroundBundlePath = "";

    /// <summary>Id of the popup with more information; -1 if there is none.</summary>
    [DtdSerializeField]
    internal int _moreInfoPopupId = -1;

    public LocalizedString Title => _title;
    public LocalizedString Description => _description;
    public string BackgroundBundlePath => _backgroundBundlePath;
    public int MoreInfoPopupId => _moreInfoPopupId;
}
