using SeasonalContent;
using Zorvik.Common.Player;
using Zorvik.Kivo.Leaderboards;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>Whether the player takes part in a season, and how he stands in it.</summary>
public sealed class GPEventSeasonOverviewProfile : IKivoEventProfile
{
    private const int None = -1;

    public int CarUID { get; private set; } = None;
    public bool IsRegistered { get; private set; }

    /// <summary>Players of one division compete with each other.</summary>
    public int DivisionTier { get; private set; } = None;
    public bool SeasonPassAcquired { get; private set; }

    /// <summary>The player himself.</summary>
    public KivoRankFieldGPSeason? KivoRankFieldGPSeason { get; private set; }
    public KivoLeaderBoardGPSeason? KivoLeaderBoardGPSeason { get; private set; }

    /// <summary>The board has no players yet.</summary>
    public override void Copy(ISeasonalContentProfile source)
    {
        base.Copy(source);
        if (source is not GPEventSeasonOverviewProfile other) return;
        (CarUID, IsRegistered, DivisionTier, SeasonPassAcquired) = (other.CarUID, other.IsRegistered, other.DivisionTier, other.SeasonPassAcquired);
        KivoRankFieldGPSeason = other.KivoRankFieldGPSeason;
        KivoLeaderBoardGPSeason = other.KivoLeaderBoardGPSeason is { } board ? new KivoLeaderBoardGPSeason(board) : null;
    }

    public override bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile = null)
    {
        if (!base.SetFromJSON(json, ownerProfile)) return false;
        if (json![Keys.GPEvents.CarUID.Value] is { } car) CarUID = car.AsInt;
        if (json[Keys.IsRegistered.Value] is { } isRegistered) IsRegistered = isRegistered.AsBool;
        if (json[Keys.GPEvents.DivisionTier.Value] is { } division) DivisionTier = division.AsInt;
        if (json[Keys.GPEvents.SeasonPassFactor.Value] is { } pass) SeasonPassAcquired = pass.AsBool;
        if (json[Keys.GPEvents.GPEventSeasonPlayerRank.Value] is { } rank && GPEventManager.FindSeason(DescriptionUID) is { } season)
        {
            KivoRankFieldGPSeason = new KivoRankFieldGPSeason(season.GPEventDescriptionUIDs.Count);
            KivoRankFieldGPSeason.SetFromJSON(rank);
        }
        KivoLeaderBoardGPSeason = new KivoLeaderBoardGPSeason(DescriptionUID, tier: 0);
        KivoLeaderBoardGPSeason.SetFromJSON(json);
        return true;
    }
}
