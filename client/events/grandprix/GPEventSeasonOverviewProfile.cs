/*
 * Keeps a player's car, registration, division, pass, rank and leaderboard for one season.
 * SetFromJSON fills them from a node once the base class has accepted it, and Copy takes them over
 * from another profile. Both run the base step first, and stop before this class's own fields if
 * the node is refused or the source has another type.
 */
using SeasonalContent;
using Zorvik.Common.Player;
using Zorvik.Kivo.Leaderboards;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>The player's participation and position in a season.</summary>
public sealed class GPEventSeasonOverviewProfile : IKivoEventProfile
{
    private const int None = -1;

    private int _carUID = None;
    private bool _isRegistered;
    private int _divisionTier = None;
    private bool _seasonPassAcquired;
    private KivoRankFieldGPSeason? _kivoRankFieldGPSeason;
    private KivoLeaderBoardGPSeason? _kivoLeaderBoardGPSeason;

    public int CarUID => _carUID;
    public bool IsRegistered => _isRegistered;

    /// <summary>The player's division. Players of one division compete with each other.</summary>
    public int DivisionTier => _divisionTier;
    public bool SeasonPassAcquired => _seasonPassAcquired;

    /// <summary>The player's own row on the leaderboard.</summary>
    public KivoRankFieldGPSeason? KivoRankFieldGPSeason => _kivoRankFieldGPSeason;
    public KivoLeaderBoardGPSeason? KivoLeaderBoardGPSeason => _kivoLeaderBoardGPSeason;

    /// <summary>Copies another profile into this one. The leaderboard is copied without its players.</summary>
    public override void Copy(ISeasonalContentProfile source)
    {
        base.Copy(source);
        if (source is not GPEventSeasonOverviewProfile other)
            return;
        _carUID = other.CarUID;
        _isRegistered = other.IsRegistered;
        _divisionTier = other.DivisionTier;
        _seasonPassAcquired = other.SeasonPassAcquired;
        // Both profiles share this row object afterwards, whereas the leaderboard below gets an
        // object of its own.
        _kivoRankFieldGPSeason = other.KivoRankFieldGPSeason;
        _kivoLeaderBoardGPSeason = other.KivoLeaderBoardGPSeason is { } board ? new KivoLeaderBoardGPSeason(board) : null;
    }

    public override bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile = null)
    {
        if (!base.SetFromJSON(json, ownerProfile))
            return false;
        // Relies on the base call having refused a null node. A missing key leaves the former
        // value, here and in the checks that follow.
        if (json![Keys.GPEvents.CarUID.Value] is { } car)
            _carUID = car.AsInt;
        if (json[Keys.IsRegistered.Value] is { } isRegistered)
            _isRegistered = isRegistered.AsBool;
        if (json[Keys.GPEvents.DivisionTier.Value] is { } division)
            _divisionTier = division.AsInt;
        // Read as a flag, although the season description writes a number under the same key.
        if (json[Keys.GPEvents.SeasonPassFactor.Value] is { } pass)
            _seasonPassAcquired = pass.AsBool;
        // The row is built with the season's number of grands prix, so if the season isn't found,
        // the former row stays even when the node has a rank.
        if (json[Keys.GPEvents.GPEventSeasonPlayerRank.Value] is { } rank && GPEventManager.FindSeason(DescriptionUID) is { } season)
        {
            _kivoRankFieldGPSeason = new KivoRankFieldGPSeason(season.GPEventDescriptionUIDs.Count);
            _kivoRankFieldGPSeason.SetFromJSON(rank);
        }
        // Unlike the values above, the leaderboard is replaced on each successful call, and it
        // receives the whole node instead of the value of one key.
        _kivoLeaderBoardGPSeason = new KivoLeaderBoardGPSeason(DescriptionUID, tier: 0);
        _kivoLeaderBoardGPSeason.SetFromJSON(json);
        return true;
    }
}
