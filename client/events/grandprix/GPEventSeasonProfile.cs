using Zorvik.Common.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>The player's progress in a season.</summary>
public sealed class GPEventSeasonProfile : IKivoEventProfile
{
    private const int None = -1;

    private Dictionary<int, int> _pointsByEvent = [];

    /// <summary>Says which objectives and rivals the player has.</summary>
    public int PoolId { get; private set; }
    public bool SeasonPassAcquired { get; private set; }

    /// <summary>In which the player has entered the season; -1 for any.</summary>
    public int CarUID { get; private set; } = None;

    public int ComputeTotalPoints() => _pointsByEvent.Values.Sum();
    public bool CanBeRanked() => ComputeTotalPoints() > 0;

    public override bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile = null)
    {
        if (!base.SetFromJSON(json, ownerProfile)) return false;
        if (json![Keys.GPEvents.CarUID.Value] is { } car) CarUID = car.AsInt;
        if (json[Keys.GPEvents.PointsArray.Value] is { } points)
        {
            _pointsByEvent = points.AsArray.GroupBy(static entry => (entry?[Keys.GPEvents.EventUID.Value]).AsInt)
                .ToDictionary(static entries => entries.Key, static entries => entries.Sum(static entry => (entry?[Keys.Value.Value]).AsInt));
        }
        if (json[Keys.Ranking.LeagueTier.Value] is { } pool) PoolId = pool.AsInt;
        if (json[Keys.GPEvents.SeasonPassFactor.Value] is { } pass) SeasonPassAcquired = pass.AsBool;
        return true;
    }
}
