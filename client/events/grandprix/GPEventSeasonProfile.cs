using Zorvik.Common.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>The player's progress in a season.</summary>
public sealed class GPEventSeasonProfile : IKivoEventProfile
{
    /// <summary>Says which objectives and rivals the player has.</summary>
    public int PoolId { get; private set; }

    public override bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile = null)
    {
        if (!base.SetFromJSON(json, ownerProfile)) return false;
        if (json![Keys.Ranking.LeagueTier.Value] is { } pool) PoolId = pool.AsInt;
        return true;
    }
}
